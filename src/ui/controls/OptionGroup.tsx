import type { ViewStyle } from 'react-native';
import { radii, sizes, usePalette } from '../theme';
import { type ChoiceOption, RadioGroup, tabStop } from './RadioGroup';
import { SteadyLabel } from './SteadyLabel';
import { Touchable } from './Touchable';
import { thickBorder } from './thick-border';

export type OptionGroupProps<Value extends string> = {
  label: string;
  options: readonly ChoiceOption<Value>[];
  selected: Value | null | undefined;
  /** Called on every press, also of the option that is chosen already. */
  onSelect: (value: Value) => void;
  /** The edge at which the pills stand. */
  align?: 'start' | 'end';
  testID?: string;
};

/** A single choice among pills. */
export const OptionGroup = <Value extends string>({
  label,
  options,
  selected,
  onSelect,
  align = 'start',
  testID,
}: OptionGroupProps<Value>) => {
  const { ink, lineStrong, primary, primaryInk, primarySoft, surface, surfaceSunken } =
    usePalette();
  const reachable = tabStop(options, (value) => value === selected);
  return (
    <RadioGroup
      label={label}
      testID={testID}
      style={{ flexDirection: 'row', flexWrap: 'wrap', justifyContent: `flex-${align}`, gap: 8 }}
    >
      {options.map((option) => {
        const isChosen = option.value === selected;
        return (
          <Touchable
            key={option.value}
            role="radio"
            label={option.label}
            checked={isChosen}
            onPress={() => onSelect(option.value)}
            slop={4}
            tabIndex={option.value === reachable ? 0 : -1}
            style={(pressed) => [
              PILL,
              isChosen
                ? { ...thickBorder(primary, 1.5), backgroundColor: primarySoft }
                : { borderColor: lineStrong, backgroundColor: pressed ? surfaceSunken : surface },
            ]}
          >
            <SteadyLabel
              variant="label"
              numberOfLines={3}
              weight={isChosen ? 'extrabold' : 'bold'}
              style={{ color: isChosen ? primaryInk : ink }}
              text={option.label}
            >
              {/* Not a text by itself, so it gets no right-to-left mark: a name in a pill stays as it is. */}
              {[option.label]}
            </SteadyLabel>
          </Touchable>
        );
      })}
    </RadioGroup>
  );
};

const PILL: ViewStyle = {
  justifyContent: 'center',
  minHeight: sizes.controlSmall,
  maxWidth: '100%',
  paddingHorizontal: 16,
  paddingVertical: 4,
  borderWidth: 1,
  borderRadius: radii.lg,
};
