import { bmi } from '@native/gelto-core-rn';
import { readIsSinceHandover } from '@/data/account';
import type { Database } from '@/data/database';
import {
  type MassReading,
  readBodySettings,
  readLatestComposition,
  readLatestWeight,
  readMassReadings,
} from '@/features/body';
import { DAY_MS } from '@/platform/time';
import { listOwnSessions } from '../store';
import { sessionMinutes } from '../training/figures';
import { type CoachContext, oneDecimal } from './api';
import type { CoachSharing } from './store';

export const LEAN_DELTA_DAYS = 14;
export const LEAN_DELTA_SLACK_DAYS = 4;

const RECENT_SESSIONS = 6;

/** Those of the hints' facts that the coach may be told. */
export type ReadRecovery = (now: Date) => Promise<{
  days_since_dose: number | null;
  y_sleep_hrs: number | null;
  y_top_symptoms: readonly string[];
}>;

/** Each switch adds what the coach's card says that it does, and nothing else is ever read. */
export const readCoachContext = async (
  db: Database,
  sharing: CoachSharing,
  now: Date,
  readRecovery?: ReadRecovery,
): Promise<CoachContext> => ({
  recent: listOwnSessions(db)
    .slice(0, RECENT_SESSIONS)
    .map((one) => ({ date: one.localDate, minutes: sessionMinutes(one), dayType: one.dayType })),
  ...(sharing.bmi && { bmi: readBmi(db) }),
  ...(sharing.bodyScan && readEstimates(db, now)),
  ...(sharing.recovery && readRecovery && (await recoveryOf(readRecovery, now).catch(() => null))),
});

/** In kilograms: of the muscle mass, or else of the lean mass. */
export const leanDelta14d = (readings: readonly MassReading[], now: Date): number | null =>
  deltaOf(readings, 'muscle_kg', now.getTime()) ?? deltaOf(readings, 'lean_kg', now.getTime());

const readBmi = (db: Database) => {
  const weight = readLatestWeight(db);
  const { heightCm } = readBodySettings(db);
  const result = weight && heightCm !== null ? bmi(weight.weightKg, heightCm) : null;
  return result?.ok ? result.value : null;
};

const readEstimates = (db: Database, now: Date) => {
  const isSinceHandover = readIsSinceHandover(db);
  const isOwn = ({ measuredAt }: { measuredAt: string }) => isSinceHandover(measuredAt);
  const latest = readLatestComposition(db);
  const composition = latest && isOwn(latest) ? latest : null;
  return {
    bodyFatPct: composition?.bodyFatPct,
    leanMassKg: composition?.leanMassKg,
    leanDelta14dKg: leanDelta14d(readMassReadings(db).filter(isOwn), now),
  };
};

const recoveryOf = async (read: ReadRecovery, now: Date) => {
  const facts = await read(now);
  return {
    daysSinceDose: facts.days_since_dose,
    sleepHrs: facts.y_sleep_hrs,
    topSymptoms: facts.y_top_symptoms,
  };
};

const deltaOf = (all: readonly MassReading[], metric: MassReading['metric'], nowMs: number) => {
  const readings = all
    .filter((reading) => reading.metric === metric && Number.isFinite(reading.value))
    .map(({ value, measuredAt }) => ({ value, at: Date.parse(measuredAt) }))
    .filter(({ at }) => at <= nowMs)
    .sort((a, b) => a.at - b.at);
  const newest = readings.at(-1);
  const spanMs = LEAN_DELTA_DAYS * DAY_MS;
  if (!newest || nowMs - newest.at > spanMs) return null;
  const offMs = ({ at }: { at: number }) => Math.abs(newest.at - spanMs - at);
  // The sort is stable: of two that are as near, the older one stays in front.
  const [baseline] = readings
    .filter((reading) => offMs(reading) <= LEAN_DELTA_SLACK_DAYS * DAY_MS)
    .sort((a, b) => offMs(a) - offMs(b));
  return baseline ? oneDecimal(newest.value - baseline.value) : null;
};
