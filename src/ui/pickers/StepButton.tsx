import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { type PointerEvent, View, type ViewStyle } from 'react-native';
import { realTimers } from '@/platform/time';
import { Icon, type IconName } from '../icons';
import { usePalette } from '../theme';
import { elementOf, targetOf } from '../web';
import { createHold } from './hold';
import { draggable } from './useDrag';

type StepButtonProps = {
  icon: IconName;
  label: string;
  /** Called with a number of steps: one for a tap, growing numbers while the button is held. */
  onStep: (steps: number) => void;
  disabled?: boolean;
  size?: number;
  testID?: string;
};

const SLOP = 6;

export const StepButton = ({
  icon,
  label,
  onStep,
  disabled = false,
  size = 48,
  testID,
}: StepButtonProps) => {
  const palette = usePalette();
  const element = useRef<View>(null);
  const [pressed, setPressed] = useState(false);
  const report = useRef(onStep);
  const [hold] = useState(() => createHold(realTimers, (steps) => report.current(steps)));
  const lastTouchEnd = useRef(Number.NEGATIVE_INFINITY);
  /** The touches whose click has not come yet: on a busy phone a second one comes before the first click. */
  const unclicked = useRef(0);

  useLayoutEffect(() => {
    report.current = onStep;
  });

  const stop = useCallback(() => {
    hold.stop();
    setPressed(false);
  }, [hold]);

  useLayoutEffect(() => {
    if (disabled) stop();
  }, [disabled, stop]);

  useEffect(() => hold.stop, [hold]);

  useEffect(() => {
    const target = elementOf(element);
    // So Chromium tells of a finger that only stops the gliding screen. To a passive listener, some
    // browsers say so of every touch.
    const giveUp = (event: TouchEvent) => {
      if (!event.cancelable) stop();
    };
    // A quick flick that begins on the button scrolls the screen; once the button repeats, a finger
    // that wanders a little must not.
    const keep = (event: TouchEvent) => {
      if (hold.isRepeating()) event.preventDefault();
    };
    target?.addEventListener('touchstart', giveUp, { passive: false });
    target?.addEventListener('touchmove', keep, { passive: false });
    return () => {
      target?.removeEventListener('touchstart', giveUp);
      target?.removeEventListener('touchmove', keep);
    };
  }, [hold, stop]);

  const onPointerDown = (event: PointerEvent) => {
    if (disabled || event.nativeEvent.button > 0) return;
    targetOf(event).setPointerCapture(event.nativeEvent.pointerId);
    hold.press();
    setPressed(true);
  };

  const onPointerUp = (event: PointerEvent) => {
    // Should a click follow a touch that was given up, it was meant.
    if (!pressed) return;
    const isTap = hold.release();
    setPressed(false);
    lastTouchEnd.current = event.timeStamp;
    unclicked.current += 1;
    if (isTap && isInside(event, size)) onStep(1);
  };

  // Keys and some screen readers click without touching. The click that follows a touch is no second tap.
  const onClick = (event: { timeStamp: number }) => {
    const followsTouch = unclicked.current > 0 && event.timeStamp - lastTouchEnd.current < 1000;
    unclicked.current = followsTouch ? unclicked.current - 1 : 0;
    if (!disabled && !followsTouch) onStep(1);
  };

  return (
    <View
      ref={element}
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      testID={testID}
      onPointerDown={onPointerDown}
      onPointerUp={onPointerUp}
      onPointerCancel={stop}
      {...{ onClick, onLostPointerCapture: stop, onContextMenu: preventDefault }}
      style={[
        BUTTON,
        {
          width: size,
          height: size,
          borderRadius: size / 2,
          backgroundColor: palette.primarySoft,
          outlineColor: palette.focus,
          opacity: disabled ? 0.45 : pressed ? 0.8 : 1,
        },
      ]}
    >
      <View style={REACH} />
      <Icon name={icon} size={size * 0.45} strokeWidth={2.4} color={palette.primary} />
    </View>
  );
};

const BUTTON: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  ...draggable('manipulation'),
};

const REACH: ViewStyle = {
  position: 'absolute',
  top: -SLOP,
  bottom: -SLOP,
  start: -SLOP,
  end: -SLOP,
  zIndex: -1,
};

const isInside = (event: PointerEvent, size: number): boolean => {
  const { clientX, clientY } = event.nativeEvent;
  const box = targetOf(event).getBoundingClientRect();
  const reach = size / 2 + SLOP;
  return (
    Math.abs(clientX - (box.left + box.right) / 2) <= reach &&
    Math.abs(clientY - (box.top + box.bottom) / 2) <= reach
  );
};

const preventDefault = (event: { preventDefault: () => void }) => event.preventDefault();
