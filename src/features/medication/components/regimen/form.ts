/*
 * Carries a schedule into the flat state of a form and back out as a draft. startForm fills the
 * fields from the saved schedule or from defaults, and toRegimenDraft reads them again, with
 * toRecurrence picking out what belongs to the chosen kind. The functions change nothing they are
 * given, so the caller has to store what addTime returns.
 */
import {
  CUSTOM_TIMES_MAX,
  type CustomTime,
  DEFAULT_REMINDER_TIME,
  INTERVAL_DAYS,
  type Recurrence,
  type RecurrenceKind,
  type Regimen,
  type RegimenDraft,
  WEEKDAYS,
  type Weekday,
} from '../../records';

/** Holds what was entered for every kind, so that trying another one loses nothing. */
export type RegimenForm = Omit<RegimenDraft, 'recurrence'> & {
  kind: RecurrenceKind;
  weekdays: readonly Weekday[];
  interval: number;
  times: readonly CustomTime[];
  /** The custom time that is being put together. */
  newWeekday: Weekday;
  newTime: string;
};

export const startForm = (
  saved: Regimen | null,
  unsaved: { kind: RecurrenceKind; timeZone: string; startDate: string },
): RegimenForm => {
  const recurrence = saved?.recurrence;
  // A saved recurrence has only the fields of its own kind, so the other kinds start from
  // defaults.
  return {
    kind: recurrence?.kind ?? unsaved.kind,
    weekdays: recurrence?.kind === 'weekly' ? recurrence.weekdays : [],
    interval: recurrence?.kind === 'every_n_days' ? recurrence.n : INTERVAL_DAYS.min,
    times: recurrence?.kind === 'custom' ? recurrence.times : [],
    newWeekday: 'mon',
    newTime: DEFAULT_REMINDER_TIME,
    timeOfDay: saved?.timeOfDay ?? DEFAULT_REMINDER_TIME,
    timeZone: saved?.timeZone ?? unsaved.timeZone,
    startDate: saved?.startDate ?? unsaved.startDate,
    remindersEnabled: saved?.remindersEnabled ?? true,
    reminderShowsName: saved?.reminderShowsName ?? false,
  };
};

export const toRegimenDraft = (form: RegimenForm): RegimenDraft => ({
  recurrence: toRecurrence(form),
  timeOfDay: form.timeOfDay,
  timeZone: form.timeZone.trim(),
  startDate: form.startDate,
  remindersEnabled: form.remindersEnabled,
  reminderShowsName: form.reminderShowsName,
});

export const toRecurrence = ({ kind, weekdays, interval, times }: RegimenForm): Recurrence => {
  switch (kind) {
    case 'daily':
      return { kind };
    case 'weekly':
      // Filtering the full week puts the days in its order and drops duplicates. With no day
      // chosen the list stays empty, which validateRegimen reports.
      return { kind, weekdays: WEEKDAYS.filter((weekday) => weekdays.includes(weekday)) };
    case 'every_n_days':
      return { kind, n: interval };
    case 'custom':
      return { kind, times };
  }
};

/** With the new time in its place; null when there are too many, or this one is there already. */
export const addTime = ({
  times,
  newWeekday: weekday,
  newTime: time,
}: RegimenForm): CustomTime[] | null => {
  if (times.length >= CUSTOM_TIMES_MAX || times.some((each) => isSameTime(each, { weekday, time })))
    return null;
  // The copy keeps sort from reordering the form's own list. Days are compared first: Monday
  // against Wednesday gives 0 - 2, so Monday leads. Times on the same day are compared as text,
  // which is right only while hours have two digits. Equal entries need no case, since they were
  // refused above.
  return [...times, { weekday, time }].sort(
    (a, b) =>
      WEEKDAYS.indexOf(a.weekday) - WEEKDAYS.indexOf(b.weekday) || (a.time < b.time ? -1 : 1),
  );
};

export const isSameTime = (a: CustomTime, b: CustomTime): boolean =>
  a.weekday === b.weekday && a.time === b.time;
