import type { LevelPoint, PkDose, PkParams } from '../gelto-core-rn/contract/records';
import { invalidArgument, requirePositive } from './errors';
import { formatInstant, HOUR_MS, MINUTE_MS, readInstant } from './instants';

/**
 * How much of a medication is present, sampled evenly up to the window's end: one compartment,
 * filled and emptied in proportion to what is left, with the doses adding up.
 */
export function levelSeries(
  doses: readonly PkDose[],
  { absorptionHalfLifeH, eliminationHalfLifeH }: PkParams,
  from: string,
  to: string,
  stepMinutes: number,
): LevelPoint[] {
  const start = readInstant(from, 'from');
  const end = readInstant(to, 'to');
  if (stepMinutes === 0) throw invalidArgument('step_minutes', 'must be at least 1');
  if (absorptionHalfLifeH !== 0)
    requirePositive(absorptionHalfLifeH, 'params.absorption_half_life_h');
  requirePositive(eliminationHalfLifeH, 'params.elimination_half_life_h');

  const taken = readDoses(doses);
  const body = createBody(Math.LN2 / absorptionHalfLifeH, Math.LN2 / eliminationHalfLifeH);
  const step = stepMinutes * MINUTE_MS;
  const points: LevelPoint[] = [];
  let clock = taken[0]?.at ?? start;
  let next = 0;
  for (let t = end - Math.floor((end - start) / step) * step; t <= end; t += step) {
    for (let dose = taken[next]; dose && dose.at <= t; dose = taken[++next]) {
      body.wait((dose.at - clock) / HOUR_MS);
      body.take(dose.amount);
      clock = dose.at;
    }
    if (next > 0) {
      body.wait((t - clock) / HOUR_MS);
      clock = t;
    }
    points.push({ t: formatInstant(t), amount: body.present() });
  }
  return points;
}

function readDoses(doses: readonly PkDose[]): { at: number; amount: number }[] {
  return doses
    .map(({ at, amount }) => {
      if (!(amount >= 0 && amount < Number.POSITIVE_INFINITY)) {
        throw invalidArgument('doses', 'amounts must not be below 0');
      }
      return { at: readInstant(at, 'doses'), amount };
    })
    .sort((a, b) => a.at - b.at);
}

/** Rates are per hour; an infinite absorption rate stands for a dose that is present at once. */
function createBody(absorption: number, elimination: number) {
  const slower = Math.min(absorption, elimination);
  const difference = Math.abs(absorption - elimination);
  let waiting = 0;
  let present = 0;

  /** The share of what waits that has been absorbed and is still present after some hours. */
  function absorbedShare(hours: number): number {
    // This form keeps its digits where the two rates nearly agree; its limit is the time itself.
    const overlap = difference === 0 ? hours : -Math.expm1(-difference * hours) / difference;
    return absorption * Math.exp(-slower * hours) * overlap;
  }

  return {
    take(amount: number): void {
      if (absorption === Number.POSITIVE_INFINITY) present += amount;
      else waiting += amount;
    },
    wait(hours: number): void {
      present *= Math.exp(-elimination * hours);
      if (waiting === 0) return;
      present += waiting * absorbedShare(hours);
      waiting *= Math.exp(-absorption * hours);
    },
    present: () => present,
  };
}
