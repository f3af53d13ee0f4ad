import * as core from '../core';
import { type CoreResult, guarded, requireU32 } from './result';
import { LOG_STATUSES, SLOT_STATE_WORDS } from './words';

export type { LevelPoint, PkDose, PkParams } from '../core';

export type Recurrence =
  | { readonly kind: 'daily' }
  | { readonly kind: 'weekly'; readonly weekdays: readonly string[] }
  | { readonly kind: 'every_n_days'; readonly n: number }
  | {
      readonly kind: 'custom';
      readonly times: readonly { readonly weekday: string; readonly time: string }[];
    };

export type DoseRegimen = {
  readonly recurrence: Recurrence;
  readonly timeOfDay: string;
  readonly timeZone: string;
  readonly startDate: string;
};

export type LogRef = {
  readonly id: string;
  readonly scheduledFor: string | null;
  readonly status: 'taken' | 'skipped' | 'missed';
  readonly takenAt: string | null;
};

export type SlotState = (typeof SLOT_STATE_WORDS)[core.SlotState];

export type Slot = {
  readonly scheduledFor: string;
  readonly state: SlotState;
  readonly logId: string | null;
};

export type MatchedLogs = { readonly slots: Slot[]; readonly unscheduled: string[] };

/** The regimen's dose instants from `from` up to but not at `to`, at most `limit`, earliest first. */
export function occurrences(
  regimen: DoseRegimen,
  from: string,
  to: string,
  limit: number,
): CoreResult<string[]> {
  return guarded(() => {
    requireU32(limit, 'limit');
    return [...core.occurrences(toFfiRegimen(regimen), from, to, limit)];
  });
}

/** The first dose instant later than `after`. */
export function nextDose(regimen: DoseRegimen, after: string): CoreResult<string> {
  return guarded(() => core.nextDose(toFfiRegimen(regimen), after));
}

/** Which log answers which dose instant; every log is on one slot or in `unscheduled`. */
export function matchLogs(
  slots: readonly string[],
  logs: readonly LogRef[],
  now: string,
): CoreResult<MatchedLogs> {
  return guarded(() => {
    const matched = core.matchLogs(slots, logs.map(toFfiLog), now);
    return {
      slots: matched.slots.map(({ scheduledFor, state, logId }) => ({
        scheduledFor,
        state: SLOT_STATE_WORDS[state],
        logId: logId ?? null,
      })),
      unscheduled: [...matched.unscheduled],
    };
  });
}

/** How much of a medication is present over time, its last point at `to`. */
export function levelSeries(
  doses: readonly core.PkDose[],
  params: core.PkParams,
  from: string,
  to: string,
  stepMinutes: number,
): CoreResult<core.LevelPoint[]> {
  return guarded(() => {
    requireU32(stepMinutes, 'step_minutes');
    return [...core.levelSeries(doses, params, from, to, stepMinutes)];
  });
}

function toFfiRegimen({ recurrence, ...rest }: DoseRegimen): core.DoseRegimen {
  return { ...rest, recurrence: toFfiRecurrence(recurrence) };
}

function toFfiRecurrence(recurrence: Recurrence): core.Recurrence {
  switch (recurrence.kind) {
    case 'daily':
      return { variant: 'Daily' };
    case 'weekly':
      return { variant: 'Weekly', weekdays: recurrence.weekdays };
    case 'every_n_days':
      return { variant: 'EveryNDays', n: recurrence.n };
    case 'custom':
      return { variant: 'Custom', times: recurrence.times };
    default:
      throw new TypeError('Unknown kind of recurrence');
  }
}

function toFfiLog({ id, scheduledFor, status, takenAt }: LogRef): core.LogRef {
  return {
    id,
    scheduledFor: scheduledFor ?? undefined,
    // An unknown status becomes none at all, which the encoding refuses.
    status: LOG_STATUSES.get(status)!,
    takenAt: takenAt ?? undefined,
  };
}
