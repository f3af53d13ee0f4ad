import { ApiError, type HttpClient, type HttpRequest } from '@/data/http';
import { contentLanguageOf } from '@/i18n';
import { type Exercise, parseExercise } from './exercises/records';
import { parsePlan, type WorkoutPlan } from './plans/records';
import { type PlanRequest, planBody } from './plans/request';
import {
  type ProgramDetail,
  type ProgramSummary,
  parseProgramDetail,
  parseProgramSummary,
  parseQuickSession,
  type QuickSession,
} from './programs/records';
import type { Equipment, Place } from './training/settings';
import { itemsOf, segmentOf } from './wire';

export const ALTERNATIVES_LIMIT = 12;

export const WORKOUT_API_OPERATIONS = [
  ['POST', '/v1/workouts/plan'],
  ['GET', '/v1/exercises/{exercise_id}/alternatives'],
  ['POST', '/v1/workouts/coach'],
  ['GET', '/v1/workouts/coach/{job_id}'],
  ['GET', '/v1/workouts/programs'],
  ['GET', '/v1/workouts/programs/{program_id}'],
  ['GET', '/v1/workouts/quick'],
] as const;

export class RestDayError extends Error {
  override name = 'RestDayError';
  override message = 'workouts.rest_day';
}

/** The reply holds no plan, program or job that can be used. */
export class WorkoutPlanError extends Error {
  override name = 'WorkoutPlanError';
  override message = 'workouts.plan_invalid';
}

/** The calls that need no account; the coach's are in `coach/api.ts`. Lists drop what is unusable. */
export type WorkoutApi = {
  plan: (request: PlanRequest) => Promise<{ plan: WorkoutPlan; planWire: unknown }>;
  alternatives: (
    id: string,
    place: Place,
    equipment: readonly Equipment[],
    language: string,
  ) => Promise<Exercise[]>;
  programs: (language: string) => Promise<ProgramSummary[]>;
  program: (id: string, language: string) => Promise<ProgramDetail>;
  quickSessions: (language: string) => Promise<QuickSession[]>;
};

export const createWorkoutApi = (http: HttpClient): WorkoutApi => {
  const get = (path: string, query: HttpRequest['query']) =>
    http.request({ method: 'GET', path, query });
  const content = (path: string, language: string) =>
    get(`/v1/workouts/${path}`, { lang: contentLanguageOf(language) });
  return {
    plan: async (request) => {
      const planWire = await http
        .request({ method: 'POST', path: '/v1/workouts/plan', body: planBody(request) })
        .catch((error: unknown) => {
          throw error instanceof ApiError && error.status === 409 ? new RestDayError() : error;
        });
      return { plan: usable(parsePlan(planWire)), planWire };
    },
    alternatives: async (id, place, equipment, language) => {
      const reply = await get(`/v1/exercises/${segmentOf(id)}/alternatives`, {
        place,
        equipment: equipment.join(','),
        lang: contentLanguageOf(language),
        limit: ALTERNATIVES_LIMIT,
      });
      return itemsOf(reply, parseExercise).filter((exercise) => exercise.id !== id);
    },
    programs: async (language) => itemsOf(await content('programs', language), parseProgramSummary),
    program: async (id, language) =>
      usable(parseProgramDetail(await content(`programs/${segmentOf(id)}`, language))),
    quickSessions: async (language) => itemsOf(await content('quick', language), parseQuickSession),
  };
};

const usable = <Reply>(reply: Reply | null): Reply => {
  if (!reply) throw new WorkoutPlanError();
  return reply;
};
