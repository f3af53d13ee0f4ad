import type { ConsentKeeper } from '@/data/ai';
import type { Database } from '@/data/database';
import { ApiError } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import type { SessionManager } from '@/data/session';
import { afterCommit } from '@/data/signal';
import { type Clock, dayOf, realTimers } from '@/platform/time';
import { parsePlan } from '../plans/records';
import { type Feeling, type SessionPlanResult, setupFactsOf } from '../plans/request';
import type { WorkoutSettings } from '../training/settings';
import { type CoachJob, createCoachApi, parseCoachNote } from './api';
import { type ReadRecovery, readCoachContext } from './context';
import { type CoachSharing, keepCoachEntry, readCoachDay, readCoachSharing } from './store';

export const COACH_POLL_MS = 1500;
export const COACH_TIMEOUT_MS = 45_000;

export type CoachOptions = {
  db: Database;
  clock: Clock;
  newId: IdGenerator;
  session: Pick<SessionManager, 'authorized'>;
  consent: ConsentKeeper;
  wait?: (ms: number) => Promise<void>;
  readRecovery?: ReadRecovery;
};

type Question = { settings: WorkoutSettings; feeling: Feeling; now: Date; language: string };

/** Null when the coach has no plan, for whatever reason: the rules plan then. */
export type CoachPlan = (question: Question) => Promise<SessionPlanResult | null>;

/** Two requests of one day with the same key are the same request. */
export const coachRequestKey = (
  feeling: Feeling,
  language: string,
  { minutes, place, equipment, days }: WorkoutSettings,
  { bmi, bodyScan, recovery }: CoachSharing,
): string =>
  JSON.stringify([
    feeling,
    language,
    minutes,
    place,
    equipment.toSorted(),
    days.toSorted(),
    bmi,
    bodyScan,
    recovery,
  ]);

export const createCoachStep = (options: CoachOptions): CoachPlan => {
  const { db, clock, consent, readRecovery, wait = pause } = options;
  const api = createCoachApi(options.session, options.newId);
  const inFlight = new Map<string, { answer: ReturnType<CoachPlan>; stands: () => boolean }>();

  /** Nothing more is sent once the consent under which it began no longer stands. */
  const ask = async (question: Question, sharing: CoachSharing, stands: () => boolean) => {
    const { settings, feeling, now, language } = question;
    const context = await readCoachContext(db, sharing, now, readRecovery);
    if (!stands()) return null;
    let job = await api.startCoach({ ...setupFactsOf(settings, now), feeling, language, context });
    const deadline = clock().getTime() + COACH_TIMEOUT_MS;
    while (job.status === 'queued' && clock().getTime() < deadline) {
      await wait(COACH_POLL_MS);
      if (!stands()) return null;
      job = await api.coachJob(job.id);
    }
    return job;
  };

  return async (question) => {
    if (!consent.isAllowed()) return null;
    const sharing = readCoachSharing(db);
    const day = dayOf(question.now);
    const key = coachRequestKey(question.feeling, question.language, question.settings, sharing);
    const kept = readCoachDay(db, day).entries.find((entry) => entry.key === key);
    const plan = parsePlan(kept?.plan);
    if (plan) return { plan, note: parseCoachNote(kept?.note) };

    const name = `${day}|${key}`;
    const pending = inFlight.get(name);
    if (pending?.stands()) return pending.answer;

    const stands = consent.guard();
    const take = (job: CoachJob | null) => {
      if (job?.status !== 'done' || !job.plan || !stands()) return null;
      const { plan, note, planWire } = job;
      // A plan that cannot be kept is still a plan.
      if (plan.source === 'ai') {
        afterCommit(() => keepCoachEntry(db, day, { key, plan: planWire, note }));
      }
      return { plan, note };
    };
    const giveUp = (error: unknown) => {
      if (error instanceof ApiError && error.status === 403 && stands()) consent.refused();
      return null;
    };
    const answer = ask(question, sharing, stands)
      .then(take, giveUp)
      .finally(() => inFlight.get(name)?.stands === stands && inFlight.delete(name));
    inFlight.set(name, { answer, stands });
    return answer;
  };
};

const pause = (ms: number) => new Promise<void>((resolve) => realTimers.set(resolve, ms));
