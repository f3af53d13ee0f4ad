import { preventFlicks } from '@/platform/taps';

/** What a hand does on the canvas, in layout units. */
export type Hand = {
  onHold: () => void;
  onDrag: (dx: number, dy: number, ms: number) => void;
  onRelease: () => void;
  onTap: (x: number, y: number) => void;
  /** Two fingers or the wheel: above 1 asks to come closer. Without it the wheel drags. */
  onPinch?: (factor: number) => void;
};

type Finger = { x: number; y: number; at: number };

/** A finger that moved further did not mean to tap. */
const TAP_REACH = 9;
const TAP_MS = 500;

/** How much closer one unit of the wheel comes. A trackpad's pinch arrives in finer units. */
const WHEEL_ZOOM = 0.004;
const TRACKPAD_ZOOM = 0.01;

/** Fingers, the mouse or a trackpad. */
export const watchHand = (canvas: HTMLElement, hand: Hand): void => {
  const fingers = new Map<number, Finger>();
  let start: Finger = { x: 0, y: 0, at: 0 };
  let isTap = false;

  const spread = () => {
    const [first, second] = fingers.values();
    return first && second ? Math.hypot(first.x - second.x, first.y - second.y) : 0;
  };

  preventFlicks(canvas);
  canvas.addEventListener('pointerdown', (event) => {
    isTap = fingers.size === 0 && event.button === 0;
    // A second finger ends the tap. It counts only where there is something to pinch.
    if (!isTap && !(hand.onPinch && fingers.size === 1)) return;
    start = fingerOf(event);
    fingers.set(event.pointerId, start);
    canvas.setPointerCapture(event.pointerId);
    hand.onHold();
  });
  const follow = (event: PointerEvent) => {
    const before = fingers.get(event.pointerId);
    if (!before) return;
    const { x, y, at } = fingerOf(event);
    const apart = spread();
    fingers.set(event.pointerId, { x, y, at });
    if (fingers.size > 1) {
      if (apart > TAP_REACH && spread() > TAP_REACH) hand.onPinch?.(spread() / apart);
      return;
    }
    if (Math.hypot(x - start.x, y - start.y) > TAP_REACH) isTap = false;
    // Also without a way: a finger that rests before it lifts must lose its speed.
    hand.onDrag(isTap ? 0 : x - before.x, isTap ? 0 : y - before.y, at - before.at);
  };
  const end = (event: PointerEvent) => {
    if (event.type === 'pointerup') follow(event);
    if (!fingers.delete(event.pointerId) || fingers.size > 0) return;
    hand.onRelease();
    const isShort = event.timeStamp - start.at < TAP_MS;
    if (event.type === 'pointerup' && isTap && isShort) hand.onTap(event.clientX, event.clientY);
  };
  const roll = (event: WheelEvent) => {
    event.preventDefault();
    if (fingers.size > 0 || (event.ctrlKey && !hand.onPinch)) return;
    const down = notch(event.deltaY);
    hand.onHold();
    hand.onDrag(-notch(event.deltaX), hand.onPinch ? 0 : -down, 0);
    hand.onPinch?.(Math.exp(-down * (event.ctrlKey ? TRACKPAD_ZOOM : WHEEL_ZOOM)));
    hand.onRelease();
  };
  canvas.addEventListener('pointermove', follow);
  canvas.addEventListener('pointerup', end);
  canvas.addEventListener('pointercancel', end);
  canvas.addEventListener('wheel', roll, { passive: false });
};

const fingerOf = ({ clientX, clientY, timeStamp }: PointerEvent): Finger => ({
  x: clientX,
  y: clientY,
  at: timeStamp,
});

/** A mouse wheel jumps by a hundred where a trackpad glides by a few. */
const notch = (delta: number): number => Math.min(30, Math.max(-30, delta));
