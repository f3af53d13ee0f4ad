import type { ViewStyle } from 'react-native';
import { webStyle } from '../web';
import { ChoiceGroup } from './forms/ChoiceGroup';
import { HUG } from './hug';
import type { ChoiceOption } from './RadioGroup';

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
  segments,
  selected,
  stretch = false,
  ...rest
}: SegmentedProps<Value>) => (
  <ChoiceGroup
    {...rest}
    options={segments}
    selected={[selected]}
    look="track"
    style={stretch ? undefined : HUG_TRACK}
    optionStyle={stretch && SHARED}
  />
);

const HUG_TRACK: ViewStyle = { ...HUG, flexWrap: 'nowrap' };

// With large text a segment moves to a second line before its label would run into the next one.
const SHARED = webStyle({ flex: 1, minWidth: 'max-content', paddingHorizontal: 4 });
