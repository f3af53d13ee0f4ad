import type { Slot } from '@native/gelto-core-rn';
import { localDateParts } from '@/platform/time';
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
