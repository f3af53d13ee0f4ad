import { clamp, roundTo } from '@/features/body/records';

export const mean = (values: readonly number[]): number =>
  values.reduce((sum, value) => sum + value, 0) / values.length;

export const median = (values: readonly number[]): number => {
  const sorted = values.toSorted((a, b) => a - b);
  const middle = (sorted.length - 1) / 2;
  return mean(sorted.slice(Math.floor(middle), Math.ceil(middle) + 1));
};

/** Of a list that is not empty; the earlier one on a tie. */
export const leastBy = <Item>(items: readonly Item[], measure: (item: Item) => number): Item =>
  items.reduce((least, item) => (measure(item) < measure(least) ? item : least));

export const clampShare = (value: number): number => clamp(value, 0, 1);

/** A confidence as it is stored: from 0 to 1, with two decimals. */
export const roundShare = (value: number): number => roundTo(clampShare(value), 2);

/** How far a landmark of this confidence can be built upon. */
export const defining = (confidence: number): number => clampShare((confidence - 0.3) / 0.4);

/** How far readings with this relative spread can be trusted. */
export const consistency = (spread: number): number =>
  clampShare(1 - Math.max(0, spread - 0.05) / 0.3);
