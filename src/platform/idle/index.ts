/**
 * Runs work once the page has nothing else to do, and after `latestMs` in any case; the answer calls
 * it off.
 */
export const whenIdle = (work: () => void, latestMs?: number): (() => void) => {
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(work, latestMs ?? WITHOUT_NOTICE_MS);
    return () => clearTimeout(timer);
  }
  const request = requestIdleCallback(work, { timeout: latestMs });
  return () => cancelIdleCallback(request);
};

// Some browsers do not tell when they are idle; by then a first screen has usually been drawn.
const WITHOUT_NOTICE_MS = 1000;
