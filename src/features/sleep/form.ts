import {
  addDays,
  clockText,
  type DayKey,
  dayOf,
  daysBetween,
  instantOfForm,
  minutesOfDay,
} from '@/platform/time';
import type { Quality, SleepEntry, SleepEntryInput, SleepSpan } from './records';

export const RULER_STEP = 5;

/** Times are minutes on the clock since the midnight that began `day`: -60 is 23:00 before it. */
export type SleepForm = {
  /** The morning of the night. */
  day: DayKey;
  bed: number | null;
  /** The bedtime that "Set bedtime" gave, until it is moved. */
  proposed?: number | null;
  wake: number;
  quality: Quality | null;
  notes: string;
};

/** `wokeUp`: when the sleep of a new entry ended. */
export const startForm = (entry: SleepEntry | null, wokeUp: Date): SleepForm =>
  entry
    ? { ...timesOf(entry), quality: entry.quality, notes: entry.notes ?? '' }
    : { ...wokeAt(wokeUp), bed: null, quality: null, notes: '' };

/**
 * Where the ruler of the bedtime begins. What ended today in the afternoon or evening is no night, but
 * a nap or one that is still to come: it begins without a length, and is not saved so.
 */
export const firstBedtime = ({ day, wake }: Pick<SleepForm, 'day' | 'wake'>, today: DayKey) =>
  day === today && !isMorning(wake) ? wake : USUAL_BEDTIME;

export const timesOf = ({ startAt, endAt }: SleepSpan) => {
  const [start, end] = [new Date(startAt), new Date(endAt)];
  const day = dayOf(end);
  const bed = daysBetween(day, dayOf(start)) * DAY_MINUTES + minutesOfDay(start.getTime());
  return { day, bed, wake: minutesOfDay(end.getTime()) };
};

export const localOf = (day: DayKey, minutes: number) => ({
  date: addDays(day, Math.floor(minutes / DAY_MINUTES)),
  time: clockText(minutes),
});

/** What Save stores. `entry` is the night that is being edited. */
export const toInput = (form: SleepForm, entry: SleepEntry | null): SleepEntryInput => ({
  startAt: form.bed === null ? null : instantOf(form.day, form.bed, entry?.startAt),
  endAt: instantOf(form.day, form.wake, entry?.endAt),
  quality: form.quality,
  notes: form.notes,
});

/**
 * "Now", pressed in the morning: a bedtime that was set in the evening is that of the evening before. One
 * that is only some hours ahead is a slip.
 */
export const wokeNow = (time: Date, bed: number | null): Partial<SleepForm> => {
  const woke = wokeAt(time);
  return { ...woke, bed: bed !== null && bed - woke.wake > SLIP_MAX ? bed - DAY_MINUTES : bed };
};

/** "Set bedtime". Whoever has told of last night already means the one to come, which stays where it begins. */
export const proposeBedtime = (form: SleepForm, today: DayKey, sleeps: readonly SleepSpan[]) => {
  const bed = firstBedtime(form, today);
  const isTold = sleeps
    .map(timesOf)
    .filter(({ day }) => day === today)
    .some(
      ({ bed: from, wake }) => isMorning(wake) || (wake > NIGHT_ENDS.to && wake - from > NAP_MAX),
    );
  return { bed, proposed: isTold ? null : bed };
};

/**
 * The waking, turned by hand. In the evening it may still be that of last night, so a bedtime that was only
 * proposed goes back with it. It never goes ahead: the sleep may have begun when it was proposed.
 */
export const turnWaking = ({ day, proposed }: SleepForm, wake: number, today: DayKey) => {
  if (typeof proposed !== 'number' || day !== today) return { wake };
  return { wake, bed: wake < proposed ? firstBedtime({ day, wake }, today) : proposed };
};

/** From noon before to the evening of the day, and further for a sleep that lies outside. */
export const bedRange = (bed: number, wake: number) => ({
  min: Math.min(-720, Math.floor(bed / 60) * 60),
  max: Math.max(1080, Math.ceil(Math.max(bed, wake) / 60) * 60),
});

export const wakeRange = (wake: number) => ({ min: 0, max: Math.max(1435, wake) });

const DAY_MINUTES = 1440;
/** 23:00 on the evening before. */
const USUAL_BEDTIME = -60;
const SLIP_MAX = 480;
const NIGHT_ENDS = { from: 120, to: 780 };
/** Who is ill can sleep as long in the afternoon, and has had a night too. */
const NAP_MAX = 300;

const isMorning = (wake: number) => wake >= NIGHT_ENDS.from && wake <= NIGHT_ENDS.to;

const wokeAt = (time: Date): Pick<SleepForm, 'day' | 'wake'> => ({
  day: dayOf(time),
  wake: Math.floor(minutesOfDay(time.getTime()) / RULER_STEP) * RULER_STEP,
});

const instantOf = (day: DayKey, minutes: number, stored: string | undefined): string | null => {
  const { date, time } = localOf(day, minutes);
  return instantOfForm(stored, date, time);
};
