/** What a hand does on the canvas, in layout units. */
export type Hand = {
  onHold: () => void;
  onDrag: (dx: number, dy: number, ms: number) => void;
  onRelease: () => void;
  onTap: (x: number, y: number) => void;
};

/** A finger that moved further did not mean to tap. */
const TAP_REACH = 9;
const TAP_MS = 500;

/** One finger, the mouse or two fingers on a trackpad. */
export const watchHand = (canvas: HTMLElement, hand: Hand): void => {
  let finger: { id: number; x: number; y: number; at: number } | null = null;
  let start = { x: 0, y: 0, at: 0 };
  let isTap = false;

  canvas.addEventListener('pointerdown', (event) => {
    // A second finger ends the tap, but does not take over.
    isTap = finger === null && event.button === 0;
    if (!isTap) return;
    start = { x: event.clientX, y: event.clientY, at: event.timeStamp };
    finger = { id: event.pointerId, ...start };
    canvas.setPointerCapture(event.pointerId);
    hand.onHold();
  });
  const follow = ({ clientX: x, clientY: y, timeStamp: at, pointerId: id }: PointerEvent) => {
    if (id !== finger?.id) return;
    if (Math.hypot(x - start.x, y - start.y) > TAP_REACH) isTap = false;
    // Also without a way: a finger that rests before it lifts must lose its speed.
    hand.onDrag(isTap ? 0 : x - finger.x, isTap ? 0 : y - finger.y, at - finger.at);
    finger = { id, x, y, at };
  };
  const end = (event: PointerEvent) => {
    if (event.pointerId !== finger?.id) return;
    if (event.type === 'pointerup') follow(event);
    finger = null;
    hand.onRelease();
    const isShort = event.timeStamp - start.at < TAP_MS;
    if (event.type === 'pointerup' && isTap && isShort) hand.onTap(event.clientX, event.clientY);
  };
  canvas.addEventListener('pointermove', follow);
  canvas.addEventListener('pointerup', end);
  canvas.addEventListener('pointercancel', end);
  canvas.addEventListener(
    'wheel',
    (event) => {
      event.preventDefault();
      if (finger || event.ctrlKey) return;
      hand.onHold();
      hand.onDrag(-notch(event.deltaX), -notch(event.deltaY), 0);
      hand.onRelease();
    },
    { passive: false },
  );
};

/** A mouse wheel jumps by a hundred where a trackpad glides by a few. */
const notch = (delta: number): number => Math.min(30, Math.max(-30, delta));
