import type { DayKey } from '@/platform/time';
import { DRINKS, type Drink, type WaterEntry } from './records';

export type WaterDayTotal = { localDate: DayKey; totalMl: number; count: number };

/** `share` is the drink's part of the whole, 0 to 1. */
export type DrinkTotal = { drink: Drink; totalMl: number; share: number };

type Entries = readonly WaterEntry[];

export const sumMl = (entries: Entries): number =>
  entries.reduce((sum, { amountMl }) => sum + amountMl, 0);

export const totalForDay = (entries: Entries, day: DayKey): number =>
  sumMl(entries.filter(({ localDate }) => localDate === day));

/** The entries of each day that has some, in the order given; the latest day first. */
export const entriesByDay = (entries: Entries): [DayKey, WaterEntry[]][] => {
  const days = new Map<DayKey, WaterEntry[]>();
  for (const entry of entries) {
    const ofDay = days.get(entry.localDate);
    if (ofDay) ofDay.push(entry);
    else days.set(entry.localDate, [entry]);
  }
  return [...days].sort(([a], [b]) => (a < b ? 1 : -1));
};

/** Latest day first. */
export const dailyTotals = (entries: Entries): WaterDayTotal[] =>
  entriesByDay(entries).map(([localDate, ofDay]) => ({
    localDate,
    totalMl: sumMl(ofDay),
    count: ofDay.length,
  }));

/** Largest first. */
export const drinkTotals = (entries: Entries): DrinkTotal[] => {
  const wholeMl = sumMl(entries);
  return DRINKS.flatMap((drink) => {
    const totalMl = sumMl(entries.filter((entry) => entry.drink === drink));
    return totalMl > 0 ? [{ drink, totalMl, share: totalMl / wholeMl }] : [];
  }).sort((a, b) => b.totalMl - a.totalMl);
};

/** A day without an entry is a day that was not logged, not one without a drink. */
export const averageOfLoggedDays = (totals: readonly number[]): number => {
  const logged = totals.filter((total) => total > 0);
  return Math.round(logged.reduce((sum, total) => sum + total, 0) / Math.max(1, logged.length));
};
