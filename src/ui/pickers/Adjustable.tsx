import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { useLayoutDirection } from '../hooks';
import { usePalette } from '../theme';

type AdjustableProps = Pick<ViewProps, 'onPointerDown' | 'onPointerMove' | 'onPointerUp'> & {
  label: string;
  /** What a screen reader says for the value. */
  text: string;
  now: number;
  min: number;
  max: number;
  disabled?: boolean;
  /** Steps of the page keys; they do nothing without. */
  page?: number;
  /** Called with whole steps, positive for more. */
  onAdjust: (steps: number) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children: ReactNode;
};

/** A value that screen readers and arrow keys can raise and lower. */
export const Adjustable = ({
  label,
  text,
  now,
  min,
  max,
  disabled = false,
  page = 0,
  onAdjust,
  style,
  children,
  ...rest
}: AdjustableProps) => {
  const { focus } = usePalette();
  const forward = useLayoutDirection() === 'rtl' ? -1 : 1;
  const stepsByKey: Readonly<Record<string, number>> = {
    ArrowUp: 1,
    ArrowDown: -1,
    ArrowRight: forward,
    ArrowLeft: -forward,
    PageUp: page,
    PageDown: -page,
  };
  const onKeyDown = (event: { key: string; preventDefault: () => void }) => {
    const steps = stepsByKey[event.key];
    if (!steps || disabled) return;
    // The same keys would scroll the screen.
    event.preventDefault();
    onAdjust(steps);
  };
  return (
    <View
      {...rest}
      role="slider"
      aria-label={label}
      aria-valuetext={text}
      aria-valuenow={now}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-disabled={disabled}
      tabIndex={disabled ? -1 : 0}
      // Screen readers turn a horizontal one by the left and right keys, and swap these by the phone's
      // language, not by ours.
      {...{ 'aria-orientation': 'vertical', onKeyDown }}
      style={[{ outlineColor: focus }, style]}
    >
      {children}
    </View>
  );
};
