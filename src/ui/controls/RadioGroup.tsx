import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useLayoutDirection } from '../hooks';

export type ChoiceOption<Value extends string = string> = {
  value: Value;
  label: string;
  /** Read in place of the label. */
  accessibilityLabel?: string;
};

type RadioGroupProps = {
  label: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children: ReactNode;
};

/**
 * One stop for the tab key; the arrows walk through the options and leave the choice to the space
 * bar or Enter. Choosing saves at once on many screens, so merely passing an option must not.
 */
export const RadioGroup = ({ label, style, testID, children }: RadioGroupProps) => {
  const isRightToLeft = useLayoutDirection() === 'rtl';
  const walk = (event: ArrowPress) => {
    const step = STEPS[event.key];
    if (!step) return;
    const isSideways = event.key === 'ArrowLeft' || event.key === 'ArrowRight';
    const radios = [...event.currentTarget.querySelectorAll<HTMLElement>('[role=radio]')];
    const at = radios.indexOf(event.target);
    if (at === -1) return;
    event.preventDefault();
    const next = at + (isSideways && isRightToLeft ? -step : step);
    radios.at(next % radios.length)?.focus();
  };
  return (
    <View
      role="radiogroup"
      aria-label={label}
      style={style}
      testID={testID}
      {...{ onKeyDown: walk }}
    >
      {children}
    </View>
  );
};

/** The option that the tab key reaches: the chosen one, or the first while none is chosen. */
export const tabStop = (options: readonly ChoiceOption[], isChosen: (value: string) => boolean) =>
  (options.find(({ value }) => isChosen(value)) ?? options[0])?.value;

type ArrowPress = {
  key: string;
  target: HTMLElement;
  currentTarget: HTMLElement;
  preventDefault: () => void;
};

const STEPS: Record<string, number | undefined> = {
  ArrowLeft: -1,
  ArrowUp: -1,
  ArrowRight: 1,
  ArrowDown: 1,
};
