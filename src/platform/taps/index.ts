export { preventFlicks } from './flicks';
export { markLastPress } from './last-press';

/** The second tap of a finger lies within half the width of a button from the first. */
const SAME_PLACE = 24;
const SECOND_TAP_MS = 500;
/** Some browsers wait up to this long before they make a click of a touch. */
const CLICK_DELAY_MS = 1000;

/** What a finger came down on. */
type Touch = { control: HTMLElement; name: string | null; x: number; y: number };

type Tap = Touch & {
  /** Where the control was. */
  box: DOMRect;
  pointerId: number;
  isMouse: boolean;
  isSecond: boolean;
  /** What the browser says, in place of a click, when a finger rests for half a second. */
  longPress: Event | null;
  liftedAt: number;
  /** When the screen had changed for it. Nobody means what they cannot have seen yet. */
  answeredAt: number;
};

/** Props of a view that comes up over others by itself: further taps on what it covers go on. */
export const COVERS_BRIEFLY = { dataSet: { covers: 'briefly' } };

/**
 * A second tap on the same place belongs to the control that took the first. When that one has gone
 * meanwhile, or has come to mean something else, what lies there now was not meant.
 *
 * A control means something else when its spoken name has changed, or when React made it anew: give
 * it a `key` where the same words are about the next thing.
 */
export const guardSecondTaps = (page: Window = window): (() => void) => {
  let last: Tap | null = null;
  let current: Tap | null = null;

  // A task of its own comes after all that a tap changes at once.
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = () => {
    // By the clock of the events, which a page's own can leave behind.
    if (last) last.answeredAt = new Event('answer').timeStamp;
  };
  const awaitAnswer = (tap: Tap) => {
    tap.answeredAt = Number.POSITIVE_INFINITY;
    port2.postMessage(null);
  };

  const isSecond = (touch: Touch, at: number): boolean =>
    last !== null &&
    // Whoever presses the same place again knows what lies below a card that has just come.
    (at - last.answeredAt < SECOND_TAP_MS || isBrieflyCovered(last)) &&
    Math.hypot(touch.x - last.x, touch.y - last.y) < SAME_PLACE &&
    !isSame(touch, last) &&
    // A tap beside a control that is still there was meant for its neighbour.
    !isSame(touchAt(last), last);

  const handlers: Record<string, (event: PointerEvent) => void> = {
    pointerdown: (event) => {
      if (!event.isPrimary) return;
      const touch = touchOf(event);
      current = {
        ...touch,
        box: touch.control.getBoundingClientRect(),
        pointerId: event.pointerId,
        isMouse: event.pointerType === 'mouse',
        isSecond: isSecond(touch, event.timeStamp),
        longPress: null,
        liftedAt: Number.POSITIVE_INFINITY,
        answeredAt: Number.POSITIVE_INFINITY,
      };
    },
    contextmenu: (event) => {
      if (current && !current.isMouse) current.longPress = event;
    },
    pointercancel: (event) => {
      if (current?.pointerId !== event.pointerId) return;
      // The finger scrolled. What it taps next has been looked for.
      current = null;
      last = null;
    },
    pointerup: (event) => {
      if (current?.pointerId !== event.pointerId) return;
      current.liftedAt = event.timeStamp;
      if (current.isSecond) return drop(event);
      last = current;
      awaitAnswer(last);
      if (isHeld(last)) pressFollowing(event, last);
    },
    mousedown: (event) => {
      if (!current) return;
      // The system knows what a double click is, and has a setting for it.
      if (current.isMouse && event.detail < 2) current.isSecond = false;
      if (current.isSecond) drop(event);
    },
    mouseup: (event) => {
      if (current?.isSecond) drop(event);
    },
    click: (event) => {
      // Keys and screen readers click without a finger.
      if (!current || !last || event.detail === 0) return;
      if (event.timeStamp - current.liftedAt > CLICK_DELAY_MS) return;
      const isRepeated = current.isSecond && isBrieflyCovered(last);
      if (isRepeated || !current.isSecond) awaitAnswer(last);
      const isMissed = !current.isSecond && hasFallenThrough(event, current);
      if (current.isSecond || isMissed) drop(event);
      if (isRepeated) press(last.control, event.clientX, event.clientY);
      if (isMissed) pressFollowing(event, current);
    },
  };

  const listeners = Object.entries(handlers) as [string, EventListener][];
  for (const [type, listener] of listeners) page.addEventListener(type, listener, true);
  return () => {
    for (const [type, listener] of listeners) page.removeEventListener(type, listener, true);
    port1.close();
  };
};

/** Scales, times and fields are none: a thumb also rests there while somebody reads. */
const BUTTONS = 'button, [role=radio], [role=checkbox], [role=switch], [role=tab]';

const CONTROLS = `${BUTTONS}, a, input, textarea, [tabindex="0"], [data-covers], [role=link]`;

const touchOf = (event: { target: unknown; clientX: number; clientY: number }): Touch => {
  const target = event.target as HTMLElement;
  const control = target.closest<HTMLElement>(CONTROLS) ?? target;
  // Zizu is the same whatever he is said to do.
  const name = control.role === 'img' ? null : control.ariaLabel;
  return { control, name, x: event.clientX, y: event.clientY };
};

const isSame = (one: Touch, other: Touch): boolean =>
  one.control === other.control && one.name === other.name;

/** What lies now where a finger came down. */
const touchAt = ({ control: { ownerDocument: page }, x, y }: Touch): Touch =>
  touchOf({ target: page.elementFromPoint(x, y) ?? page.body, clientX: x, clientY: y });

/** A long press that is meant as any other. A control that has its own for it prevents the event. */
const isHeld = ({ longPress, control, name }: Tap): boolean =>
  longPress?.defaultPrevented === false && control.matches(BUTTONS) && control.ariaLabel === name;

/** The browser looks for the target anew, and the touch itself may have changed the screen. */
const hasFallenThrough = (event: PointerEvent, { control, ...place }: Touch): boolean =>
  touchOf(event).control !== control && touchAt({ control, ...place }).control !== control;

/** What has just come above a control moves it on under the finger. It was meant all the same. */
const pressFollowing = ({ clientX, clientY }: PointerEvent, { control, name, box }: Tap): void => {
  const { left, top } = control.getBoundingClientRect();
  // A finger that slid off the control has let it go.
  const [x, y] = [clientX + left - box.left, clientY + top - box.top];
  if (touchAt({ control, name, x, y }).control === control) press(control, x, y);
};

/** A scale asks where it was tapped, which `click()` cannot say. */
const press = (control: HTMLElement, clientX: number, clientY: number): void => {
  if (control.matches(':disabled')) return;
  const place = { clientX, clientY, bubbles: true, cancelable: true, composed: true };
  control.dispatchEvent(new PointerEvent('click', place));
};

const isBrieflyCovered = ({ control, x, y }: Touch): boolean => {
  const [top, ...others] = control.ownerDocument.elementsFromPoint(x, y);
  const cover = top?.closest('[data-covers]');
  const below = cover && others.find((element) => !cover.contains(element));
  return below?.closest(CONTROLS) === control;
};

const drop = (event: Event): void => {
  event.preventDefault();
  event.stopImmediatePropagation();
};
