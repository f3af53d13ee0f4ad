import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import {
  AppText,
  type ChoiceOption,
  Icon,
  type IconName,
  RadioGroup,
  radii,
  Touchable,
  usePalette,
} from '@/ui';
import { type FoodHue, useFoodColors } from '../components/colors';

type RoundButtonProps = {
  icon: IconName;
  hue: FoodHue;
  label: string;
  onPress: () => void;
  quiet?: boolean;
  disabled?: boolean;
  testID?: string;
};

export const RoundButton = ({ icon, hue, quiet = false, ...button }: RoundButtonProps) => {
  const { soft, solid } = useFoodColors().hue(hue);
  return (
    <Touchable
      {...button}
      slop={6}
      style={(pressed) => [
        styles.round,
        { backgroundColor: quiet ? soft : solid },
        pressed && { opacity: 0.8 },
        button.disabled && { opacity: 0.4 },
      ]}
    >
      <Icon name={icon} size={20} strokeWidth={2.4} color={quiet ? solid : '#FFFFFF'} />
    </Touchable>
  );
};

type ChipRowProps<Value extends string> = {
  label: string;
  options: readonly ChoiceOption<Value>[];
  selected: Value;
  onSelect: (value: Value) => void;
  testID: string;
};

/** A single choice in one line that scrolls. */
export const ChipRow = <Value extends string>({
  label,
  options,
  selected,
  onSelect,
  testID,
}: ChipRowProps<Value>) => {
  const { line, primary, surfaceSunken } = usePalette();
  return (
    <SidewaysRow>
      <RadioGroup label={label} style={styles.chips} testID={testID}>
        {options.map(({ value, label }) => {
          const on = value === selected;
          return (
            <Touchable
              key={value}
              role="radio"
              label={label}
              checked={on}
              onPress={() => onSelect(value)}
              slop={6}
              tabIndex={on ? 0 : -1}
              testID={`${testID}-${value}`}
              style={[
                styles.chip,
                { backgroundColor: on ? primary : surfaceSunken, borderColor: on ? primary : line },
              ]}
            >
              <AppText
                variant="caption"
                weight={on ? 'bold' : 'semibold'}
                tone={on ? 'onAccent' : 'default'}
              >
                {label}
              </AppText>
            </Touchable>
          );
        })}
      </RadioGroup>
    </SidewaysRow>
  );
};

/** Scrolls from edge to edge of the screen, and cuts off neither touch areas nor focus rings. */
export const SidewaysRow = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.sideways}
    contentContainerStyle={styles.content}
  >
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  round: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.sm,
  },
  chips: { flexDirection: 'row', gap: 8 },
  chip: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radii.pill,
  },
  sideways: { flexGrow: 0, marginHorizontal: -20, marginVertical: -6 },
  content: { paddingHorizontal: 20, paddingVertical: 6, gap: 4 },
});
