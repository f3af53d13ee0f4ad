// The numbers of the diary's charts, apart from their paint.
import type { Nutrients } from '../records';

export const MACROS = ['proteinG', 'carbsG', 'fatG'] as const;
export const GRAMS_PER_DOT = 4;
export const DOTS = 48;
export const TICKS = 36;
export const WEEK_TRACK_HEIGHT = 64;

export type Macro = (typeof MACROS)[number];
export type MacroGrams = Pick<Nutrients, Macro>;

/** Of the grams, not of the energy. */
export const macroShares = (totals: MacroGrams): MacroGrams => {
  const grams = (macro: Macro) => Math.max(0, totals[macro]);
  const all = sum(MACROS.map(grams));
  const share = (macro: Macro) => (all > 0 ? grams(macro) / all : 0);
  return { proteinG: share('proteinG'), carbsG: share('carbsG'), fatG: share('fatG') };
};

/** The pie is closed and begins at the top; the ring is open at the bottom. */
export const macroArcs = (totals: MacroGrams, form: 'pie' | 'ring') => {
  const shares = macroShares(totals);
  const shown = MACROS.filter((macro) => shares[macro] > 0);
  const isPie = form === 'pie';
  const gap = shown.length > 1 ? { pie: 3, ring: 7 }[form] : 0;
  const degrees = isPie ? 360 - gap * shown.length : 270 - gap * (shown.length - 1);
  let next = isPie ? -90 : 135;
  return shown.map((macro) => {
    const [start, sweep] = [next, Math.max(1, degrees * shares[macro])];
    next += sweep + gap;
    return { macro, start, sweep: Math.min(359.9, sweep) };
  });
};

export const litDots = (grams: number): number =>
  Math.min(DOTS, Math.max(0, Math.round(grams / GRAMS_PER_DOT)));

export const litTicks = (lit: number, of: number): number =>
  Math.round((TICKS * Math.min(lit, of)) / Math.max(1, of));

/** The least that is more than nothing is still to be seen. */
export const filledDegrees = (fraction: number, whole: number): number =>
  fraction > 0 ? Math.max(2, whole * Math.min(1, fraction)) : 0;

/** One for each meal with energy, together as wide as the bar between its margins. */
export const mealSegments = <Part extends { kcal: number }>(
  meals: readonly Part[],
  boxWidth: number,
) => {
  const shown = meals.filter(({ kcal }) => kcal > 0);
  const inner = Math.max(0, boxWidth - 24);
  const all = sum(shown.map(({ kcal }) => kcal));
  const raw = ({ kcal }: Part) => Math.max(14, (inner * kcal) / all);
  const scale = inner > 0 ? inner / sum(shown.map(raw)) : 1;
  let next = 12;
  return shown.map((part) => {
    const [x, width] = [next, raw(part) * scale];
    next += width;
    return { ...part, x, width };
  });
};

export const weekBarHeight = (kcal: number, most: number): number =>
  kcal > 0 ? Math.max(8, Math.round((kcal / most) * WEEK_TRACK_HEIGHT)) : 0;

export const sum = (values: readonly number[]): number =>
  values.reduce((all, value) => all + value, 0);
