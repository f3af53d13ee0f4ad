/*
 * Pins the garden's rules at their borders: growth, wilting, leaves, gifts, hours of the day and
 * the stored list of picked leaves. Most cases call the pure functions with a fixed today. The
 * flight and storage cases use a phone database, where `addPicked` writes through the local texts
 * and `readPicked` reads the result back.
 */
import { expect, it } from 'vitest';
import { createLocalTexts } from '@/data/local-texts';
import { openPhoneDatabase } from '@/data/sync/test-phone';
import { addDays } from '@/platform/time';
import type { GardenDay } from './days';
import {
  dayPart,
  daysToNextStage,
  giftsFor,
  leavesOf,
  needsCare,
  shownStage,
  stageOf,
  wiltOf,
} from './rules';
import { addPicked, readPicked } from './store';
import type { GardenKind } from './vocabulary';

const TODAY = '2026-03-05';

const day = (localDate: string, ...kinds: GardenKind[]): GardenDay => ({
  localDate,
  kinds: new Set(kinds),
});

// The columns are days, stage, days missing to the next stage, and the stage shown when fully
// wilted. Stage 1 stays 1 there, since a wilted place never looks empty.
it.each([
  [0, 0, 1, 0],
  [2, 1, 1, 1],
  [3, 2, 4, 1],
  [7, 3, 7, 2],
  [29, 4, 1, 3],
  [30, 5, null, 4],
])('grows in %i days to stage %i', (days, stage, missing, wilted) => {
  expect([stageOf(days), daysToNextStage(days)]).toEqual([stage, missing]);
  expect([shownStage(stage, 1), shownStage(stage, 2)]).toEqual([stage, wilted]);
});

it.each([
  ['water', [3, 4, 6, 7], [0, 1, 1, 2]],
  ['workout', [7, 8, 14, 15], [0, 1, 1, 2]],
  ['weight', [14, 15, 28, 29], [0, 1, 1, 2]],
  ['dose', [400], [0]],
] as const)('lets %s wilt by its own grace', (kind, gaps, levels) => {
  // A log dated in the future waters nothing.
  const levelAfter = (gap: number) =>
    wiltOf([day(addDays(TODAY, -gap), kind), day('2026-03-06', kind)], TODAY)[kind];
  // Both borders are exclusive: water with a grace of 3 is fine at 3 days, droops from 4 to 6 and
  // is wilted at 7.
  expect(gaps.map(levelAfter)).toEqual(levels);
});

it('lists the most wilted first, and nothing that was never logged', () => {
  const days = [
    day('2025-03-05', 'dose'),
    day('2026-02-04', 'weight'),
    day('2026-02-25', 'workout'),
    day('2026-02-26', 'food'),
    day('2026-03-01', 'water'),
    day('2026-03-02', 'checkin'),
  ];
  // Food (7 days, grace 3) and weight (29 days, grace 14) are past twice their grace; water and
  // workout are past it once. Equal levels keep the order of `GARDEN_KINDS`.
  expect(needsCare(wiltOf(days, TODAY))).toEqual(['food', 'weight', 'water', 'workout']);
});

it.each([
  ['2026-03-04', [], [], 0],
  ['2026-03-05', [], ['water', 'sleep'], 0],
  ['2026-03-06', ['2026-03-05|water', '2026-03-06|dose'], ['sleep'], 1],
  ['2026-03-07', [], [], 2],
])('keeps the leaves of 03-05 waiting for two days: %s', (today, picked, kinds, total) => {
  // The kinds are given as sleep, water but come back in the order of `GARDEN_KINDS`. The picked
  // dose of 03-06 matches no leaf and adds nothing to the total.
  const leaves = leavesOf([day(TODAY, 'sleep', 'water')], today, new Set(picked));
  expect(leaves.waiting.map(({ id }) => id)).toEqual(kinds.map((kind) => `${TODAY}|${kind}`));
  expect(leaves.total).toBe(total);
});

it.each([
  [0, 0, { id: 'bench', leaves: 5, missing: 5 }],
  [12, 2, { id: 'birdhouse', leaves: 25, missing: 13 }],
  [89, 5, { id: 'fountain', leaves: 90, missing: 1 }],
  [90, 6, null],
])('opens the gifts of %i leaves', (total, opened, next) => {
  expect(giftsFor(total).opened).toHaveLength(opened);
  expect(giftsFor(total).next).toEqual(next);
});

it('keeps picked leaves and the gift they opened through a flight west into yesterday', () => {
  const db = openPhoneDatabase();
  const yesterday = '2026-03-04';
  const texts = createLocalTexts(db);
  const days = [day('2026-03-03', 'dose'), day(yesterday, 'water', 'food')];
  const pickAll = (today: string) => {
    // The total is read before this round's picking, so the first call returns 0 although it picks
    // three leaves.
    const { waiting, total } = leavesOf(days, today, new Set(readPicked(db)));
    for (const { id } of waiting) addPicked(texts, id, today);
    return [waiting.length, total];
  };
  expect(pickAll(yesterday)).toEqual([3, 0]);
  days.push(day(TODAY, 'water', 'dose', 'sleep'));
  expect(pickAll(TODAY)).toEqual([3, 3]);
  for (const today of [yesterday, TODAY]) {
    // The total of 6 is the one leaf of 03-03, old enough to count by itself, plus five picked
    // ones. It holds on both dates, and picking a leaf again adds nothing.
    expect(pickAll(today)).toEqual([0, 6]);
    addPicked(texts, `${yesterday}|water`, today);
  }
});

it('divides the hours', () => {
  // Each part begins at its own hour: 5, 8, 17 and 20. Hour 4 comes before them all and falls back
  // to night.
  expect([4, 5, 7, 8, 16, 17, 19, 20].map(dayPart).join(' ')).toBe(
    'night dawn dawn day day dusk dusk night',
  );
});

it.each(['not json', '{"a":1}', '[1,null]'])('stores picked leaves over %s', (stored) => {
  const db = openPhoneDatabase();
  const texts = createLocalTexts(db);
  texts.set('garden.picked', stored);
  addPicked(texts, '2026-03-05|water', TODAY);
  addPicked(texts, '2026-03-05|water', TODAY);
  addPicked(texts, '2026-03-06|food', '2026-03-06');
  expect(readPicked(db)).toEqual(['2026-03-05|water', '2026-03-06|food']);
  addPicked(texts, '2026-03-07|dose', '2026-03-07');
  // Picking on 03-07 drops ids from before 03-06. The ids start with their date, so comparing them
  // as text is enough.
  expect(readPicked(db)).toEqual(['2026-03-06|food', '2026-03-07|dose']);
});
