import sharp from 'sharp';
import { expect, onTestFinished, test, vi } from 'vitest';
import { openMemoryDatabase } from '@/data/database/node';
import { createMemoryTokenStore } from '@/data/session';
import { insertScaleReading } from '@/features/body/store';
import { readFacts } from '@/features/hints/read-facts';
import { addWaterEntry } from '@/features/hydration/store';
import { parseScanResult } from '@/features/nutrition/photo/job';
import {
  itemFromReview,
  regram,
  reviewItems,
  withNutrient,
} from '@/features/nutrition/photo/review';
import { ZERO_NUTRIENTS } from '@/features/nutrition/records';
import { itemOf, logOf } from '@/features/nutrition/test-nutrition';
import { testSession } from '@/features/workouts/test-records';
import { DEFAULT_WORKOUT_SETTINGS } from '@/features/workouts/training/settings';
import { secureRandomBytes } from '@/platform/random';
import { DAY_MS, MINUTE_MS, realTimers } from '@/platform/time';
import { fillTreatment } from '../../../e2e/support/diary/doses';
import { startWithModel } from '../../../server/ai/test-ai';
import { seenFood } from '../../../server/ai/test-model';
import { appConfig } from './config';
import { createAppServices } from './create-services';

const TRENDS = {
  weight_delta_14d_kg: -63,
  muscle_delta_14d_kg: -0.04,
  fat_delta_14d_pct: null,
  avg_protein_g: 61.5,
  avg_water_glasses: null,
};

/** Sara's phone in Berlin at 08:00 on 30 March 2026, the morning after the clocks changed. */
const openPhone = async () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const { server, model } = await startWithModel();
  server.now = Date.parse('2026-03-30T06:00:00Z');
  model.answer = () => ({ text: 'Sip some water.' });
  const db = openMemoryDatabase();
  const clock = () => new Date(server.now);
  const net = {
    isOffline: false,
    /** Answered in the server's place, by method and path. */
    replies: {} as Record<string, object>,
    /** The longest timers that are running. */
    timeouts: [] as (() => void)[],
  };
  const services = createAppServices({
    db,
    clock,
    tokenStore: createMemoryTokenStore(),
    fetch: async (url, init) => {
      if (net.isOffline) throw new Error('offline');
      const reply = net.replies[`${init.method} ${new URL(url).pathname}`];
      return reply ? Response.json(reply) : fetch(url, init);
    },
    timers: {
      ...realTimers,
      set: (callback, ms) => {
        if (ms === 20_000) net.timeouts.push(callback);
        return realTimers.set(callback, ms);
      },
    },
    randomBytes: secureRandomBytes,
    config: { ...appConfig, apiBaseUrl: server.url },
    platform: 'android',
    defaultLanguage: 'en',
    shareDevice: null,
  });
  onTestFinished(() => {
    services.dispose();
    vi.unstubAllEnvs();
  });
  const signIn = async (name: string) => services.session.signIn(await server.signIn(name));
  await services.start();
  await services.ai.refreshOffers();
  await signIn('Sara');
  const consent = services.ai.consents.ai_daily_hint;
  await consent.grant();
  addWaterEntry(
    { db, clock, newId: services.newId },
    {
      loggedAt: '2026-03-29T10:00:00.000Z',
      localDate: '2026-03-29',
      amountMl: 990,
      drink: 'water',
    },
  );
  const heldOnServer = async () => {
    const { access_token: token } = await server.signIn('Sara', 'laptop');
    return (await server.call('GET', '/v1/me/consents', undefined, { token })).body.consents;
  };
  return { ...services, db, server, model, net, consent, signIn, heldOnServer };
};

test("the model gets yesterday's totals once, and nothing else of the person", async () => {
  const { db, model, hints, medication, nutrition, nudges, sleep, symptoms, ...phone } =
    await openPhone();
  const medicationId = fillTreatment(db, { days: 0 });
  db.run('DELETE FROM dose_logs');
  medication.logDose({
    medicationId,
    status: 'taken',
    takenAt: '2026-03-26T23:30:00.000Z',
    scheduledFor: null,
    doseAmount: 1.7,
    doseUnit: 'mg',
    injectionSite: null,
    injectionPain: null,
    notes: null,
  });
  const eat = (meal: 'breakfast' | 'dinner', loggedAt: string) => {
    const items = [itemOf({ perPortion: { ...ZERO_NUTRIENTS, proteinG: 30.75, fiberG: 6.2 } })];
    nutrition.createLog(logOf({ localDate: '2026-03-29', meal, loggedAt, items }));
  };
  eat('breakfast', '2026-03-29T07:00:00.000Z');
  eat('dinner', '2026-03-29T19:30:00.000Z');
  nudges.update({ bed: '23:00' });
  symptoms.createCheckin({
    loggedAt: '2026-03-29T12:00:00.000Z',
    mood: 'great',
    scores: { nausea: 6, fatigue: 6, headache: 9, energy: 10, bloating: 0 },
    customScores: [],
    notes: 'Private',
  });
  const night = { startAt: '2026-03-29T21:00:00.000Z', endAt: '2026-03-30T04:17:00.000Z' };
  sleep.createEntry({ ...night, quality: null, notes: null });

  await Promise.all([hints.resolve(), hints.resolve()]);
  expect(await hints.resolve()).toMatchObject({ source: 'ai', text: 'Sip some water.' });
  expect(model.asked.map(({ input }) => input)).toEqual([
    {
      lang: 'en',
      facts: {
        days_since_dose: 3,
        med_type: 'weekly_injection',
        y_water_glasses: 3,
        y_meals_count: 2,
        y_protein_g: 62,
        y_fiber_g: 12,
        y_top_symptoms: ['headache:9', 'fatigue:6', 'nausea:6'],
        y_sleep_hrs: 7.3,
        y_late_dinner: true,
      },
    },
  ]);
  expect(model.asked[0]?.body).not.toMatch(new RegExp(`2026|${phone.session.current()?.userId}`));

  // Yesterday's breakfast, entered this morning.
  eat('breakfast', '2026-03-30T05:00:00.000Z');
  const facts = await readFacts({ db, nudges, nightSounds: null }, phone.clock());
  expect(facts.y_late_dinner).toBeNull();
  await phone.session.signOut();
  expect(hints.today()).toMatchObject({ source: 'local', prewritten: 'hints.prewritten.sipWater' });
});

test('no connection pauses the hint, and a time-out ends it for the day', async () => {
  const { server, model, net, hints, consent } = await openPhone();
  net.isOffline = true;
  await hints.resolve();
  net.isOffline = false;
  server.now += 14 * MINUTE_MS;
  await hints.resolve();
  expect(model.asked).toEqual([]);

  server.now += MINUTE_MS;
  model.answer = () => null;
  const resolving = hints.resolve();
  await vi.waitUntil(() => model.asked.length > 0, 20_000);
  for (const timeout of net.timeouts) timeout();
  expect((await resolving).source).toBe('local');
  server.now += 20 * MINUTE_MS;
  await hints.resolve();
  expect(model.asked).toHaveLength(1);
  expect(consent.isAllowed()).toBe(true);
});

test('a new grant asks anew, and the answer from before it is dropped', async () => {
  const { model, hints, consent } = await openPhone();
  let answer = (_text: object) => {};
  model.answer = () => new Promise((resolve) => (answer = resolve));
  const before = hints.resolve();
  await vi.waitUntil(() => model.asked.length > 0, 20_000);
  await consent.grant();
  model.answer = () => ({ text: 'New.' });
  await hints.resolve();
  answer({ text: 'Old.' });
  await before;
  expect(hints.today().text).toBe('New.');
});

test('a withdrawal without a connection holds, also through a change of account', async () => {
  const { net, ai, hints, consent, session, signIn, heldOnServer } = await openPhone();
  await hints.resolve();
  net.isOffline = true;
  await expect(consent.revoke()).rejects.toThrow('errors.network');
  await expect(consent.refresh()).rejects.toThrow();
  expect([consent.current(), hints.today().source]).toEqual([null, 'local']);
  await session.signOut();

  net.isOffline = false;
  await signIn('Omid');
  await consent.grant();
  await ai.resendWithdrawals();
  expect(await consent.refresh()).not.toBeNull();
  expect(await heldOnServer()).toHaveLength(1);
  await session.signOut();
  await signIn('Sara');
  await expect.poll(heldOnServer, { timeout: 20_000 }).toEqual([]);
  expect(await consent.refresh()).toBeNull();
});

test('no model hears of the workouts and the body of whoever had the phone before', async () => {
  const { db, server, model, ai, nudges, workouts, session, ...phone } = await openPhone();
  const at = (daysAgo: number) => new Date(server.now - daysAgo * DAY_MS).toISOString();
  const weigh = (measuredAt: string, value: number) =>
    insertScaleReading(db, {
      ...{ id: phone.newId(), metric: 'muscle_kg', value, measuredAt },
      ...{ source: 'manual', externalId: null, createdAt: measuredAt },
    });
  const toldCoach = async () => {
    await ai.consents.ai_workout_coach.grant();
    workouts.setCoachSharing({ bmi: false, bodyScan: true, recovery: false });
    await workouts.todayPlan({ language: 'en' });
    return model.asked.at(-1)?.input.context;
  };
  workouts.saveSettings(DEFAULT_WORKOUT_SETTINGS);
  workouts.saveSession(testSession('2026-03-29'));
  weigh(at(15), 30);
  weigh(at(1), 29);
  await session.signOut();
  await phone.signIn('Sara');
  expect(await toldCoach()).toMatchObject({
    lean_delta_14d_kg: -1,
    recent: [{ date: '2026-03-29' }],
  });

  await phone.signIn('Omid');
  workouts.saveSession(testSession('2026-03-30'));
  expect(await toldCoach()).toEqual({
    recent: [{ date: '2026-03-30', minutes: 28, day_type: 'full_body' }],
  });
  const facts = await readFacts({ db, nudges, nightSounds: null }, phone.clock());
  expect(facts.y_workout).toBe(false);
});

test('the next account is not offered what the last one ate', async () => {
  const { nutrition, session, signIn } = await openPhone();
  nutrition.startDraft('lunch', '2026-03-30');
  nutrition.addToDraft([itemOf()], 'manual');
  nutrition.saveDraft();
  const offeredTo = async (name: string) => {
    await session.signOut();
    await signIn(name);
    return nutrition.recentFoods().length;
  };
  expect([await offeredTo('Sara'), await offeredTo('Omid')]).toEqual([1, 0]);
});

test('meal ideas by rules do not reach a new model under a withdrawn consent', async () => {
  const { net, ai, model, consent, mealSuggestions } = await openPhone();
  net.replies['GET /v1/ai'] = { text: false, vision: false };
  await ai.refreshOffers();
  net.isOffline = true;
  await consent.revoke().catch(() => {});
  net.isOffline = false;
  await mealSuggestions.suggest();
  expect(model.asked).toEqual([]);
});

test('the last word counts, and a grant that the server does not confirm is none', async () => {
  const { net, consent, heldOnServer } = await openPhone();
  await Promise.all([consent.refresh(), consent.revoke(), consent.grant()]);
  expect([consent.isAllowed(), (await heldOnServer()).length]).toEqual([true, 1]);
  await Promise.all([consent.grant(), consent.refresh(), consent.revoke()]);
  expect([consent.isAllowed(), await heldOnServer()]).toEqual([false, []]);
  // Off, on and off again while the first withdrawal is on its way.
  const first = consent.revoke();
  await Promise.resolve();
  await Promise.all([first, consent.grant(), consent.revoke()]);
  expect([await consent.refresh(), await heldOnServer()]).toEqual([null, []]);

  net.replies['POST /v1/me/consents/ai_daily_hint'] = {
    purpose: 'ai_daily_hint',
    status: 'revoked',
  };
  await expect(consent.grant()).rejects.toThrow('errors.internal');
  expect(consent.current()).toBeNull();
});

test('an insight stands for three days and its data; a failure is not kept', async () => {
  const { server, model, hints, session, consent } = await openPhone();
  model.answer = () => 500;
  expect((await hints.askChartInsight(TRENDS, 'a')).source).toBe('unavailable');
  model.answer = () => ({ text: `${'a'.repeat(399)}😀 and more` });
  expect((await hints.askChartInsight(TRENDS, 'a')).text).toBe(`${'a'.repeat(399)}…`);
  expect(model.asked[1]?.input.facts).toEqual({
    weight_delta_14d_kg: -50,
    muscle_delta_14d_kg: 0,
    avg_protein_g: 62,
  });
  const after = (ms: number, key = 'a') =>
    hints.chartInsight(key, new Date(server.now + ms))?.source;
  expect([after(3 * DAY_MS - 1), after(3 * DAY_MS), after(-1), after(0, 'b')]).toEqual([
    'ai',
    undefined,
    undefined,
    undefined,
  ]);

  // Withdrawn on another device.
  await session.authorized({ method: 'DELETE', path: '/v1/me/consents/ai_daily_hint' });
  expect((await hints.askChartInsight(TRENDS, 'b')).source).toBe('unavailable');
  expect(consent.current()).toBeNull();
});

test('meal ideas get two attempts, one card a meal, and go with the consent', async () => {
  const { server, net, mealSuggestions, consent } = await openPhone();
  net.isOffline = true;
  expect(await mealSuggestions.suggest()).toBe('offline');
  net.isOffline = false;
  net.replies['POST /v1/hints/meals'] = { source: 'rules', meals: [] };
  expect(await mealSuggestions.suggest()).toEqual({ status: 'nothing', canRetry: true });
  expect(await mealSuggestions.suggest()).toEqual({ status: 'nothing', canRetry: false });

  server.now += DAY_MS;
  const meals = [
    { meal: 'dinner', food_id: 'dish-adasi' },
    { meal: 'breakfast', food_id: 'dish-haleem' },
    { meal: 'breakfast', food_id: 'dish-omlet' },
    { meal: 'snack', food_id: 'dish-unknown' },
  ];
  net.replies['POST /v1/hints/meals'] = { source: 'ai', reason: ' ', meals };
  await mealSuggestions.suggest();
  const view = mealSuggestions.today();
  expect(view).toMatchObject({ status: 'ready', source: 'rules', line: 'steady' });
  const foods = await mealSuggestions.foods(view.status === 'ready' ? view.meals : []);
  expect(foods.map(({ food }) => food.id)).toEqual(['dish-haleem', 'dish-adasi']);

  await consent.revoke();
  expect(mealSuggestions.today().status).toBe('not_allowed');
  await consent.grant();
  expect(mealSuggestions.today().status).toBe('ask');
});

test('a photo goes only with its own consent, and a slow estimate can be checked again', async () => {
  const { server, model, net, ai, photoEstimates } = await openPhone();
  const jpeg = await sharp({ create: { width: 8, height: 8, channels: 3, background: '#c84' } })
    .jpeg()
    .toBuffer();
  const photo = { jpegBase64: jpeg.toString('base64'), width: 8, height: 8, bytes: jpeg.length };
  await expect(photoEstimates.scan(photo)).rejects.toThrow('nutrition.scan_consent_required');

  // The server has not heard of this withdrawal, and would take the photo.
  await ai.consents.ai_food_scan.grant();
  net.isOffline = true;
  await ai.consents.ai_food_scan.revoke().catch(() => {});
  net.isOffline = false;
  await expect(photoEstimates.scan(photo)).rejects.toThrow('nutrition.scan_consent_required');
  expect(model.asked).toEqual([]);

  await ai.consents.ai_food_scan.grant();
  let answer = (_items: object) => {};
  model.answer = () => new Promise((resolve) => (answer = resolve));
  const timePasses = setInterval(() => (server.now += MINUTE_MS / 4), 100);
  const failure = await photoEstimates.scan(photo).catch((error) => error);
  clearInterval(timePasses);
  expect(failure.key).toBe('nutrition.errors.scanTimeout');
  await vi.waitUntil(() => model.asked.length > 0, 20_000);
  answer({ items: [seenFood('Rice')] });
  const [row] = reviewItems(await photoEstimates.recheckScan(failure.params.scan_id));

  const larger = regram(regram(row!, 5), 300);
  expect(larger.perPortion.energyKcal).toBe(450);
  expect(itemFromReview(regram(withNutrient(larger, 'energyKcal', 500), 150))).toMatchObject({
    grams: 150,
    estimate: true,
    perPortion: { energyKcal: 250 },
  });
  expect(
    parseScanResult({ status: 'done', items: [{ name: ' ' }, { name: 'Tea' }] }).items,
  ).toMatchObject([{ name: 'Tea', portionGEstimate: null, perPortion: ZERO_NUTRIENTS }]);
});
