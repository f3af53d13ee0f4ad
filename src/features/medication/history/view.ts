import type { Slot } from '@native/gelto-core-rn';
import { type CalendarKind, calendarDate } from '@/i18n';
import { localDateParts, startOfDay } from '@/platform/time';
import { WEEKDAYS, type Weekday } from '../records';
import type { HistoryEntry } from '../schedule';

/** Entries of one local day; those without any time have no day. */
export type HistoryDay = { readonly date: string | null; readonly entries: HistoryEntry[] };

/** Takes the entries newest first, as `listHistory` gives them. */
export const groupByDay = (entries: readonly HistoryEntry[]): HistoryDay[] => {
  const days: HistoryDay[] = [];
  for (const entry of entries) {
    const date = entry.at === null ? null : localDateParts(new Date(entry.at)).date;
    const latest = days.at(-1);
    if (latest?.date === date) latest.entries.push(entry);
    else days.push({ date, entries: [entry] });
  }
  return days;
};

/** The local midnights of the month that holds a date, in that calendar. */
export const monthDays = (date: Date, calendar: CalendarKind): Date[] => {
  const { year, month, day } = calendarDate(date, calendar);
  const days: Date[] = [];
  for (let offset = 1 - day; ; offset += 1) {
    const each = startOfDay(date, offset);
    const own = calendarDate(each, calendar);
    if (own.month !== month || own.year !== year) return days;
    days.push(each);
  }
};

/** The days of a week in the order in which the calendar shows them. */
export const weekOf = (calendar: CalendarKind): readonly Weekday[] =>
  calendar === 'jalali' ? [...WEEKDAYS.slice(5), ...WEEKDAYS.slice(0, 5)] : WEEKDAYS;

/** By local day, as `localDateParts` writes it. */
export const slotsByDay = (slots: readonly Slot[]): Map<string, Slot[]> => {
  const days = new Map<string, Slot[]>();
  for (const slot of slots) {
    const { date } = localDateParts(new Date(slot.scheduledFor));
    const day = days.get(date);
    if (day) day.push(slot);
    else days.set(date, [slot]);
  }
  return days;
};
