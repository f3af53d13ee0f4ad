import { type ReactNode, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useReducedMotion } from '../hooks';
import { radii, shadows, usePalette } from '../theme';
import { webStyle } from '../web';
import { Spinner } from './Spinner';

/** How far the spinner comes down before letting go refreshes. */
const ENOUGH = 64;
/** The spinner follows more slowly than the finger, so that a slip refreshes nothing. */
const RESISTANCE = 0.5;
const SIDE = 40;

export type RefreshControlProps = {
  refreshing: boolean;
  onRefresh: () => void;
  /** What a screen reader says while it refreshes. */
  accessibilityLabel?: string;
  /** The scroll area, with the style it was given: both come from the scroll area itself. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/** Pull-to-refresh for `Screen`: a spinner that follows the finger down from the top edge. */
export const RefreshControl = ({
  refreshing,
  onRefresh,
  accessibilityLabel,
  children,
  style,
}: RefreshControlProps) => {
  const [pulled, setPulled] = useState(0);
  const start = useRef<{ x: number; y: number } | null>(null);
  const { primary, surface } = usePalette();
  const isStill = useReducedMotion();

  const begin = (event: Touching) => {
    const isAtTop = (event.currentTarget.firstElementChild?.scrollTop ?? 0) <= 0;
    // A time turned by finger must not pull the page down with it.
    const isTurning = event.target.closest('[role=slider]') !== null;
    const [finger, second] = event.touches;
    start.current = isAtTop && !isTurning && !second && !refreshing ? whereIs(finger) : null;
  };
  const follow = (event: Touching) => {
    const from = start.current;
    const now = whereIs(event.touches[0]);
    if (!from || !now) return;
    const isSideways = pulled === 0 && Math.abs(now.x - from.x) > Math.abs(now.y - from.y);
    if (isSideways || now.y < from.y) start.current = null;
    setPulled(start.current ? Math.min((now.y - from.y) * RESISTANCE, ENOUGH * 1.5) : 0);
  };
  const release = (event: Touching) => {
    const from = start.current;
    const end = whereIs(event.changedTouches[0]);
    start.current = null;
    setPulled(0);
    // Not by `pulled`: on a slow phone the finger lifts before its last moves are drawn.
    if (from && end && (end.y - from.y) * RESISTANCE >= ENOUGH) onRefresh();
  };

  // On the web these bring the browser's own touch events.
  const touch: object = {
    onTouchStart: begin,
    onTouchMove: follow,
    onTouchEnd: release,
    onTouchCancel: () => {
      start.current = null;
      setPulled(0);
    },
  };

  const shown = refreshing ? ENOUGH : pulled;
  return (
    <View style={style} {...touch}>
      {children}
      <View
        pointerEvents="none"
        role={refreshing ? 'progressbar' : undefined}
        aria-label={refreshing ? accessibilityLabel : undefined}
        style={[
          SPINNER,
          {
            backgroundColor: surface,
            opacity: Math.min(1, shown / ENOUGH),
            transform: [{ translateY: shown - SIDE }],
          },
          pulled === 0 && !isStill && SETTLE,
        ]}
      >
        {shown > 0 && <Spinner color={primary} />}
      </View>
    </View>
  );
};

type Finger = { clientX: number; clientY: number };
type Touching = {
  touches: ArrayLike<Finger> & Iterable<Finger>;
  changedTouches: ArrayLike<Finger>;
  target: Element;
  currentTarget: Element;
};

const whereIs = (finger: Finger | undefined) =>
  finger ? { x: finger.clientX, y: finger.clientY } : null;

const SPINNER: ViewStyle = {
  position: 'absolute',
  top: 0,
  alignSelf: 'center',
  alignItems: 'center',
  justifyContent: 'center',
  width: SIDE,
  height: SIDE,
  borderRadius: radii.pill,
  ...shadows.md,
};

const SETTLE = webStyle({
  transitionProperty: 'transform, opacity',
  transitionDuration: '200ms',
});
