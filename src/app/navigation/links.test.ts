import { expect, it } from 'vitest';
import { deployment } from '@/platform/deployment';
import { readLink } from './links';

const query = (params: Record<string, unknown>) =>
  new URLSearchParams(
    Object.entries(params).map(([key, value]) => [
      key,
      typeof value === 'string' ? value : JSON.stringify(value),
    ]),
  );
const workout = (params: Record<string, unknown>) => `gelto://workout/day?${query(params)}`;
const today = { kind: 'today' };
const legs = { kind: 'focus', focus: 'legs' };

it.each([
  ['gelto://open/dose', 'MedicationList', undefined],
  ['gelto://open/HOME', 'Home', undefined],
  [`https://${deployment.webDomain}/open/settings`, 'Settings', undefined],
  ['gelto://r/AbCd12', 'Home', undefined],
  ['gelto://no/such/thing', 'Home', undefined],
  [
    'gelto://medication/log?medicationId=m1&scheduledFor=2025-01-01T08%3A00%3A00.000Z',
    'DoseLog',
    { medicationId: 'm1', scheduledFor: '2025-01-01T08:00:00.000Z', isLink: true },
  ],
  [
    'gelto://nutrition/log?meal=lunch&date=2025-02-28',
    'NutritionDiary',
    { meal: 'lunch', date: '2025-02-28' },
  ],
  ['gelto://nutrition/log', 'NutritionDiary', {}],
  [workout({ source: legs }), 'WorkoutDay', { source: legs }],
  [
    workout({
      source: legs,
      title: 'هفتهٔ دوم: پاها',
      regenerations: '2',
      exclude: 'squat,leg_press',
    }),
    'WorkoutDay',
    { source: legs, title: 'هفتهٔ دوم: پاها', regenerations: '2', exclude: 'squat,leg_press' },
  ],
  ['gelto://workout//day/', 'WorkoutDay', { source: today }],
])('%s leads to %s', (url, name, params) => {
  expect(readLink(url)).toEqual({ name, params });
});

it.each([
  [`https://${deployment.webDomain}.evil/open/settings`],
  [`https://${deployment.webDomain}open/badges`],
  ['https://evil.example/open/settings'],
  ['javascript:alert(1)'],
])('%s does nothing', (url) => {
  expect(readLink(url)).toBeNull();
});

it.each([
  [
    'gelto://medication/log?medicationId=%27%20OR%201&scheduledFor=soon&logId=l1&picked=x&__proto__=x',
    { medicationId: '', isLink: true },
  ],
  ['gelto://nutrition/log?meal=Lunch&date=2025-02-30#?meal=lunch', {}],
  [
    workout({ source: legs, title: 'a\nb', regenerations: '-1', exclude: 'a b', sessionId: 's1' }),
    { source: legs },
  ],
  [workout({ source: { kind: 'focus', focus: 'toes' } }), { source: today }],
  [workout({ source: { kind: 'program', programId: 'p1', day: 0 } }), { source: today }],
  [workout({ source: { kind: 'program', programId: 'p1', day: 1.5 } }), { source: today }],
  [workout({ source: { kind: 'quick', quickId: 7 } }), { source: today }],
  [workout({ source: 'null' }), { source: today }],
  [workout({ source: '{"kind":' }), { source: today }],
])('%s is followed without what it may not say', (url, params) => {
  expect(readLink(url)?.params).toEqual(params);
});
