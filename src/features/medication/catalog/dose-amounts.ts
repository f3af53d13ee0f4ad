import type { DoseUnit } from '../records';
import type { DoseOption } from '.';

/** What can be chosen for a medication that no catalog knows; every bound is a step of the ladder. */
export const DOSE_AMOUNT_BOUNDS: Readonly<Record<DoseUnit, { min: number; max: number }>> = {
  mg: { min: 0.01, max: 1000 },
  mcg: { min: 0.1, max: 10_000 },
  ml: { min: 0.01, max: 100 },
  units: { min: 0.1, max: 1000 },
};

/** Fine steps for small amounts, coarse ones for large; in hundredths, which add up exactly. */
const BANDS = [
  { from: 1, step: 1 },
  { from: 100, step: 5 },
  { from: 1000, step: 50 },
  { from: 10_000, step: 500 },
  { from: 100_000, step: 5000 },
] as const;

/** The amounts to choose from, ascending. `kept` ones are in use and stay, wherever they lie. */
export const doseLadder = (unit: DoseUnit, kept: readonly number[] = []): number[] => {
  const min = Math.round(DOSE_AMOUNT_BOUNDS[unit].min * 100);
  const max = Math.round(DOSE_AMOUNT_BOUNDS[unit].max * 100);
  const amounts = new Set<number>();
  for (const [index, { from, step }] of BANDS.entries()) {
    const end = BANDS[index + 1]?.from ?? Number.POSITIVE_INFINITY;
    for (let count = from; count < end && count <= max; count += step) {
      if (count >= min) amounts.add(count / 100);
    }
  }
  for (const amount of kept) if (isAmount(amount)) amounts.add(amount);
  return [...amounts].sort((a, b) => a - b);
};

/** Where the nearest amount stands; of two equally near ones, the smaller. */
export const nearestIndex = (amounts: readonly number[], amount: number | null): number => {
  if (amount === null || !Number.isFinite(amount)) return 0;
  let best = 0;
  for (const [index, each] of amounts.entries()) {
    if (Math.abs(each - amount) < Math.abs((amounts[best] ?? 0) - amount)) best = index;
  }
  return best;
};

/** The same number in another unit, on its ladder; nothing is converted. */
export const amountForUnit = (
  amount: number | null,
  unit: DoseUnit,
  kept: readonly number[] = [],
): number => {
  const ladder = doseLadder(unit, kept);
  return ladder[nearestIndex(ladder, amount)] ?? DOSE_AMOUNT_BOUNDS[unit].min;
};

/** -1 when the amount is none of the options. */
export const choiceIndex = (
  options: readonly DoseOption[],
  amount: number | null,
  unit: DoseUnit | null,
): number => options.findIndex((option) => option.amount === amount && option.unit === unit);

/** The catalog's doses and those in use, each once: a dose that left the catalog can still be kept. */
export const doseChoices = (
  options: readonly DoseOption[],
  inUse: readonly (DoseOption | null | undefined)[] = [],
): DoseOption[] => {
  const choices = new Map<string, DoseOption>();
  for (const option of [...options, ...inUse]) {
    if (!option || !isAmount(option.amount)) continue;
    const { amount, unit } = option;
    const key = `${amount} ${unit}`;
    if (!choices.has(key)) choices.set(key, { amount, unit });
  }
  return [...choices.values()];
};

const isAmount = (amount: number): boolean => Number.isFinite(amount) && amount > 0;
