import { expect, it } from 'vitest';
import { startTestServer } from '../../../server/test-server';
import { RestDayError, WorkoutPlanError } from './api';
import { EXERCISE_VOCABULARY } from './exercises/labels';
import type { Exercise } from './exercises/records';
import { exerciseIdsOf, exercisesOf } from './plans/figures';
import type { WorkoutPlan } from './plans/records';
import { DEFAULT_PLAN_OPTIONS, optionsFor, TODAY } from './plans/request';
import { currentItem, initPlayer, playerReducer } from './player/machine';
import { createTestWorkouts } from './test-workouts';

const connect = async () => createTestWorkouts({ url: (await startTestServer()).url });

/** "Done" comes after three seconds a repetition. */
const secondsInPlayer = (plan: WorkoutPlan) => {
  let state = initPlayer(plan);
  while (state.phase !== 'done') {
    const isCounted = state.remaining === null;
    const ticks = isCounted ? 3 * (currentItem(state)?.reps ?? 0) : 1;
    for (let tick = 0; tick < ticks; tick++) state = playerReducer(state, { type: 'tick' });
    if (isCounted) state = playerReducer(state, { type: 'done' });
  }
  return state.elapsed;
};

it('asks for today, keeps every picture of the plan, and asks for another', async () => {
  const { workouts, sent, kept } = await connect();
  const { plan } = await workouts.todayPlan({ language: 'fa' });
  expect(sent[0]?.body).toBe(
    '{"minutes":30,"place":"home","equipment":["body_weight","dumbbell","bench"],"days":[0,2,4],"day_index":2,"light":false,"seed":202603050,"exclude":[],"lang":"fa"}',
  );
  const pictures = exercisesOf(plan).flatMap(({ images }) => Object.values(images).filter(Boolean));
  expect(pictures.length).toBeGreaterThan(plan.items.length);
  expect(kept.map((url) => new URL(url).pathname)).toEqual(pictures);

  const exclude = exerciseIdsOf(plan);
  const options = optionsFor('tired', { regenerations: 12, exclude, warmup: false });
  await workouts.sessionPlan({ kind: 'focus', focus: 'core' }, options, 'tr');
  expect(sent[1]?.body).toContain(
    `"light":true,"seed":202603052,"exclude":${JSON.stringify(exclude)},"lang":"en","focus":"core","intensity":"easier","warmup":false}`,
  );
});

it('plays every kind of session in the time that the server estimates', async () => {
  const { workouts } = await connect();
  const quick = await workouts.quickSessions('en');
  const programs = await workouts.programs('en');
  expect([quick.length, programs.length]).toEqual([6, 4]);
  for (const source of [
    TODAY,
    ...quick.map(({ id }) => ({ kind: 'quick', quickId: id }) as const),
    ...programs.map(({ id }) => ({ kind: 'program', programId: id, day: 1 }) as const),
  ]) {
    const { plan } = await workouts.sessionPlan(source, DEFAULT_PLAN_OPTIONS, 'en');
    expect(secondsInPlayer(plan)).toBe(plan.estimatedSeconds);
  }
});

it('tells a rest day from a failure', async () => {
  const { workouts } = await connect();
  const { id, schedule } = await workouts.program('first-steps-30', 'fa');
  const day = schedule.find(({ rest }) => rest)?.day ?? 0;
  const plan = (programId: string) =>
    workouts.sessionPlan({ kind: 'program', programId, day }, DEFAULT_PLAN_OPTIONS, 'en');
  await expect(plan(id)).rejects.toBeInstanceOf(RestDayError);
  await expect(plan('other')).rejects.toMatchObject({ status: 404 });
});

it('reads the whole library, and has words for all that is in it', async () => {
  const { workouts, exerciseApi, sent } = await connect();
  const all: Exercise[] = [];
  for (const offset of [0, 30, 60, 90])
    all.push(...(await exerciseApi.list('fa', { offset })).items);
  expect(new Set(all.map(({ id }) => id)).size).toBe(120);
  const { equipment, muscles } = await exerciseApi.facets();
  const used = all.flatMap((one) => [...one.primaryMuscles, ...one.secondaryMuscles]);
  const vocabulary: Record<string, Record<string, object>> = EXERCISE_VOCABULARY;
  const languages = (kind: string, key: string) => Object.keys(vocabulary[kind]?.[key] ?? {});
  for (const key of new Set([...used, ...muscles.map(({ id }) => id)]))
    expect(languages('muscles', key)).toEqual(['en', 'fa', 'ar', 'tr']);
  for (const { id } of equipment)
    expect(languages('equipment', id)).toEqual(['en', 'fa', 'ar', 'tr']);

  const found = await exerciseApi.list('ar', { query: ' squat ', equipment: 'none', muscle: null });
  expect(sent.at(-1)?.call).toBe(
    'GET /v1/exercises?lang=en&limit=30&offset=0&q=squat&equipment=none',
  );
  expect(found.items).toContainEqual(await exerciseApi.get('bodyweight-squat', 'en'));
  expect(await workouts.alternatives('bodyweight-squat', 'en')).not.toEqual([]);
});

it('sends no id that would lead to another path, and takes no reply for a plan that is none', async () => {
  const { workouts, exerciseApi, sent } = createTestWorkouts({
    fetch: async () => new Response('<h1>Welcome to our network</h1>'),
  });
  for (const id of ['.', '..', '']) {
    await expect(exerciseApi.get(id, 'en')).rejects.toThrow();
    await expect(workouts.program(id, 'en')).rejects.toThrow();
    await expect(workouts.alternatives(id, 'en')).rejects.toThrow();
  }
  expect(await exerciseApi.get('../me', 'en')).toBeNull();
  expect(sent.map(({ call }) => call)).toEqual(['GET /v1/exercises/..%2Fme?lang=en']);
  await expect(workouts.todayPlan({ language: 'en' })).rejects.toBeInstanceOf(WorkoutPlanError);
});
