/*
 * Runs the coach's route against a test model whose answers the tests set through `model.answer`.
 * A post only starts a job, so `finish` asks for that job until it is no longer queued. `ASKED`
 * and `ANSWER` fit together and give a valid plan, and most tests change a small part of one or
 * the other to see what becomes of it.
 */
import fs from 'node:fs';
import path from 'node:path';
import { expect, test, vi } from 'vitest';
import type { ModelService } from '../ai/settings';
import { startWithModel } from '../ai/test-ai';

const COACH = '/v1/workouts/coach';
const ASKED = {
  minutes: 30,
  place: 'home',
  equipment: ['body_weight', 'dumbbell'],
  days: [0, 2, 4],
  day_index: 2,
  feeling: 'good',
  lang: 'en',
  context: {
    bmi: 31.4,
    top_symptoms: ['nausea:6'],
    recent: [{ date: '2026-02-27', minutes: 28, day_type: 'push' }],
  },
};
/**
 * "crunches" stands first because one case cuts it off with `slice(1)` to get a day without the
 * core.
 */
const MOVES = [
  'crunches',
  'goblet-squat',
  'wall-push-up',
  'dumbbell-curl',
  'doorframe-row',
  'glute-bridge',
  'dumbbell-floor-press',
];
const NOTE = 'A steady session for the whole body.';
const ANSWER = { light: false, moves: MOVES, note: NOTE };

const start = async (service: Partial<ModelService> = {}) => {
  const started = await startWithModel(['ai_workout_coach'], service);
  const { server, token } = started;
  // The merge is shallow: a changed `context` replaces the whole one, so a test that wants to keep
  // the rest must spread it in.
  const post = (change = {}, key?: string) =>
    server.call('POST', COACH, { ...ASKED, ...change }, { token, key });
  const finish = async (change = {}) => {
    const { id } = (await post(change)).body;
    return vi.waitFor(async () => {
      const { body } = await server.call('GET', `${COACH}/${id}`, undefined, { token });
      expect(body.status).not.toBe('queued');
      return body;
    }, 20_000);
  };
  return { ...started, post, finish };
};

test("the model's moves become a whole plan, of which nothing reaches disk or log", async () => {
  const { server, model, log, finish } = await start();
  model.answer = () => ANSWER;
  // The extra name in the context must be dropped on the way; what the model was asked is compared
  // with the plain context below.
  const { status, plan, note } = await finish({ context: { ...ASKED.context, name: 'Sara' } });
  expect({ status, note, plan }).toMatchObject({
    status: 'done',
    note: NOTE,
    plan: { source: 'ai', light: false },
  });
  const main = plan.items.filter(({ role }: { role: string }) => role === 'main');
  // Sorted on both sides, since only the choice of moves is the model's and their order is not.
  expect(main.map((item: { exercise: { id: string } }) => item.exercise.id).sort()).toEqual(
    MOVES.toSorted(),
  );
  expect(model.asked[0]?.input.context).toEqual(ASKED.context);

  // Latin-1 turns every byte into one character, so plain text can be found even inside binary
  // files.
  const files = fs
    .readdirSync(server.dataDir)
    .map((name) => fs.readFileSync(path.join(server.dataDir, name), 'latin1'));
  expect([...files, ...log].join()).not.toMatch(/nausea:6|steady session/);
});

// A row holds its name, a change to the request, a change to the model's answer and the part of
// the reply that must match. A bad note costs only the note, while a bad move costs the whole
// plan.
test.each<[string, object, object, object]>([
  ['a tired day is light', { feeling: 'tired' }, {}, { plan: { light: true, minutes: 20 } }],
  ['the model may make it light', {}, { light: true }, { plan: { light: true } }],
  [
    'a note on doses is left out',
    {},
    { note: 'Take your dose early.' },
    { status: 'done', note: null },
  ],
  ['so is one in another language', { lang: 'fa' }, {}, { status: 'done', note: null }],
  ['an unknown move fails', {}, { moves: [...MOVES, 'burpee'] }, { status: 'failed', plan: null }],
  ['missing equipment fails', {}, { moves: [...MOVES, 'leg-press'] }, { status: 'failed' }],
  ['a day without the core fails', {}, { moves: MOVES.slice(1) }, { status: 'failed' }],
  [
    'a hard move on a light day fails',
    {},
    { light: true, moves: [...MOVES, 'plank'] },
    { status: 'failed' },
  ],
])('%s', async (_, asked, answer, expected) => {
  const { model, log, finish } = await start();
  model.answer = () => ({ ...ANSWER, ...answer });
  expect(await finish(asked)).toMatchObject(expected);
  // A choice that breaks the rules is an ordinary outcome and leaves no trace in the log.
  expect(log).toEqual([]);
});

test('silence fails the job, and a used-up limit does so at once', async () => {
  // The first job uses up the single call of the day and fails after 50 ms of silence. The second
  // finds none left, so the reply to its post already says "failed".
  const { model, post, finish } = await start({ timeoutMs: 50, dailyCalls: 1 });
  model.answer = () => null;
  expect((await finish()).status).toBe('failed');
  expect((await post()).body.status).toBe('failed');
});

test("it refuses a wrong context, another person's job and a missing consent", async () => {
  const { server, model, token, join, post } = await start();
  // A silent model keeps the job queued while the test asks about it.
  model.answer = () => null;
  expect((await post({ context: { bmi: 9.9, recent: [] } })).status).toBe(422);
  const { id, status } = (await post({}, 'a key')).body;
  expect(status).toBe('queued');
  // The same key leads back to the same job and starts no second one.
  expect((await post({}, 'a key')).body.id).toBe(id);
  // Another person's job looks like one that does not exist.
  expect(
    (await server.call('GET', `${COACH}/${id}`, undefined, { token: await join('Omid') })).status,
  ).toBe(404);
  await server.call('DELETE', '/v1/me/consents/ai_workout_coach', undefined, { token });
  expect((await post()).status).toBe(403);
});
