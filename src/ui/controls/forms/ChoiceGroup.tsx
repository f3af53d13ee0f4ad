import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { usePalette } from '../../theme';
import { AppText } from '../AppText';
import { type ChoiceOption, RadioGroup, tabStop } from '../RadioGroup';
import { SteadyLabel } from '../SteadyLabel';
import { Touchable } from '../Touchable';
import { CHOICE_LOOKS } from './choice-looks';

type ChoiceGroupProps<Value extends string> = {
  label: string;
  /** A `note` stands in small letters under its label. */
  options: readonly (ChoiceOption<Value> & { note?: string })[];
  selected: readonly (Value | null | undefined)[];
  onSelect: (value: Value) => void;
  look: keyof typeof CHOICE_LOOKS;
  multiple?: boolean;
  onPaper?: boolean;
  style?: StyleProp<ViewStyle>;
  optionStyle?: StyleProp<ViewStyle>;
  arrange?: (options: ReactNode[]) => ReactNode;
  testID?: string;
};

/** The body of all groups of options; what tells them apart stands in their looks. */
export const ChoiceGroup = <Value extends string>({
  label,
  options,
  selected,
  onSelect,
  look,
  multiple = false,
  onPaper = false,
  style,
  optionStyle,
  arrange = (cells) => cells,
  testID,
}: ChoiceGroupProps<Value>) => {
  const palette = usePalette();
  const { group, shape, slop, checked, unchecked, pressed, inks, steady } = CHOICE_LOOKS[look];
  const isChosen = (value: string) => selected.some((chosen) => chosen === value);
  const reachable = tabStop(options, isChosen);

  const cells = options.map(({ value, label: text, accessibilityLabel = text, note }) => {
    const isOn = isChosen(value);
    const ink = { color: palette[inks[isOn ? 0 : 1]] };
    return (
      <Touchable
        key={value}
        role={multiple ? 'checkbox' : 'radio'}
        label={accessibilityLabel}
        checked={isOn}
        onPress={() => onSelect(value)}
        slop={slop}
        tabIndex={multiple || value === reachable ? 0 : -1}
        style={(isPressed) => [
          shape,
          isOn ? checked(palette) : unchecked(palette, onPaper),
          optionStyle,
          isPressed && pressed(palette, isOn),
        ]}
      >
        {steady ? (
          <SteadyLabel {...steady} {...(isOn && { weight: 'extrabold' })} style={ink} text={text}>
            {/* Not a text by itself, so it gets no right-to-left mark: a name in a pill stays as it is. */}
            {look === 'option' ? [text] : text}
          </SteadyLabel>
        ) : (
          <AppText bold style={[ink, { textAlign: 'center' }]}>
            {text}
          </AppText>
        )}
        {note && (
          <AppText variant="micro" tone="muted" weight="regular">
            {note}
          </AppText>
        )}
      </Touchable>
    );
  });

  const frame = { style: [group(palette), style], testID, children: arrange(cells) };
  if (multiple) return <View role="group" aria-label={label} {...frame} />;
  return <RadioGroup label={label} {...frame} />;
};
