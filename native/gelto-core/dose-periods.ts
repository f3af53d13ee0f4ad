import type { DosePeriod, TakenDose, WeightPoint } from '../gelto-core-rn/contract/records';
import { requireFinite } from './errors';
import { DAY_MS, formatInstant, readInstant } from './instants';

/** A weigh-in this long after the last dose still tells of that dose. */
const LAST_WEIGH_IN_WITHIN_MS = 14 * DAY_MS;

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
  const firsts = doses.filter((dose, i) => {
    const before = doses[i - 1];
    return before?.amount !== dose.amount || before.unit !== dose.unit;
  });
  return firsts.map((first, i) => {
    const start = first.instant;
    const next = firsts[i + 1];
    if (next) {
      const inside = weighIns.filter(({ instant }) => instant >= start && instant < next.instant);
      return { start, period: describePeriod(first, next.instant, inside) };
    }
    const lastDose = doses.at(-1)!.instant;
    const latest = lastDose + LAST_WEIGH_IN_WITHIN_MS;
    const inside = weighIns.filter(({ instant }) => instant >= start && instant <= latest);
    const end = Math.max(lastDose, inside.at(-1)?.instant ?? lastDose);
    return { start, period: describePeriod(first, end, inside) };
  });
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
