import './kit.css';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import {
  type GestureResponderEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { createStyles } from '../theme';
import { elementOf } from '../web';

export type TouchableProps = {
  /** What a screen reader says; a touchable without one cannot be found by ear. */
  label: string;
  role?: 'button' | 'radio' | 'checkbox' | 'switch' | 'link' | 'img';
  onPress?: (event: GestureResponderEvent) => void;
  disabled?: boolean;
  busy?: boolean;
  checked?: boolean;
  /** For a button that stays chosen. */
  selected?: boolean;
  expanded?: boolean;
  /** Id of the element whose text is read after the label, as a hint. */
  describedBy?: string;
  /** How far the touch area reaches beyond every edge. */
  slop?: number;
  /** -1 leaves the control out of the tab order, for the members of a group walked by arrows. */
  tabIndex?: 0 | -1;
  /** Draws the keyboard's focus ring inside the edges, for rows in a card that would cut it off. */
  focusInside?: boolean;
  style?: StyleProp<ViewStyle> | ((pressed: boolean) => StyleProp<ViewStyle>);
  testID?: string;
  children?: ReactNode | ((pressed: boolean) => ReactNode);
};

/** Everything in the kit that can be pressed: roles, states, touch area and keyboard in one place. */
export const Touchable = ({
  label,
  role = 'button',
  onPress,
  disabled = false,
  busy,
  checked,
  selected,
  expanded,
  describedBy,
  slop = 0,
  tabIndex,
  focusInside = false,
  style,
  testID,
  children,
}: TouchableProps) => {
  const styles = useStyles();
  const control = useFocusKept(disabled);
  const resolve = (pressed: boolean) => (typeof style === 'function' ? style(pressed) : style);
  return (
    <Pressable
      ref={control}
      role={role}
      aria-label={label}
      aria-busy={busy}
      aria-checked={checked}
      aria-expanded={expanded}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        focusInside ? styles.focusInside : styles.focusAround,
        resolve(pressed),
      ]}
      {...{
        'aria-describedby': describedBy,
        'aria-pressed': selected,
        tabIndex,
        dataSet: focusInside ? { focus: 'inside' } : undefined,
        // The kit's own state must answer within a frame of the touch.
        delayPressIn: 0,
        onKeyDown: SPACE_ROLES.has(role) && !disabled ? pressOnSpace(onPress) : undefined,
      }}
    >
      {({ pressed }) => (
        <>
          {slop > 0 && <View style={reach(slop, resolve(pressed))} />}
          {typeof children === 'function' ? children(pressed) : children}
        </>
      )}
    </Pressable>
  );
};

/**
 * A browser takes the focus from a button that is disabled, and with it the place of keys and screen
 * readers. Without the attribute the button still ignores presses, and is still called disabled.
 */
const useFocusKept = (disabled: boolean) => {
  const control = useRef<View>(null);
  const element = elementOf(control);
  // Asked before the drawing: afterwards the focus is gone.
  const focused = disabled && element?.matches(':focus') ? element : null;
  useLayoutEffect(() => {
    if (!focused || focused.ownerDocument.querySelector(':focus:not(:disabled)')) return;
    focused.removeAttribute('disabled');
    focused.focus({ preventScroll: true });
  }, [focused]);
  return control;
};

const useStyles = createStyles(({ focus }) => ({
  focusAround: { outlineColor: focus, outlineOffset: 2 },
  focusInside: { outlineColor: focus, outlineOffset: -2 },
}));

// The toolkit lets the space bar press buttons only; these roles are expected to answer it as well.
const SPACE_ROLES: ReadonlySet<string> = new Set(['radio', 'checkbox', 'switch']);

type KeyPress = GestureResponderEvent & { key: string; preventDefault: () => void };

const pressOnSpace = (onPress: TouchableProps['onPress']) => (event: KeyPress) => {
  if (event.key !== ' ') return;
  event.preventDefault();
  onPress?.(event);
};

// Lies behind the content, measured from inside the border.
const reach = (slop: number, style: StyleProp<ViewStyle>): ViewStyle => {
  const edge = -slop - (StyleSheet.flatten(style)?.borderWidth ?? 0);
  return { position: 'absolute', top: edge, bottom: edge, start: edge, end: edge, zIndex: -1 };
};
