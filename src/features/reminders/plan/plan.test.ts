import { occurrences } from '@native/gelto-core-rn';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ScheduleItem } from '@/features/medication';
import { loadLanguage, translatorFor } from '@/i18n';
import { dayOf } from '@/platform/time';
import type { PlannableRule } from '../sources';
import { planFollowUps, planReminders } from './doses';
import { followUpId, reminderId, stableHash } from './ids';
import { planMealReminders, planRuleReminders } from './others';
import { computeNextDoseSurface, planLiveActivity } from './surface';
import { doseWords } from './words';

beforeEach(() => void vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => void vi.unstubAllEnvs());

const at = (time: string) => new Date(`2026-06-15T${time}`);

const item = (timeOfDay: string, more: Partial<ScheduleItem> = {}): ScheduleItem => ({
  medicationId: 'a',
  displayName: 'Pen',
  remindersEnabled: true,
  reminderShowsName: true,
  regimen: {
    recurrence: { kind: 'daily' },
    timeOfDay,
    timeZone: 'Europe/Berlin',
    startDate: '2026-01-01',
  },
  answered: [],
  form: 'injectable',
  doseAmount: 0.1 + 0.2,
  doseUnit: 'mg',
  lastTakenAt: '2026-06-14T08:00:00.000Z',
  isNewcomer: false,
  lastSite: null,
  ...more,
});

const regimen = { ...item('09:00').regimen, startDate: '2026-06-15' };
const BEGUN_TODAY = { lastTakenAt: null, regimen };

const plan = (now: Date, ...items: ScheduleItem[]) =>
  planReminders({ items }, now, 48, occurrences).reminders;

it('gives the same ids on every device', () => {
  const dose = ['01890a5d-ac96-774b-bcce-b302099a8057', Date.parse('2026-06-15T08:00Z')] as const;
  expect([stableHash('abc'), reminderId(...dose), followUpId(...dose)]).toEqual([
    '1a47e90bb9de7311',
    'dose-4c03a61c7b4d488a',
    'dose-8ce2d1dd65366b9b',
  ]);
});

it('plans the 48 earliest unanswered doses that are more than five seconds ahead', () => {
  const answered = ['2026-06-16T09:00:00+02:00'];
  const off = item('10:00', { medicationId: 'c', remindersEnabled: false });
  const reminders = plan(
    at('08:59:55'),
    item('09:00', { medicationId: 'b', answered }),
    item('09:00'),
    off,
  );
  const names = reminders.map(
    ({ medicationId, fireAtMs }) => medicationId + new Date(fireAtMs).getDate(),
  );
  expect([names.length, ...names.slice(0, 3), names.at(-1)]).toEqual([
    48,
    'a16',
    'a17',
    'b17',
    'a10',
  ]);
});

it.each<[Partial<ScheduleItem>, string, string]>([
  [BEGUN_TODAY, 'first dose of Pen 0.3 mg with me!', 'time to inject Pen 0.3 mg'],
  [
    { ...BEGUN_TODAY, reminderShowsName: false, isNewcomer: true },
    'first dose with me!',
    'your dose day',
  ],
  [{ ...BEGUN_TODAY, reminderShowsName: false }, 'your dose day', 'your dose day'],
  [{ lastTakenAt: null }, 'time to inject Pen 0.3 mg', 'time to inject Pen 0.3 mg'],
  [{ lastSite: 'thigh_left' }, 'you injected in your left thigh', 'time to inject'],
  [{ form: 'oral' }, 'time to take Pen', 'time to take Pen'],
  [{ doseAmount: null }, 'time to inject Pen, don', 'time to inject Pen, don'],
  [{ reminderShowsName: false, lastSite: 'arm_left' }, 'your dose day', 'your dose day'],
])('words the nearest and the later reminders of %j', (more, nearest, later) => {
  const [first, second] = plan(at('08:00'), item('09:00', more)).map(
    (reminder) => doseWords(reminder, null, 'latin', translatorFor('en')).body,
  );
  expect([first, second]).toEqual([
    expect.stringContaining(nearest),
    expect.stringContaining(later),
  ]);
});

const MONTHLY = { regimen: { ...regimen, recurrence: { kind: 'every_n_days', n: 30 } } } as const;

it.each<[string, ScheduleItem[], number[]]>([
  ['two medications', [item('09:00'), item('10:00', { medicationId: 'b' })], [47]],
  ['one that is due today, and not for a month', [item('09:00', MONTHLY)], []],
])('begins with the news that it is the last reminder: %s', (_, items, last) => {
  const bodies = plan(at('08:00'), ...items).map(
    (reminder) => doseWords(reminder, null, 'latin', translatorFor('en')).body,
  );
  const isLast = (body: string) => body.startsWith('🌱 This is the last reminder');
  expect(bodies.flatMap((body, index) => (isLast(body) ? [index] : []))).toEqual(last);
});

it('keeps a Latin name with digits whole in Persian, and its dose behind it', async () => {
  await loadLanguage('fa');
  const [reminder] = plan(at('08:00'), item('09:00', { displayName: 'Vitamin B12' }));
  const { title, body } = doseWords(reminder!, 'Ada 2', 'persian', translatorFor('fa', 'persian'));
  expect(title).toContain('\u2068Ada 2\u2069');
  expect(body).toContain('\u2068Vitamin B12\u2069 (۰٫۳ میلی‌گرم)');
});

it.each([
  ['2026-06-15', '19:59', 1],
  ['2026-06-15', '20:00', 0],
  ['2026-06-15', '05:59', 0],
  ['2026-03-29', '06:00', 1],
  ['2026-03-29', '20:30', 0],
  ['2026-10-25', '05:30', 0],
  ['2026-10-25', '19:30', 1],
])('follows up on %s a dose at %s by the wall clock: %i', (day, time, count) => {
  const now = new Date(`${day}T00:00`);
  expect(planFollowUps(plan(now, item(time)).slice(0, 1), now, 8)).toHaveLength(count);
});

it('names on the surfaces only a medication that is due alone and shows its name', () => {
  const surface = (...items: ScheduleItem[]) =>
    computeNextDoseSurface({ items }, at('08:00'), occurrences);
  expect(surface(item('09:00', { remindersEnabled: false }))).toEqual({
    next_dose_at: '2026-06-15T07:00:00.000Z',
    label: 'Pen',
    updated_at: '2026-06-15T06:00:00.000Z',
  });
  expect(surface(item('09:00'), item('09:00', { medicationId: 'b' })).label).toBe('generic');
  expect(surface(item('09:00', { reminderShowsName: false })).label).toBe('generic');
  expect(surface().next_dose_at).toBeNull();

  const live = (time: string) =>
    planLiveActivity({ items: [item('14:00')] }, at(time), true, occurrences).kind;
  expect(['01:59', '02:00', '21:59', '22:00'].map(live)).toEqual(['end', 'show', 'show', 'end']);
});

it('plans a week of each valid meal among the first five', () => {
  const lunch = { meal: 'lunch', time: '12:30', enabled: true };
  const invalid = [{ time: '7:30' }, { meal: 'snacks' }, { meal: 'snack', enabled: false }];
  const items = [
    lunch,
    lunch,
    ...invalid.map((fault) => ({ ...lunch, ...fault })),
    { ...lunch, meal: 'dinner' },
  ];
  const meals = planMealReminders(items, at('13:00'), 48, []);
  expect(meals.map(({ fireAtMs }) => new Date(fireAtMs).getDate())).toEqual([
    16, 17, 18, 19, 20, 21, 22,
  ]);
  expect(meals.at(-1)?.deepLink).toBe('gelto://nutrition/log?meal=lunch&date=2026-06-22');
});

it.each<[Partial<PlannableRule>, string[]]>([
  [{}, ['2026-06-15', '2026-06-21']],
  [{ lastDone: '2026-06-15' }, ['2026-06-21']],
  [{ days: 7, lastDone: '2026-06-09' }, ['2026-06-21']],
  [{ days: 7, lastDone: '2026-06-08' }, ['2026-06-15', '2026-06-21']],
])('plans the rule %j on %j', (more, days) => {
  const rule = {
    ruleId: 'r',
    time: '09:00',
    weekdays: [1, 7],
    days: 1,
    lastDone: null,
    title: 'T',
    body: 'B',
    link: '',
    ...more,
  };
  const planned = planRuleReminders(
    [{ ...rule, title: ' ' }, rule, { ...rule, time: '10:00' }],
    at('08:00'),
    48,
  );
  expect(planned.map(({ fireAtMs }) => dayOf(new Date(fireAtMs)))).toEqual(days);
});
