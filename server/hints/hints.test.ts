/*
 * Drives the hint endpoints over a test server with a scripted model, and the picks by rules
 * directly over the food catalog. Most tests begin with `start`, which hands back the server, the
 * model and `ask`. They set `model.answer` before asking, then compare the reply with
 * `model.asked`, the record of what reached the model. No server is shared between tests, so
 * consents and counted calls do not carry over.
 */
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, onTestFinished, test, vi } from 'vitest';
import { MEALS } from '@/features/nutrition/records';
import { addDays } from '@/platform/time';
import { startWithModel } from '../ai/test-ai';
import { foodCatalog } from '../foods/search';
import { startTestServer } from '../test-server';
import { candidatesFor, pickByRules } from './meals';
import type { MealsRequest } from './requests';

/**
 * The odd figure 617 comes back in the faulty answers further down, where the log is searched for
 * it.
 */
const ASKED = {
  local_date: '2026-03-01',
  lang: 'en',
  refresh_key: 'k',
  facts: { y_protein_g: 617 },
};
const HINTS = '/v1/me/consents/ai_daily_hint';

const start = async (...options: Parameters<typeof startWithModel>) => {
  const started = await startWithModel(...options);
  const { server, token } = started;
  // `body` replaces whole fields of `ASKED`: a test that gives its own `facts` sends no
  // `y_protein_g` unless it names it.
  const ask = (path: string, body = {}, as = token) =>
    server.call('POST', `/v1/hints/${path}`, { ...ASKED, ...body }, { token: as });
  return { ...started, ask };
};

test('without a consent every endpoint refuses, and the model hears nothing', async () => {
  // A consent is given here, but to another feature, so the 403 also shows that one does not stand
  // for the other.
  const { server, model, token, ask } = await start(['ai_workout_coach']);
  for (const path of ['daily', 'insight', 'meals']) expect((await ask(path)).status).toBe(403);
  expect(
    (await server.call('POST', '/v1/nutrition/scan', undefined, { token })).body,
  ).toMatchObject({
    status: 403,
    title: 'nutrition.scan_consent_required',
  });
  // The first path is a real consent with a version that is refused. The second is a name that
  // every plain object inherits, so a bare lookup by key would find something.
  for (const path of [HINTS, '/v1/me/consents/constructor']) {
    expect((await server.call('POST', path, { version: '2020-01-01' }, { token })).status).toBe(
      422,
    );
  }
  expect(model.asked).toEqual([]);
});

test('without a model nothing can be granted, and meals come by rules', async () => {
  const server = await startTestServer();
  const { access_token: token } = await server.signIn('Sara');
  const post = (path: string, body: object = ASKED) => server.call('POST', path, body, { token });
  expect((await server.call('GET', '/v1/ai')).body).toEqual({ text: false, vision: false });
  expect((await post(HINTS, { version: '2026-11-16' })).status).toBe(503);
  // Nobody has consented here either, yet the answer is an empty hint and not the refusal of the
  // first test.
  expect((await post('/v1/hints/daily')).body).toEqual({ source: 'none' });
  expect((await post('/v1/hints/insight')).body).toEqual({ source: 'none' });
  expect((await post('/v1/hints/meals')).body).toMatchObject({
    source: 'rules',
    meals: { length: 4 },
  });
  expect((await post('/v1/nutrition/scan')).body.title).toBe('nutrition.scan_unavailable');
});

test('only checked facts of the feature reach the model', async () => {
  const { model, ask } = await start(['ai_daily_hint']);
  // A number out of range, an unknown symptom and an unknown kind of medicine each refuse the
  // whole request.
  for (const facts of [
    { y_protein_g: 1001 },
    { y_top_symptoms: ['my_secret:3'] },
    { med_type: 'x' },
  ]) {
    expect((await ask('daily', { facts })).status).toBe(422);
  }
  // Unlike those, facts that this feature does not use are dropped without an error. The single
  // entry in `model.asked` also proves that the three refused requests never got there.
  await ask('meals', { facts: { y_fiber_g: 3, y_sleep_hrs: 7, name: 'Sara' } });
  expect(model.asked.map(({ input }) => input.facts)).toEqual([{ y_fiber_g: 3 }]);
  const { messages, ...settings } = JSON.parse(model.asked[0]!.body);
  // Some models refuse any other setting, such as a limit of tokens.
  expect(settings).toEqual({
    model: 'writes',
    response_format: expect.objectContaining({ type: 'json_schema' }),
  });
});

test('whatever goes wrong with the model is tried once, and leaves nothing in the log', async () => {
  const { model, log, ask } = await start(['ai_daily_hint']);
  // Prose, JSON that is cut off, JSON of the wrong shape, then bare HTTP statuses.
  const failures = ['Eat 617 g.', '{"text": "617', { other: 617 }, 401, 403, 500, 307];
  for (const failure of failures) {
    model.answer = () => failure;
    expect((await ask('daily')).body).toEqual({ source: 'none' });
    expect((await ask('insight')).status).toBe(503);
    expect((await ask('meals')).body.source).toBe('rules');
  }
  // Seven failures at three endpoints make 21 calls; a single retry would make it more.
  expect(model.asked).toHaveLength(3 * failures.length);
  expect(log.join()).toContain('AI_APICallError 401');
  // The character before 617 keeps the same digits inside a longer number from failing this.
  expect(log.join()).not.toMatch(/[ "]617|y_protein|the-key/);

  // This answer has the right shape, so it is refused for what it says about the dose. The insight
  // then replies with no hint, where a failed call gave 503.
  model.answer = () => ({ text: 'Double your dose this week' });
  expect((await ask('daily')).body).toEqual({ source: 'none' });
  expect((await ask('insight')).body).toEqual({ source: 'none' });
});

test.each([null, undefined])('a model that answers %s is given up', async (answer) => {
  const { model, ask } = await start(['ai_daily_hint'], { timeoutMs: 300 });
  model.answer = () => answer;
  // Whatever only a request holds is lost once its reply has begun.
  setFlagsFromString('--expose-gc');
  const collecting = setInterval(runInNewContext('gc'), 50);
  onTestFinished(() => clearInterval(collecting));
  expect((await ask('daily')).body).toEqual({ source: 'none' });
  await vi.waitUntil(() => model.asked.every(({ isAborted }) => isAborted), 20_000);
});

test.each([HINTS, '/v1/me'])('DELETE %s ends the call that is running', async (path) => {
  const { server, model, token, ask } = await start(['ai_daily_hint']);
  model.answer = () => null;
  const asking = ask('daily');
  // Deleting before the model was asked would only test a missing consent, not a call cut short.
  await vi.waitUntil(() => model.asked.length > 0, 20_000);
  await server.call('DELETE', path, undefined, { token });
  expect((await asking).status).toBe(403);
  await vi.waitUntil(() => model.asked[0]?.isAborted, 20_000);
});

test('calls are limited for each person and for all, by the day', async () => {
  const { server, model, join, ask } = await start(['ai_daily_hint'], { dailyCalls: 13 });
  model.answer = () => ({ text: 'Drink some water.' });
  const written = async (count: number, token?: string) => {
    const replies = await Promise.all(Array.from({ length: count }, () => ask('daily', {}, token)));
    return replies.filter(({ body }) => body.source === 'ai').length;
  };
  // All 14 go out at once, so the limit of 12 a person must hold for overlapping calls. The two
  // refused ones use up nothing: 13 - 12 leaves one for the next person.
  expect(await written(14)).toBe(12);
  expect(await written(2, await join('Omid'))).toBe(1);
  // `local_date` in the requests stays the same, so it is the server's clock that begins the new
  // day.
  server.now = Date.parse('2026-03-02T00:00:00Z');
  expect(await written(1, await join('Sara'))).toBe(1);
});

test('the model chooses among the foods that it was shown, or the rules do', async () => {
  const { model, ask } = await start(['ai_daily_hint']);
  // Takes the second candidate of each meal, known only once the model is called; `changes` then
  // spoils one field.
  const choosing = (changes: object) => {
    model.answer = ({ input }) => ({
      ...Object.fromEntries(MEALS.map((meal) => [meal, input.candidates[meal][1].id])),
      reason: 'Gentle protein.',
      ...changes,
    });
    return ask('meals');
  };
  expect((await choosing({})).body).toMatchObject({ source: 'ai', reason: 'Gentle protein.' });
  expect((await choosing({ lunch: 'dish-unknown' })).body.source).toBe('rules');
  // Each food here was shown for its meal; the fault is the same one at lunch and dinner.
  model.answer = ({ input: { candidates } }) => {
    const isLunchToo = ({ id }: { id: string }) =>
      candidates.lunch.some((lunch: { id: string }) => lunch.id === id);
    const both = candidates.dinner.find(isLunchToo).id;
    const [breakfast, snack] = [candidates.breakfast[1].id, candidates.snack[2].id];
    return { breakfast, lunch: both, dinner: both, snack, reason: 'Gentle protein.' };
  };
  expect((await ask('meals')).body.source).toBe('rules');
  expect((await choosing({ reason: 'Light after your injection.' })).body.source).toBe('rules');
});

test('every meal has twenty foods, without pork or alcohol', () => {
  for (const meal of MEALS) {
    const foods = foodCatalog().all.filter(({ meals }) => meals.includes(meal));
    expect(foods.length).toBeGreaterThanOrEqual(20);
    expect(
      foods.map(({ food, description }) => `${food.nameEn} ${description}`).join(),
    ).not.toMatch(/\b(pork|ham|bacon|wine|beer|alcoholic)\b/i);
  }
});

// Facts, the most fat and the least fibre in grams a serving. Three and four days after an
// injection lie on either side of a change of rule.
test.each<[MealsRequest['facts'], number, number]>([
  [{ med_type: 'weekly_injection', days_since_dose: 3 }, 10, 0],
  [{ med_type: 'weekly_injection', days_since_dose: 4 }, Infinity, 3],
  [{ med_type: 'daily_tablet', days_since_dose: 0, y_top_symptoms: ['nausea:2'] }, 10, 3],
])('the picks for %j keep their promise and change every day', (facts, fatMax, fiberMin) => {
  let before: string[] = [];
  for (let day = 0; day < 60; day += 1) {
    const local_date = addDays('2026-03-01', day);
    const ids = pickByRules(candidatesFor({ local_date, lang: 'en', facts })).map(
      (pick) => pick.food_id,
    );
    expect(new Set(ids).size).toBe(4);
    // Compared place by place: a food may return the next day, but not in the same place.
    expect(ids.filter((id, at) => id === before[at])).toEqual([]);
    before = ids;
    for (const { per100g, servingOptions } of ids.map((id) => foodCatalog().byId(id)!)) {
      // Figures are per 100 g: a first serving of 250 g with 4 g of protein per 100 g has 2.5 × 4
      // = 10 g, enough for the 8.
      const share = servingOptions[0]!.grams / 100;
      expect(per100g.proteinG * share).toBeGreaterThanOrEqual(8);
      expect(per100g.fatG * share).toBeLessThanOrEqual(fatMax);
      expect(per100g.fiberG * share).toBeGreaterThanOrEqual(fiberMin);
    }
  }
});
