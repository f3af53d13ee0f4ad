import type { DosePeriod, TakenDose, WeightPoint } from '../gelto-core-rn/contract/records';
import { requireFinite } from './errors';
import { DAY_MS, formatInstant, readInstant } from './instants';

/** Many weigh themselves in the morning and begin with a dose later that day. */
const FIRST_WEIGH_IN_WITHIN_MS = DAY_MS;
/** At most this long after the last dose, a weigh-in still tells of that dose. */
const LAST_WEIGH_IN_WITHIN_MS = 14 * DAY_MS;
const LONG_PAUSE_MS = 56 * DAY_MS;

type Dose = TakenDose & { readonly instant: number };
type WeighIn = { readonly point: WeightPoint; readonly instant: number };

/** The stretches in which a medication was taken in one amount, each with its change of weight. */
export function dosePeriods(
  doses: readonly TakenDose[],
  weighIns: readonly WeightPoint[],
): DosePeriod[] {
  const weights = weighIns
    .map((point) => {
      requireFinite(point.kg, 'weigh_ins');
      return { point, instant: readInstant(point.t, 'weigh_ins') };
    })
    .sort(byInstant);
  const periods = groupByMedication(doses).flatMap((taken) => cutPeriods(taken, weights));
  return periods.sort((a, b) => a.start - b.start).map(({ period }) => period);
}

function groupByMedication(doses: readonly TakenDose[]): Dose[][] {
  const groups = new Map<string, Dose[]>();
  for (const taken of doses) {
    requireFinite(taken.amount, 'doses');
    const dose = { ...taken, instant: readInstant(taken.at, 'doses') };
    const group = groups.get(dose.medicationId);
    if (group) group.push(dose);
    else groups.set(dose.medicationId, [dose]);
  }
  return [...groups.values()].map((group) => group.sort(byInstant));
}

function byInstant(a: { instant: number }, b: { instant: number }): number {
  return a.instant - b.instant;
}

function cutPeriods(doses: readonly Dose[], weighIns: readonly WeighIn[]) {
  const gap = usualGapOf(doses);
  // Some injections are months apart.
  const pause = Math.max(LONG_PAUSE_MS, 3 * gap);
  // Two days after the last tablet, the weight may tell of an injection that took its place.
  const tellsFor = Math.min(LAST_WEIGH_IN_WITHIN_MS, 2 * gap || Infinity);
  const isAfterPause = (dose: Dose, before: Dose) => dose.instant - before.instant > pause;
  const starts = doses.flatMap((dose, i) => {
    const before = doses[i - 1];
    const goesOn = before?.amount === dose.amount && before.unit === dose.unit;
    return goesOn && !isAfterPause(dose, before) ? [] : [i];
  });
  return starts.map((at, i) => {
    const first = doses[at]!;
    const start = first.instant;
    const next = doses[starts[i + 1] ?? doses.length];
    const last = doses[(starts[i + 1] ?? doses.length) - 1]!;
    const isJustBefore = ({ instant }: WeighIn) =>
      instant < start && instant > start - FIRST_WEIGH_IN_WITHIN_MS;
    const before = weighIns.findLast(isJustBefore);
    const since = weighIns.filter((each) => each.instant >= start || each === before);
    if (next && !isAfterPause(next, last)) {
      const inside = since.filter(({ instant }) => instant < next.instant);
      return { start, period: describePeriod(first, next.instant, inside) };
    }
    const latest = last.instant + tellsFor;
    const inside = since.filter(({ instant }) => instant <= latest);
    const end = Math.max(last.instant, inside.at(-1)?.instant ?? last.instant);
    return { start, period: describePeriod(first, end, inside) };
  });
}

/** Zero for a single dose. */
function usualGapOf(doses: readonly Dose[]): number {
  const gaps = doses.slice(1).map(({ instant }, i) => instant - doses[i]!.instant);
  gaps.sort((a, b) => a - b);
  return gaps[gaps.length >> 1] ?? 0;
}

function describePeriod(first: Dose, end: number, weighIns: readonly WeighIn[]): DosePeriod {
  const firstWeight = weighIns[0]?.point;
  const lastWeight = weighIns.at(-1)?.point;
  return {
    medicationId: first.medicationId,
    amount: first.amount,
    unit: first.unit,
    from: formatInstant(first.instant),
    to: formatInstant(end),
    firstWeight,
    lastWeight,
    changeKg: firstWeight && lastWeight && lastWeight.kg - firstWeight.kg,
    weeks: (end - first.instant) / (7 * DAY_MS),
    weighIns: weighIns.length,
  };
}
