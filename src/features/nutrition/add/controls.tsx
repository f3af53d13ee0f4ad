/*
 * Draws a round icon button and a row of chips for a single choice that scrolls sideways.
 * `ChipRow` puts its radio group into `SidewaysRow`, and after a change of choice `showChosen`
 * measures the checked chip in the DOM and scrolls the row until it can be seen. The choice itself
 * belongs to the caller: a press only calls `onSelect`, and the chips change once `selected` comes
 * back changed.
 */
import { type ReactNode, type Ref, useEffect, useRef } from 'react';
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

/**
 * `quiet` turns the colours round: a solid icon on the soft tone instead of an inverse icon on the
 * solid one. The remaining props, `disabled` among them, pass to `Touchable` unchanged.
 */
export const RoundButton = ({ icon, hue, quiet = false, ...button }: RoundButtonProps) => {
  const { soft, solid } = useFoodColors().hue(hue);
  const { inkInverse } = usePalette();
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
      <Icon name={icon} size={20} strokeWidth={2.4} color={quiet ? solid : inkInverse} />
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
  // Read in the effect after drawing, when `aria-checked` is already on the new chip. The effect
  // also runs on mount, so a choice made earlier starts in view.
  const row = useRef<ScrollView>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each choice
  useEffect(() => showChosen(row.current?.getScrollableNode()), [selected]);
  return (
    <SidewaysRow ref={row}>
      <RadioGroup label={label} style={styles.chips} testID={testID}>
        {options.map(({ value, label }) => {
          // Only the checked chip is a Tab stop, so `selected` has to be the value of one of the
          // options for the keyboard to reach the row.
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
export const SidewaysRow = ({ children, ref }: { children: ReactNode; ref?: Ref<ScrollView> }) => (
  <ScrollView
    ref={ref}
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.sideways}
    contentContainerStyle={styles.content}
  >
    {children}
  </ScrollView>
);

/**
 * The negative outer margin and the inner padding both use it and cancel out, and `showChosen`
 * keeps it as the gap beside a chip.
 */
const EDGE = 20;

/** Moves the row alone: `scrollIntoView` would also move the screen around it. */
const showChosen = (row: HTMLElement | undefined) => {
  const chip = row?.querySelector('[aria-checked=true]')?.getBoundingClientRect();
  if (!row || !chip) return;
  const { left, right } = row.getBoundingClientRect();
  // For a row from 0 to 400 and a chip from 370 to 450, the first part gives 450 + 20 - 400 = 70
  // and the second 0, so the row moves on by 70. A chip that starts at -30 gives -50 and moves it
  // back. A chip that is in view with its gap adds 0 twice.
  row.scrollLeft += Math.max(0, chip.right + EDGE - right) + Math.min(0, chip.left - EDGE - left);
};

/**
 * The vertical padding of 6 in `content` makes room for the chips' `slop` of 6, and the margin of
 * -6 in `sideways` takes that height back from the layout.
 */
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
  sideways: { flexGrow: 0, marginHorizontal: -EDGE, marginVertical: -6 },
  content: { paddingHorizontal: EDGE, paddingVertical: 6, gap: 4 },
});
