/** How far outside the shown part of a page something counts as near: more than a screen. */
const MARGIN_PX = 1200;

type Watcher = {
  observer: IntersectionObserver;
  listeners: Map<Element, (isNear: boolean) => void>;
};

const watchers = new WeakMap<Element, Watcher>();

/** Tells when an element comes near the shown part of the area that scrolls it, and when it leaves. */
export const watchNearness = (
  element: Element,
  listener: (isNear: boolean) => void,
): (() => void) => {
  const { observer, listeners } = watcherFor(scrollerOf(element));
  listeners.set(element, listener);
  observer.observe(element);
  return () => {
    observer.unobserve(element);
    listeners.delete(element);
  };
};

// One observer for a scroll area: thousands of elements then cost the browser one pass a frame.
const watcherFor = (scroller: Element): Watcher => {
  const known = watchers.get(scroller);
  if (known) return known;
  const listeners: Watcher['listeners'] = new Map();
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting, rootBounds } of entries) {
        // A covered screen is not laid out. Its parts are still where they were.
        if (rootBounds?.height !== 0) listeners.get(target)?.(isIntersecting);
      }
    },
    {
      root: scroller === document.documentElement ? document : scroller,
      rootMargin: `${MARGIN_PX}px 0px`,
    },
  );
  const watcher = { observer, listeners };
  watchers.set(scroller, watcher);
  return watcher;
};

const scrollerOf = (element: Element): Element => {
  for (let above = element.parentElement; above; above = above.parentElement) {
    if (above === document.body) break;
    if (/auto|scroll/.test(getComputedStyle(above).overflowY)) return above;
  }
  return document.documentElement;
};
