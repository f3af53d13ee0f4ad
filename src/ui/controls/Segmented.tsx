import type { ViewStyle } from 'react-native';
import { MIN_TOUCH, radii, shadows, sizes, usePalette } from '../theme';
import { AppText } from './AppText';
import { outline } from './hairline';
import { HUG } from './hug';
import { type ChoiceOption, RadioGroup, tabStop } from './RadioGroup';
import { SteadyLabel } from './SteadyLabel';
import { Touchable } from './Touchable';

export type SegmentedProps<Value extends string> = {
  label: string;
  /** A `note` stands in small letters under its label. */
  segments: readonly (ChoiceOption<Value> & { note?: string })[];
  selected: Value | null | undefined;
  onSelect: (value: Value) => void;
  /** Takes the full width and shares it equally. */
  stretch?: boolean;
  testID?: string;
};

/** A single choice among segments of one track. */
export const Segmented = <Value extends string>({
  label,
  segments,
  selected,
  onSelect,
  stretch = false,
  testID,
}: SegmentedProps<Value>) => {
  const { line, surface, surfaceSunken } = usePalette();
  const reachable = tabStop(segments, (value) => value === selected);
  return (
    <RadioGroup
      label={label}
      testID={testID}
      style={[
        TRACK,
        stretch ? { flexWrap: 'wrap' } : HUG,
        { backgroundColor: surfaceSunken },
        outline(line),
      ]}
    >
      {segments.map((segment) => {
        const isChosen = segment.value === selected;
        return (
          <Touchable
            key={segment.value}
            role="radio"
            label={segment.accessibilityLabel ?? segment.label}
            checked={isChosen}
            onPress={() => onSelect(segment.value)}
            slop={4}
            tabIndex={segment.value === reachable ? 0 : -1}
            style={[
              SEGMENT,
              stretch && SHARED,
              isChosen && { borderColor: line, backgroundColor: surface, ...shadows.sm },
            ]}
          >
            <SteadyLabel
              variant="callout"
              weight={isChosen ? 'extrabold' : 'medium'}
              tone={isChosen ? 'default' : 'muted'}
              text={segment.label}
            />
            {segment.note && (
              <AppText variant="micro" tone="muted" weight="regular">
                {segment.note}
              </AppText>
            )}
          </Touchable>
        );
      })}
    </RadioGroup>
  );
};

const TRACK: ViewStyle = {
  flexDirection: 'row',
  gap: 2,
  padding: 4,
  borderRadius: radii.md,
};

const SEGMENT: ViewStyle = {
  flexShrink: 1,
  alignItems: 'center',
  justifyContent: 'center',
  minWidth: MIN_TOUCH,
  minHeight: sizes.touch,
  paddingHorizontal: 14,
  borderWidth: 1,
  borderColor: 'transparent',
  borderRadius: radii.sm,
};

// With large text a segment moves to a second line before its label would run into the next one.
const SHARED = { flex: 1, minWidth: 'max-content', paddingHorizontal: 4 } as unknown as ViewStyle;
