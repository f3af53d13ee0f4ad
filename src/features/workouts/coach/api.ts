import type { IdGenerator } from '@/data/ids';
import { isObject } from '@/data/json';
import type { SessionManager } from '@/data/session';
import type { DayKey } from '@/platform/time';
import { WorkoutPlanError } from '../api';
import { parsePlan, type WorkoutPlan } from '../plans/records';
import { type Feeling, type SetupFacts, setupFields } from '../plans/request';
import type { DayType } from '../plans/words';
import { segmentOf, trimmed, wholeOrNull, wordOrNull } from '../wire';

const NOTE_MAX = 280;
const SYMPTOM_SCORE = /^[a-z_]{1,32}:(10|\d)$/;

type Figure = number | null | undefined;

export type CoachContext = {
  recent: { date: DayKey; minutes: number; dayType: DayType }[];
  bmi?: Figure;
  bodyFatPct?: Figure;
  leanMassKg?: Figure;
  leanDelta14dKg?: Figure;
  daysSinceDose?: Figure;
  sleepHrs?: Figure;
  /** Each a symptom's key, a colon and its score. */
  topSymptoms?: readonly string[];
};

export type CoachRequest = SetupFacts & {
  feeling: Feeling;
  language: string;
  context: CoachContext;
};

export type CoachJob = {
  id: string;
  status: 'queued' | 'done' | 'failed';
  plan: WorkoutPlan | null;
  note: string | null;
  planWire: unknown;
};

export const createCoachApi = (
  session: Pick<SessionManager, 'authorized'>,
  newId: IdGenerator,
) => ({
  startCoach: async (request: CoachRequest) =>
    parseJob(
      await session.authorized({
        method: 'POST',
        path: '/v1/workouts/coach',
        body: coachBody(request),
        idempotencyKey: newId(),
      }),
    ),
  coachJob: async (id: string) =>
    parseJob(
      await session.authorized({ method: 'GET', path: `/v1/workouts/coach/${segmentOf(id)}` }),
    ),
});

/** A value outside its range is left out, never clamped. The note is written in any language. */
export const coachBody = ({ feeling, language, context, ...setup }: CoachRequest) => {
  const symptoms = context.topSymptoms?.filter((entry) => SYMPTOM_SCORE.test(entry)).slice(0, 3);
  const facts = {
    bmi: inRange(context.bmi, 10, 80),
    body_fat_pct: inRange(context.bodyFatPct, 2, 75),
    lean_mass_kg: inRange(context.leanMassKg, 10, 250),
    lean_delta_14d_kg: inRange(context.leanDelta14dKg, -30, 30),
    days_since_dose: wholeOrNull(context.daysSinceDose, 0, 60),
    sleep_hrs: inRange(context.sleepHrs, 0, 24),
    top_symptoms: symptoms?.length ? symptoms : null,
    recent: context.recent
      .filter(({ minutes }) => minutes >= 1)
      .slice(0, 14)
      .map(({ date, minutes, dayType }) => ({
        date,
        minutes: Math.min(minutes, 300),
        day_type: dayType,
      })),
  };
  return {
    ...setupFields(setup),
    feeling,
    lang: language,
    context: Object.fromEntries(Object.entries(facts).filter(([, value]) => value !== null)),
  };
};

export const parseJob = (reply: unknown): CoachJob => {
  const { id, status, note, plan = null } = isObject(reply) ? reply : {};
  if (typeof id !== 'string' || id === '') throw new WorkoutPlanError();
  return {
    id,
    status: wordOrNull(['done', 'failed'], status) ?? 'queued',
    plan: parsePlan(plan),
    note: parseCoachNote(note),
    planWire: plan,
  };
};

export const parseCoachNote = (value: unknown): string | null =>
  [...trimmed(value)].slice(0, NOTE_MAX).join('') || null;

export const oneDecimal = (value: number): number => Math.round(value * 10) / 10;

const inRange = (value: Figure, min: number, max: number) =>
  typeof value === 'number' && value >= min && value <= max ? oneDecimal(value) : null;
