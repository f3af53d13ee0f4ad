export { loadFontFaces } from './font-faces';
export type Unsubscribe = () => void;

/** What the device says about its looks, read at once and observed while the application runs. */
export type Appearance = {
  /** Null when the device does not tell. */
  colorScheme: () => 'light' | 'dark' | null;
  onColorSchemeChange: (listener: () => void) => Unsubscribe;
  reducedMotion: () => boolean;
  onReducedMotionChange: (listener: () => void) => Unsubscribe;
  /** The text size set on the device, 1 being the ordinary one. */
  fontScale: () => number;
  onFontScaleChange: (listener: () => void) => Unsubscribe;
};

import { observeFontScale, readFontScale } from './font-scale';

const DARK = '(prefers-color-scheme: dark)';
const LIGHT = '(prefers-color-scheme: light)';
const REDUCED_MOTION = '(prefers-reduced-motion: reduce)';

export const deviceAppearance: Appearance = {
  colorScheme: () => {
    if (matches(DARK)) return 'dark';
    return matches(LIGHT) ? 'light' : null;
  },
  onColorSchemeChange: (listener) => observe(DARK, listener),
  // A device that cannot answer gets still pictures: they are complete, motion may not be welcome.
  reducedMotion: () => matches(REDUCED_MOTION) ?? true,
  onReducedMotionChange: (listener) => observe(REDUCED_MOTION, listener),
  fontScale: readFontScale,
  onFontScaleChange: observeFontScale,
};

function matches(query: string): boolean | null {
  return mediaQuery(query)?.matches ?? null;
}

function observe(query: string, listener: () => void): Unsubscribe {
  const media = mediaQuery(query);
  media?.addEventListener('change', listener);
  return () => media?.removeEventListener('change', listener);
}

const queries = new Map<string, MediaQueryList>();

// Every themed control asks on every draw, so the questions are put to the browser once.
function mediaQuery(query: string): MediaQueryList | null {
  if (typeof matchMedia !== 'function') return null;
  const known = queries.get(query);
  if (known) return known;
  const media = matchMedia(query);
  queries.set(query, media);
  return media;
}
