import { type ReactNode, useRef } from 'react';
import { type StyleProp, View, type ViewProps, type ViewStyle } from 'react-native';
import { Spoken } from '../controls';
import { useLayoutDirection } from '../hooks';
import { usePalette } from '../theme';
import { elementOf } from '../web';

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

/**
 * A value that arrow keys and most screen readers can raise and lower. Some on Android cannot: it needs
 * two buttons beside it, in the same parent.
 */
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
  const spoken = useRef<View>(null);
  const isSetFromBeside = !!elementOf(spoken)?.parentElement?.querySelector('button:focus');
  return (
    <>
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
      {/* A screen reader that stands on a button beside it does not say the new value by itself. */}
      <Spoken ref={spoken} text={isSetFromBeside ? text : null} />
    </>
  );
};
