import { afterEach, expect, it, vi } from 'vitest';
import { translatorFor } from '@/i18n';
import {
  type ChoiceFacts,
  clearChoice,
  findUnrated,
  inputOf,
  listChoices,
  openForm,
  rateChoice,
  toggleChoice,
} from './components/checkin/form';
import { dayMarks, entriesOn, lastDays, moodDays, recordedSymptoms } from './days';
import { buildLanes, laneWindow } from './lanes';
import type { Checkin } from './records';

const NOW = new Date('2026-06-10T12:00:30.000Z');
const FACTS: ChoiceFacts = { edited: null, felt: [], customs: [], injects: false };
const t = translatorFor('en');

const checkin = (loggedAt: string, rest: Partial<Checkin> = {}): Checkin => ({
  id: loggedAt,
  loggedAt,
  localDate: loggedAt.slice(0, 10),
  mood: null,
  scores: {},
  customScores: [],
  notes: null,
  ...rest,
});

afterEach(() => vi.unstubAllEnvs());

it.each<[Partial<ChoiceFacts>, number, number]>([
  [{}, 6, 11],
  [{ injects: true }, 6, 13],
  [{ felt: ['fatigue', 'shot_anxiety'] }, 1, 16],
  [{ edited: checkin(NOW.toISOString(), { scores: { shot_anxiety: 0 } }) }, 7, 11],
])('with %j shows %i symptoms and hides %i', (facts, shown, hidden) => {
  const list = listChoices(openForm(facts.edited ?? null, NOW), { ...FACTS, ...facts }, t, 'latin');
  expect([list.choices.length, list.hidden]).toEqual([shown, hidden]);
});

it('saves what is rated, at the instant of opening, and drops what is closed', () => {
  let form = toggleChoice(openForm(null, NOW), 'vomiting');
  form = rateChoice(rateChoice(form, 'nausea', 0), 'bloating', 5);
  expect(inputOf(toggleChoice(form, 'bloating'))).toEqual({
    loggedAt: NOW.toISOString(),
    mood: null,
    scores: { nausea: 0 },
    customScores: [],
    notes: '',
  });
});

it('shows every own rating, also of a symptom that is archived or unknown, and takes ten', () => {
  const customs = [...'abcdefghijk'].map((id) => ({ id, name: id, archived: id < 'c' }));
  const customScores = [...'acdefghijz'].map((symptomId) => ({ symptomId, score: 1 }));
  const edited = checkin(NOW.toISOString(), { customScores });
  const form = openForm(edited, NOW);
  const ownOf = (shown: typeof form) =>
    listChoices(shown, { ...FACTS, edited, customs }, t, 'latin')
      .choices.slice(6)
      .map(({ label, disabled }) => (disabled ? `(${label})` : label))
      .join(' ');
  expect(ownOf(form)).toBe('a c d e f g h i j (k) Your own symptom');
  expect(ownOf(toggleChoice(form, 'custom-z'))).toBe('a c d e f g h i j k Your own symptom');
});

it('asks for the rating of what is still offered and was not answered', () => {
  const customs = [{ id: 'off', name: 'off', archived: true }];
  const open = (ids: string[]) => ids.reduce(toggleChoice, openForm(null, NOW));
  const rated = rateChoice(open(['nausea']), 'nausea', 5);
  expect(findUnrated(clearChoice(rated, 'nausea'), FACTS)).toBeUndefined();
  // A finger that drew on its way to scroll.
  expect(findUnrated(rateChoice(rated, 'nausea', null), FACTS)).toBe('nausea');
  expect(findUnrated(open(['custom-off']), { edited: null, customs })).toBeUndefined();
  expect(findUnrated(open(['custom-off', 'nausea']), { edited: null, customs })).toBe('nausea');
});

it('keeps a check-in on its stored day, a dose on the day here, a night on that of its end', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const at = '2026-06-09T21:00:00.000Z';
  const entries = {
    checkins: [checkin(at, { localDate: '2026-06-10' })],
    doses: [{ at, medicationId: 'm', status: 'skipped' as const }],
    nights: [{ startAt: at, endAt: '2026-06-10T05:00:00.000Z' }],
  };
  expect(Object.fromEntries(dayMarks(entries))).toEqual({
    '2026-06-09': ['dose'],
    '2026-06-10': ['checkin', 'sleep'],
  });
  expect(entriesOn('2026-06-10', entries)).toEqual({ ...entries, doses: [] });
});

it('sums up days and symptoms', () => {
  vi.stubEnv('TZ', 'UTC');
  const checkins = [
    checkin('2026-06-10T11:00:00Z', { scores: { nausea: 0 } }),
    checkin('2026-06-10T08:00:00Z', {
      mood: 'great',
      scores: { energy: 7, nausea: 2 },
      customScores: [{ symptomId: 'a', score: 1 }],
    }),
    checkin('2026-06-09T08:00:00Z', { scores: { nausea: 4, mood: 3 } }),
  ];
  expect(moodDays(checkins, lastDays(NOW, 3), new Set(['2026-06-08']))).toMatchObject([
    { logged: false, dose: true },
    { logged: true, mood: null, energy: null },
    { logged: true, mood: 'great', energy: 7, dose: false },
  ]);
  expect(recordedSymptoms(checkins)).toMatchObject([
    { key: 'nausea', days: 2, lastAt: '2026-06-10T11:00:00Z' },
    { id: 'a', days: 1 },
    { key: 'mood', days: 1 },
  ]);
});

it('has a lane for the mood and for what was rated between both ends of the window', () => {
  const customScores = [...'az'].map((symptomId) => ({ symptomId, score: 3 }));
  const checkins = [
    checkin(NOW.toISOString(), { scores: { nausea: 0 }, customScores }),
    checkin('2026-06-03T12:00:30.000Z', { scores: { nausea: 5 } }),
    checkin('2026-06-03T12:00:29.999Z', { mood: 'sad', scores: { fatigue: 5 } }),
  ];
  expect(buildLanes(checkins, laneWindow('d7', NOW), ['a', 'b'])).toMatchObject([
    { id: 'mood', points: [] },
    {
      id: 'symptom:nausea',
      points: [
        { position: 0, value: 5 },
        { position: 1, value: 0 },
      ],
    },
    { id: 'custom:a' },
  ]);
});
