import type { SlotState } from '@native/gelto-core-rn';
import {
  bidiIsolate,
  type DatePreferences,
  formatDate,
  formatDateTime,
  formatDayMonth,
  formatTime,
  shapeDigits,
  type Translator,
} from '@/i18n';
import { dayOffset, localDay, weekdayOf } from '@/platform/time';
import { showsOtherTime } from '@/platform/time-zone';
import type { DoseUnit, MedicationForm, Regimen, Weekday } from './records';
import type { Countdown } from './schedule';

type DigitPreferences = Pick<DatePreferences, 'digits'>;

/** Without the tail that sums of fractions leave: 0.30000000000000004 reads 0.3. */
export const formatNumber = (value: number, { digits }: DigitPreferences): string => {
  const text = String(Number(value.toPrecision(12)));
  return shapeDigits(digits === 'persian' ? text.replace('.', '\u066B') : text, digits);
};

export const formatDose = (
  amount: number,
  unit: DoseUnit,
  preferences: DigitPreferences,
  t: Translator,
): string =>
  t('medication.dose', {
    amount: formatNumber(amount, preferences),
    unit: t(`medication.units.${unit}`),
  });

/** Within a sentence: the unit stays beside its number, whatever direction and line the rest takes. */
export const formatDoseInline = (...dose: Parameters<typeof formatDose>): string =>
  bidiIsolate(formatDose(...dose).replaceAll(' ', '\u00A0'));

/** "Ozempic 0.25 mg", and the name alone while the amount of the coming dose is not known. */
export const formatNameAndDose = (
  name: string,
  amount: number | null,
  ...[unit, preferences, t]: [DoseUnit, DigitPreferences, Translator]
): string =>
  amount === null ? name : joinNameAndDose(name, formatDose(amount, unit, preferences, t), t);

/** A number in the name would run into the dose, as in "Metformin 500 1 units", so brackets part them. */
export const joinNameAndDose = (name: string, dose: string, t: Translator): string =>
  t('medication.nameAndDose', { name, dose: /\p{N}/u.test(name) ? `(${dose})` : dose });

/** Null for a day that no calendar has. */
export const formatIsoDate = (
  isoDate: string,
  preferences: DatePreferences,
  t: Translator,
): string | null => {
  const day = localDay(isoDate);
  return day && formatDate(day, preferences, t);
};

/** For what has happened: today or yesterday by name, every other day in full. */
export const formatPast = (
  date: Date,
  now: Date,
  preferences: DatePreferences,
  t: Translator,
): string => {
  const time = formatTime(date, preferences);
  const offset = dayOffset(date, now);
  if (offset === 0) return t('home.when.today', { time });
  if (offset === -1) return t('medication.log.yesterdayAt', { time });
  return formatDateTime(date.toISOString(), preferences, t);
};

/** "Today, 21:05 · Taken", or when a dose was due that was not taken or waits for its entry. */
export const formatPastDose = (
  date: Date,
  state: SlotState,
  now: Date,
  preferences: DatePreferences,
  t: Translator,
  form: MedicationForm = 'oral',
): string =>
  [formatPast(date, now, preferences, t), doseStateLabel(state, form, t)].join(
    t('medication.metaSeparator'),
  );

/** Over the time of a dose: one that waits for its entry is not the next one. */
export const doseTitle = (at: Date, now: Date, t: Translator): string =>
  t(at > now ? 'medication.nextDose.title' : 'medication.history.states.open');

/** For what is due: today, tomorrow and the days around them by name, others by date. */
export const formatWhen = (
  date: Date,
  now: Date,
  preferences: DatePreferences,
  t: Translator,
): string => {
  const time = formatTime(date, preferences);
  const offset = dayOffset(date, now);
  if (offset === 0) return t('home.when.today', { time });
  if (offset === 1) return t('home.when.tomorrow', { time });
  if (offset === -1) return t('medication.log.yesterdayAt', { time });
  if (Math.abs(offset) < 7)
    return t('home.when.other', { weekday: weekdayLabel(weekdayOf(date), t), time });
  return t('home.when.date', { date: formatDayMonth(date, preferences, t), time });
};

/** The dose to think of in a tile. */
export const doseTile = (
  next: string | null,
  now: Date,
  preferences: DatePreferences,
  t: Translator,
): { label: string; value: string } => {
  if (next === null) {
    return { label: t('medication.nextDose.title'), value: t('medication.card.notSet') };
  }
  const at = new Date(next);
  return { label: doseTitle(at, now, t), value: formatWhen(at, now, preferences, t) };
};

export const formatCountdown = (
  { days, hours, minutes, due }: Countdown,
  t: Translator,
): string => {
  if (due) return t('medication.nextDose.due');
  if (days > 0) return t('medication.nextDose.inDays', { days, hours });
  if (hours > 0) return t('medication.nextDose.inHours', { hours, minutes });
  return t('medication.nextDose.inMinutes', { minutes });
};

/** One line that says when the doses are due. Abroad it names the zone: the phone shows another time. */
export const regimenSummary = (
  regimen: Pick<Regimen, 'recurrence' | 'timeOfDay' | 'timeZone'>,
  now: Date,
  preferences: DigitPreferences,
  t: Translator,
): string => {
  const line = doseTimes(regimen, preferences, t);
  const { recurrence, timeZone } = regimen;
  const isElsewhere = recurrence.kind !== 'custom' && showsOtherTime(timeZone, now);
  return isElsewhere ? `${line} (${bidiIsolate(timeZone)})` : line;
};

const doseTimes = (
  { recurrence, timeOfDay }: Pick<Regimen, 'recurrence' | 'timeOfDay'>,
  { digits }: DigitPreferences,
  t: Translator,
): string => {
  const time = bidiIsolate(shapeDigits(timeOfDay, digits));
  switch (recurrence.kind) {
    case 'daily':
      return t('medication.regimen.summary.daily', { time });
    case 'weekly': {
      const days = recurrence.weekdays.map((day) => weekdayLabel(day, t));
      return t('medication.regimen.summary.weekly', {
        days: days.join(t('medication.listSeparator')),
        time,
      });
    }
    case 'every_n_days': {
      const { n: count } = recurrence;
      return t('medication.regimen.summary.every_n_days', { count, time });
    }
    case 'custom': {
      const { length: count } = recurrence.times;
      return t('medication.regimen.summary.custom', { count });
    }
  }
};

export const doseStateLabel = (state: SlotState, form: MedicationForm, t: Translator): string =>
  state === 'skipped'
    ? t('medication.history.states.skipped', { form })
    : t(`medication.history.states.${state}`);

export const weekdayLabel = (weekday: Weekday, t: Translator): string =>
  t(`medication.weekdays.${weekday}`);
