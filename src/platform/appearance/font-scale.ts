import { isOnHomeScreen } from '../device-kind';

const ORDINARY_ROOT_SIZE = 16;

const listeners = new Set<() => void>();
let scale = 1;
let probe: HTMLElement | null = null;

export const readFontScale = (): number => {
  startProbe();
  return scale;
};

export const observeFontScale = (listener: () => void): (() => void) => {
  startProbe();
  listeners.add(listener);
  return () => listeners.delete(listener);
};

// The browser passes the device's text size on as the size of the root's letters and tells nobody
// when it changes. An element one root letter wide changes its width with it, and that is observable.
// Older browsers of Android tell it in a variable alone, and an iPhone's home screen in the system's
// font: ordinarily 17 px, up to 53, and also less than the 16 below which it zooms into fields.
const WIDTH = 'max(1rem, 16px * env(preferred-text-scale, 0), min(1em * 16 / 17, 32px))';

function startProbe() {
  if (probe || typeof document === 'undefined' || !document.body) return;
  probe = document.createElement('div');
  Object.assign(probe.style, {
    position: 'absolute',
    // In a tab an iPhone's browser enlarges by itself.
    font: isOnHomeScreen() ? '-apple-system-body' : '',
    width: WIDTH,
    height: '0',
    visibility: 'hidden',
    pointerEvents: 'none',
  });
  probe.setAttribute('aria-hidden', 'true');
  document.body.append(probe);
  measure();
  new ResizeObserver(measure).observe(probe);
}

function measure() {
  const measured = (probe?.getBoundingClientRect().width ?? 0) / ORDINARY_ROOT_SIZE || 1;
  if (measured === scale) return;
  scale = measured;
  for (const listener of listeners) listener();
}
