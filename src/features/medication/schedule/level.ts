import type { PkDose } from '@native/gelto-core-rn';
import { DAY_MS } from '@/platform/time';
import type { DoseLogEntry, Medication } from '../records';

export const RANGES = ['d7', 'd30', 'd90', 'all'] as const;

export type LevelRange = (typeof RANGES)[number];

const DAYS = { d7: 7, d30: 30, d90: 90 } as const;
const POINTS = 360;
const MIN_STEP_MINUTES = 15;

/** The doses that the estimated level adds up, oldest first; those in another unit cannot be added. */
export const chartDoses = (
  { doseUnit }: Pick<Medication, 'doseUnit'>,
  logs: readonly DoseLogEntry[],
): PkDose[] =>
  logs
    .flatMap((log) =>
      log.status === 'taken' && log.takenAt !== null && log.doseUnit === doseUnit
        ? [{ at: log.takenAt, amount: log.doseAmount }]
        : [],
    )
    .sort((a, b) => Date.parse(a.at) - Date.parse(b.at));

/** What `levelSeries` is asked for; the curve ends at `to`, which is now. */
export const chartWindow = (
  range: LevelRange,
  doses: readonly PkDose[],
  to: Date,
): { from: Date; to: Date; stepMinutes: number } => {
  const end = to.getTime();
  const first = Date.parse(doses[0]?.at ?? '');
  const start =
    range === 'all' && !Number.isNaN(first)
      ? first
      : end - (range === 'all' ? DAYS.d7 : DAYS[range]) * DAY_MS;
  const minutes = Math.max(1, (end - start) / 60_000);
  const stepMinutes = Math.max(MIN_STEP_MINUTES, Math.ceil(minutes / POINTS));
  return { from: new Date(start), to, stepMinutes };
};
