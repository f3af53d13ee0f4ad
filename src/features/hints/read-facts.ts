/*
 * Collects yesterday's figures from the features' own readers and hands them to the builder that
 * rounds and bounds them. All dates derive from the one `now` passed in, so a read that crosses
 * midnight stays on the same day. Most readers are called in turn, and the recordings are awaited
 * last. Missing data is passed on as null to keep it apart from a true zero.
 */
import { readIsSinceHandover } from '@/data/account';
import type { Database } from '@/data/database';
import { dayGlasses, readNutritionSettings, readWaterMoments } from '@/features/hydration';
import { readLastTakenDose } from '@/features/medication';
import { dayPlan, type NudgeService, WATER_QUIET_MIN } from '@/features/nudges';
import { readDayIntake } from '@/features/nutrition';
import { readLastNightMinutes, readListenedNights } from '@/features/sleep';
import { readSymptomScoresOn } from '@/features/symptoms';
import { listOwnSessions, readWorkoutSettings } from '@/features/workouts';
import { addDays, type DayKey, dayOf, instantOn, MINUTE_MS } from '@/platform/time';
import { buildFacts, type FactsInput, type HintFacts } from './facts';

export type FactsSources = {
  db: Database;
  nudges: Pick<NudgeService, 'facts'>;
  nightSounds: Parameters<typeof readListenedNights>[0];
};

export const readFacts = async (sources: FactsSources, now: Date): Promise<HintFacts> =>
  buildFacts(await readFactsInput(sources, now));

/**
 * Nothing is caught here, so an error from any reader rejects the whole read; callers in this
 * feature turn that into missing facts.
 */
export const readFactsInput = async (sources: FactsSources, now: Date): Promise<FactsInput> => {
  const { db, nudges } = sources;
  const today = dayOf(now);
  const yesterday = addDays(today, -1);
  const dose = readLastTakenDose(db, now.toISOString());
  const intake = readDayIntake(db, yesterday);
  const { settings, activity, region } = nudges.facts(now);
  const sessions = listOwnSessions(db);
  const drinks = readWaterMoments(db, yesterday, yesterday);
  // No drinks recorded give null, not 0, because an empty log does not show that nothing was
  // drunk.
  const waterMl = sumOf(drinks.map(({ amountMl }) => amountMl));
  // An entry time that cannot be parsed gives NaN, which `|| null` turns into unknown. The workout
  // is told as false only when there are sessions or workout settings; otherwise it is null.
  return {
    today,
    lastDose: dose && {
      localDate: dayOf(new Date(dose.at)),
      form: dose.form,
      recurrence: dose.recurrence,
    },
    waterGlasses: waterMl === null ? null : dayGlasses(waterMl, readNutritionSettings(db)).full,
    food: intake && {
      meals: intake.meals.length,
      proteinG: intake.proteinG,
      fiberG: intake.fiberG,
      lastLoggedAt: Date.parse(intake.lastLoggedAt) || null,
    },
    symptoms: readSymptomScoresOn(db, yesterday),
    sleepMinutes: readLastNightMinutes(db, now),
    // A bedtime that is only assumed makes no dinner late.
    lateDinnerFrom:
      settings.bed || activity.usualBed
        ? dayPlan(settings, activity, region, yesterday).bed - WATER_QUIET_MIN * MINUTE_MS
        : null,
    workout:
      sessions.length > 0 || readWorkoutSettings(db)
        ? sessions.some(({ localDate }) => localDate === yesterday)
        : null,
    nightSounds: await countNightSounds(sources, now),
  };
};

/** Of the recordings that began between yesterday's noon and today's. */
const countNightSounds = async ({ db, nightSounds }: FactsSources, now: Date) => {
  const noonOf = (day: DayKey) => instantOn(day, 12 * 60);
  // Noon to noon holds a whole night in one window: at 08:00 on the 30th it runs from noon on the
  // 29th to noon on the 30th. The end is exclusive, so no recording falls into two windows.
  const [from, to] = [noonOf(addDays(dayOf(now), -1)), noonOf(dayOf(now))];
  const nights = (await readListenedNights(nightSounds)) ?? [];
  // Leaves out the recordings that this check does not count as the present owner's.
  const isOwn = readIsSinceHandover(db);
  // One quiet night sums to 0, which is told as no snoring; no night at all gives null.
  return sumOf(
    nights
      .filter(({ startedAt }) => isOwn(startedAt))
      .filter(({ startedAt }) => startedAt >= from && startedAt < to && startedAt <= now.getTime())
      .map(({ sounds }) => sounds),
  );
};

/**
 * The length check also protects `reduce`, which has no initial value and would throw on an empty
 * list.
 */
const sumOf = (values: readonly number[]): number | null =>
  values.length > 0 ? values.reduce((sum, value) => sum + value) : null;
