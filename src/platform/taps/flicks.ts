/**
 * Chromium takes a quick pull for a flick, also on what keeps pulls for itself, and the tap after it for
 * the finger that stops the flick: for over a second no tap makes a click. A pull whose moves are
 * prevented is no flick.
 *
 * The browser decides at the first move whether the finger scrolls, and never again. So does this, by the
 * same rule, or a finger that wavers could no longer scroll.
 */
export const preventFlicks = (element: HTMLElement): void => {
  // No other browser has that fault, and those of iPhones would scroll less well.
  if (!navigator.userAgent.includes('Chrome/')) return;
  let start: Touch | undefined;
  let isPull = false;
  element.addEventListener(
    'touchstart',
    ({ touches }) => {
      if (touches.length === 1) start = touches[0];
    },
    { passive: true },
  );
  element.addEventListener(
    'touchmove',
    (event) => {
      const [finger] = event.touches;
      if (start && finger) {
        const across = Math.abs(finger.clientX - start.clientX);
        const along = Math.abs(finger.clientY - start.clientY);
        isPull = across > along || getComputedStyle(element).touchAction === 'none';
        start = undefined;
      }
      if (isPull) event.preventDefault();
    },
    { passive: false },
  );
};
