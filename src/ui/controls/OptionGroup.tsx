import { ChoiceGroup } from './forms/ChoiceGroup';
import type { ChoiceOption } from './RadioGroup';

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
  selected,
  align = 'start',
  ...rest
}: OptionGroupProps<Value>) => (
  <ChoiceGroup
    {...rest}
    selected={[selected]}
    look="option"
    style={{ justifyContent: `flex-${align}` }}
  />
);
