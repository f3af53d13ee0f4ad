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

type Query = { media: MediaQueryList; listeners: Set<() => void> };

const queries = new Map<string, Query>();

function matches(query: string): boolean | null {
  return ask(query)?.media.matches ?? null;
}

function observe(query: string, listener: () => void): Unsubscribe {
  const listeners = ask(query)?.listeners;
  listeners?.add(listener);
  return () => listeners?.delete(listener);
}

// Every themed text asks and listens, so each question is put to the browser only once.
function ask(query: string): Query | null {
  if (typeof matchMedia !== 'function') return null;
  const known = queries.get(query);
  if (known) return known;
  const asked: Query = { media: matchMedia(query), listeners: new Set() };
  asked.media.addEventListener('change', () => {
    for (const listener of asked.listeners) listener();
  });
  queries.set(query, asked);
  return asked;
}
