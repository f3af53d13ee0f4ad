import { expect, it } from 'vitest';
import type { ZizuMoment } from '@/features/nudges';
import { translatorFor } from '@/i18n';
import { greetingFor } from './greeting';
import { momentWords, type WaterGlance } from './moment';

it.each([
  [0, 'night'],
  [4, 'night'],
  [5, 'morning'],
  [11, 'morning'],
  [12, 'noon'],
  [15, 'noon'],
  [16, 'evening'],
  [19, 'evening'],
  [20, 'night'],
])('greets at %i with %s', (hour, greeting) => {
  expect(greetingFor(hour)).toBe(greeting);
});

const nothing: WaterGlance = { glasses: 0, goalGlasses: null };
const some: WaterGlance = { glasses: 3, goalGlasses: 8 };
const bed = new Date(2026, 5, 1, 22, 5).getTime();

it.each<[ZizuMoment, WaterGlance, title: string, line: string]>([
  [{ kind: 'thirsty', sinceMin: 179 }, some, 'Time for a glass', '2 hours since your last glass.'],
  [{ kind: 'thirsty', sinceMin: null }, nothing, 'Time for a glass', 'How about your first glass'],
  [{ kind: 'drank' }, some, 'Ahh', '3 of your 8 glasses today. Cheers!'],
  [{ kind: 'drank' }, { ...nothing, glasses: 1 }, 'Ahh', '1 glass today. Cheers!'],
  [{ kind: 'hungry', meal: 'lunch' }, nothing, 'Lunchtime?', "Let's log it."],
  [{ kind: 'bedtime', asleep: false, bed }, nothing, 'Almost bedtime', 'Bedtime at 22:05.'],
  [{ kind: 'bedtime', asleep: true, bed }, nothing, 'Sleep well', 'See you when you wake up.'],
])('says in the moment %j with %j: %s %s', (moment, water, title, line) => {
  const said = momentWords(moment, water, translatorFor('en'));
  expect(said.title).toContain(title);
  expect(said.line).toContain(line);
});
