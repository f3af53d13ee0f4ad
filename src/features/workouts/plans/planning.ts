import { readIsSinceHandover } from '@/data/account';
import type { Database } from '@/data/database';
import { afterCommit } from '@/data/signal';
import { dayOf } from '@/platform/time';
import type { SessionSource } from '@/ui/navigation';
import type { WorkoutApi } from '../api';
import type { CoachOptions, CoachPlan } from '../coach/step';
import { readSettings } from '../store';
import { keepDayPlan, readDayPlan } from './day-plans';
import { parsePlan } from './records';
import {
  type PlanOptions,
  planBody,
  planRequestOf,
  type SessionPlanResult,
  takesAdded,
} from './request';

export type SessionPlan = (
  source: SessionSource,
  options: PlanOptions,
  language: string,
) => Promise<SessionPlanResult>;

/** The coach's plan where he may be asked and has one, else the plan by the server's rules. */
export const createPlanning = (api: WorkoutApi, coach: CoachOptions): SessionPlan => {
  const { db, clock, consent } = coach;
  let step: CoachPlan | undefined;
  // The coach's code comes only to somebody who has turned him on.
  const coachPlan: CoachPlan = async (question) => {
    const { createCoachStep } = await import('../coach/step');
    step ??= createCoachStep(coach);
    return step(question);
  };

  return async (source, options, language) => {
    const settings = readSettings(db);
    if (!settings) throw new Error('workouts.not_set_up');
    const moment = { settings, now: clock(), language };
    if (source.kind === 'today' && isForCoach(options) && consent.isAllowed()) {
      const result = await coachPlan({ ...moment, feeling: options.feeling }).catch(() => null);
      if (result) return result;
    }
    const request = planRequestOf(source, options, moment);
    // The same request gets the same plan all day, so that a reload needs no signal.
    const key = JSON.stringify(planBody(request));
    const day = dayOf(moment.now);
    const kept = parsePlan(readDayPlan(db, day, key));
    if (kept) return { plan: kept, note: null };
    const { plan, planWire } = await api.plan(request);
    if (takesAdded(source) && isStillTheirs(db, moment.now)) {
      afterCommit(() => keepDayPlan(db, day, { key, plan: planWire, note: null }));
    }
    return { plan, note: null };
  };
};

/** The coach is told the feeling alone, so he could not honour any other wish. */
const isForCoach = ({ feeling, intensity, warmup, cooldown, regenerations }: PlanOptions) =>
  regenerations === 0 &&
  warmup &&
  cooldown &&
  intensity === (feeling === 'good' ? 'normal' : 'easier');

/** Another account can have taken the phone over, or erased it, before the plan came. */
const isStillTheirs = (db: Database, asked: Date) =>
  readSettings(db) !== null && readIsSinceHandover(db)(asked.toISOString());
