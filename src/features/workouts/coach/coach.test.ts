import { expect, it } from 'vitest';
import { getLocal } from '@/data/local-keys';
import type { MassReading } from '@/features/body';
import { addWeightEntry, setBodySettings, stampOf } from '@/features/body/store';
import { DAY_MS } from '@/platform/time';
import { optionsFor, setupFactsOf, TODAY } from '../plans/request';
import { testSession, WIRE_PLAN } from '../test-records';
import { createTestWorkouts, SETUP } from '../test-workouts';
import { coachBody, parseCoachNote } from './api';
import { leanDelta14d, type ReadRecovery } from './context';

const GRANTED = { purpose: 'ai_workout_coach', status: 'granted', version: '2026-11-16' };
const QUEUED = { id: 'job', status: 'queued' };
const DONE = {
  id: 'job',
  status: 'done',
  plan: { ...WIRE_PLAN, source: 'ai' },
  note: ' Go gently. ',
};

/** Signed in with the coach on. `server.job` is what the coach answers, a number being a status. */
const withCoach = async (readRecovery?: ReadRecovery) => {
  const server = { job: (): object | number => DONE, isDown: false, consents: [GRANTED] };
  const answer = (url: string, method?: string) => {
    if (url.includes('/coach')) return server.job();
    if (method === 'DELETE') server.consents = [];
    return url.endsWith('/plan') ? WIRE_PLAN : { ...GRANTED, consents: server.consents };
  };
  const phone = createTestWorkouts({
    readRecovery,
    fetch: async (url, { method }) => {
      if (server.isDown) throw new Error('down');
      const reply = answer(url, method);
      return typeof reply === 'number' ? new Response('', { status: reply }) : Response.json(reply);
    },
  });
  const far = '2030-01-01T00:00:00Z';
  await phone.session.signIn({
    access_token: 'token',
    access_expires_at: far,
    refresh_expires_at: far,
    user: { id: 'user' },
    session_id: 'session',
  });
  await phone.workouts.grantCoachConsent();
  const calls = (start: string) => phone.sent.filter(({ call }) => call.startsWith(start));
  const source = async (feel = 'good', extra = {}) =>
    (await phone.workouts.sessionPlan(TODAY, optionsFor(feel, extra), 'tr')).plan.source;
  return { ...phone, server, calls, source, asked: () => calls('POST /v1/workouts/coach') };
};

it('asks once a day for one request, however many wait for it', async () => {
  const { workouts, source, asked, time } = await withCoach();
  expect(await Promise.all([source(), source(), source('tired')])).toEqual(['ai', 'ai', 'ai']);
  expect((await workouts.todayPlan({ language: 'tr' })).note).toBe('Go gently.');
  expect(asked()).toHaveLength(2);
  expect(await source('energetic')).toBe('rules');
  expect(await source('good', { warmup: false })).toBe('rules');
  expect(await source('good', { regenerations: 1 })).toBe('rules');
  time.ms += DAY_MS;
  await source();
  expect(asked()).toHaveLength(3);
});

it('gives up a job that stays queued after 30 polls and 45 seconds', async () => {
  const { server, source, calls, time } = await withCoach();
  const began = time.ms;
  server.job = () => QUEUED;
  expect(await source()).toBe('rules');
  expect([calls('GET /v1/workouts/coach/job').length, time.ms - began]).toEqual([30, 45_000]);
});

it.each([
  [{ id: 'job', status: 'failed' }, true],
  [{ ...DONE, plan: {} }, true],
  [{ ...DONE, id: '' }, true],
  [500, true],
  [403, false],
])('plans by the rules after %j', async (reply, staysOn) => {
  const { workouts, server, source } = await withCoach();
  const replies = [QUEUED, reply];
  server.job = () => replies.shift() ?? 500;
  expect(await source()).toBe('rules');
  expect(workouts.coachConsent() !== null).toBe(staysOn);
});

it('neither polls on nor keeps a plan once the coach is turned off', async () => {
  const { db, workouts, server, source, calls } = await withCoach();
  await source('tired');
  server.job = () => {
    void workouts.revokeCoachConsent();
    return QUEUED;
  };
  expect(await source()).toBe('rules');
  expect(calls('GET /v1/workouts/coach')).toEqual([]);
  expect(getLocal(db, 'workouts.coach_day')).toBe('');
});

it('stays off when turned off with the server down, and tells it when it is back', async () => {
  const { workouts, server, calls } = await withCoach();
  server.isDown = true;
  await expect(workouts.revokeCoachConsent()).rejects.toThrow();
  expect(await workouts.refreshCoachConsent()).toBeNull();
  server.isDown = false;
  const tried = calls('DELETE').length;
  expect(await workouts.refreshCoachConsent()).toBeNull();
  expect([calls('DELETE').length, server.consents]).toEqual([tried + 1, []]);
});

it('sends with each switch what it names, and nothing without', async () => {
  let isReadable = false;
  const { db, newId, clock, workouts, source, asked } = await withCoach(async () => {
    if (!isReadable) throw new Error('unreadable');
    return { days_since_dose: 0, y_sleep_hrs: 6.54, y_top_symptoms: ['nausea:7'] };
  });
  const context = { db, newId, clock };
  setBodySettings(context, { heightCm: 170 });
  addWeightEntry(context, { ...stampOf(clock()), weightKg: 80, source: 'manual', notes: null });
  workouts.saveSession(testSession('2026-03-04'));
  const told = async (on: object, feel?: string) => {
    workouts.setCoachSharing({ bmi: false, bodyScan: false, recovery: false, ...on });
    await source(feel);
    return JSON.parse(asked().at(-1)?.body ?? '').context;
  };
  const recent = [{ date: '2026-03-04', minutes: 28, day_type: 'full_body' }];
  expect(await told({ recovery: true }, 'tired')).toEqual({ recent });
  isReadable = true;
  expect(await told({})).toEqual({ recent });
  expect(await told({ bmi: true })).toEqual({ bmi: 27.7, recent });
  expect(await told({ recovery: true })).toEqual({
    days_since_dose: 0,
    sleep_hrs: 6.5,
    top_symptoms: ['nausea:7'],
    recent,
  });
});

it('leaves out what lies outside its range', () => {
  const session = { date: '2026-03-04', dayType: 'legs' } as const;
  const { lang, context } = coachBody({
    ...setupFactsOf(SETUP, new Date('2026-03-05T10:00')),
    feeling: 'unwell',
    language: 'tr',
    context: {
      ...{ bmi: 9.9, bodyFatPct: Number.NaN, daysSinceDose: 3.5, sleepHrs: 24 },
      topSymptoms: ['Nausea:1', 'a:11', 'b:10', 'c:0', 'd_e:3', 'f:4'],
      recent: [0, 420].map((minutes) => ({ ...session, minutes })),
    },
  });
  expect(lang).toBe('tr');
  expect(context).toEqual({
    sleep_hrs: 24,
    top_symptoms: ['b:10', 'c:0', 'd_e:3'],
    recent: [{ date: '2026-03-04', minutes: 300, day_type: 'legs' }],
  });
  expect(parseCoachNote('💪'.repeat(300))).toBe('💪'.repeat(280));
});

it.each([
  [{ 0: 30, 13: 30.4 }, -0.4],
  [{ 0: 30, 12: 31, 16: 32 }, -2],
  [{ 0: 30, 20: 31 }, 1],
  [{ 15: 30, 29: 31 }, 1],
])('takes muscle readings %j, or else the lean ones', (muscle, delta) => {
  const now = new Date('2026-03-05T10:00:00Z');
  const readings = (metric: MassReading['metric'], byAge: object) =>
    Object.entries(byAge).map(([days, value]) => ({
      metric,
      value,
      measuredAt: new Date(now.getTime() - Number(days) * DAY_MS).toISOString(),
    }));
  const all = [...readings('muscle_kg', muscle), ...readings('lean_kg', { 0: 51, 14: 50 })];
  expect(leanDelta14d(all, now)).toBe(delta);
});
