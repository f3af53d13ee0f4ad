// Doses, protein, water and symptoms of the last days, side by side.
import type { Database } from '@/data/database';
import { NOT_SYMPTOMS } from '@/features/hints';
import {
  dayGlasses,
  type NutritionSettings,
  readNutritionSettings,
  readWaterMoments,
} from '@/features/hydration';
import { readTakenDoses } from '@/features/medication';
import { readDailyProtein } from '@/features/nutrition';
import { readSymptomScoresOn } from '@/features/symptoms';
import { addDays, type DayKey, dayOf, daysFrom, startOfDay } from '@/platform/time';

export const OVERLAY_DAYS = 14;

export type OverlayDay = {
  localDate: DayKey;
  dose: boolean;
  /** Null, like the glasses, when nothing was logged that day. */
  proteinG: number | null;
  waterGlasses: number | null;
  symptom: boolean;
};

export type OverlaySources = {
  doseDates: readonly DayKey[];
  symptomDates: readonly DayKey[];
  protein: readonly { localDate: DayKey; proteinG: number }[];
  water: readonly { localDate: DayKey; amountMl: number }[];
  settings: Pick<NutritionSettings, 'waterGoalMl' | 'waterUnit'>;
};

export type OverlaySummary = Record<`${'dose' | 'protein' | 'water' | 'symptom'}Days`, number> &
  Record<'avgProteinG' | 'avgWaterGlasses', number | null>;

/** Oldest first, ending today. */
export const readOverlayDays = (db: Database, now: Date): OverlayDay[] => {
  const today = dayOf(now);
  const dates = lastLocalDates(today, OVERLAY_DAYS);
  const from = startOfDay(now, 1 - OVERLAY_DAYS);
  const doses = readTakenDoses(db, from.toISOString(), new Date(+now + 1).toISOString());
  const hasSymptom = (date: DayKey) =>
    readSymptomScoresOn(db, date).some(
      ({ key, score }) => score > 0 && !NOT_SYMPTOMS.includes(key),
    );
  return overlayDays(dates, {
    doseDates: doses.map(({ at }) => dayOf(new Date(at))),
    symptomDates: dates.filter(hasSymptom),
    protein: readDailyProtein(db, dates),
    water: readWaterMoments(db, dates[0], today),
    settings: readNutritionSettings(db),
  });
};

export const lastLocalDates = (last: DayKey, count: number): DayKey[] =>
  daysFrom(addDays(last, 1 - count), count);

export const overlayDays = (dates: readonly DayKey[], sources: OverlaySources): OverlayDay[] =>
  dates.map((localDate) => {
    const isOfDay = (entry: { localDate: DayKey }) => entry.localDate === localDate;
    const drinks = sources.water.filter(isOfDay);
    const waterMl = drinks.reduce((sum, { amountMl }) => sum + amountMl, 0);
    const glasses = dayGlasses(waterMl, sources.settings);
    return {
      localDate,
      dose: sources.doseDates.includes(localDate),
      proteinG: sources.protein.findLast(isOfDay)?.proteinG ?? null,
      waterGlasses: drinks.length > 0 ? glasses.full + glasses.partial : null,
      symptom: sources.symptomDates.includes(localDate),
    };
  });

/** The means are those of the days that have a value. */
export const summarizeOverlay = (days: readonly OverlayDay[]): OverlaySummary => {
  const protein = days.flatMap(({ proteinG }) => proteinG ?? []);
  const water = days.flatMap(({ waterGlasses }) => waterGlasses ?? []);
  return {
    doseDays: days.filter(({ dose }) => dose).length,
    proteinDays: protein.length,
    waterDays: water.length,
    symptomDays: days.filter(({ symptom }) => symptom).length,
    avgProteinG: averageOf(protein),
    avgWaterGlasses: averageOf(water),
  };
};

export const averageOf = (values: readonly number[]): number | null => {
  const finite = values.filter(Number.isFinite);
  return finite.length > 0 ? finite.reduce((sum, value) => sum + value) / finite.length : null;
};
