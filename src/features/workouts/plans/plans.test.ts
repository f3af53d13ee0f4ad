/*
 * Checks how wire records of exercises, plans and programs are read, and then how a plan's
 * figures, edits and query key follow from it. The reading cases put odd fields into a record and
 * expect a default, a dropped entry or null. The later cases build plans from the shared test
 * records, change them and compare the outcome, so their sums and orders rest on what those
 * records hold.
 */
import { expect, it } from 'vitest';
import { coverImage, parseExercise, poses } from '../exercises/records';
import { vocabLabel } from '../exercises/vocabulary';
import { shownPlan } from '../preview/shown-plan';
import { parseProgramDetail } from '../programs/records';
import { testExercise, testPlan, wireExercise, wireItem } from '../test-records';
import { DEFAULT_WORKOUT_SETTINGS } from '../training/settings';
import { appendExercises, removeItem, swapExercise } from './edits';
import { exerciseIdsOf, levelBars, planKcal, planStats } from './figures';
import { type PlanCircumstances, planQueryKey } from './keys';
import { parseItem, parsePlan } from './records';
import { DEFAULT_PLAN_OPTIONS, feelOptions, optionsFor, TODAY } from './request';

// One bad field is enough to lose the whole exercise: a capitalised difficulty, an empty
// instruction, a number among the muscles or a blank id.
it.each([
  { difficulty: 'Beginner' },
  { instructions: [''] },
  { primary_muscles: [1] },
  { id: ' ' },
])('drops an exercise with %j', (fields) =>
  expect(parseExercise(wireExercise('a', fields))).toBeNull(),
);

// With start and peak there are two poses, and main is left out. Without a peak main is the one
// pose, though start still gives the cover. In the last row the scheme, the path and the leading
// space each disqualify a picture.
it.each([
  [
    { start: '/media/exercises/s', peak: 'https://p', main: 'https://m' },
    'start peak',
    '/media/exercises/s',
  ],
  [{ start: 'https://s', main: 'https://m' }, 'main', 'https://s'],
  [{ start: 'http://s', peak: '/v1/me', main: ' https://m' }, '', null],
])('finds poses and cover in %j', (images, names, cover) => {
  const exercise = testExercise('a', { images });
  expect(
    poses(exercise)
      .map(({ pose }) => pose)
      .join(' '),
  ).toBe(names);
  expect(coverImage(exercise)).toBe(cover);
});

// Reps win over seconds, but reps of 0 are out of range, so there the 45 seconds count. Rest is
// checked before it is rounded: 30.5 becomes 31, while 600.4 is over 600 and costs the item.
// Numbers sent as text are not converted.
it.each([
  [
    { reps: 12, seconds: 45, rest_s: 30.5, sides: '2' },
    { reps: 12, seconds: null, restS: 31, sides: 1 },
  ],
  [
    { reps: 0, seconds: 45, rest_s: 0 },
    { reps: null, seconds: 45, restS: 0 },
  ],
  [{ reps: 8, rest_s: 600.4 }, null],
  [{ reps: '8' }, null],
])('reads the item %j', (fields, item) => {
  // A null row stays null through `&&` and so demands null; the others compare only the fields
  // they name.
  expect(parseItem(wireItem('a', fields))).toEqual(item && expect.objectContaining(item));
});

it('keeps what is usable of a plan and of a program', () => {
  // Only the last is usable: the second has no amount until reps are given.
  const items = [null, wireItem('a'), wireItem('b', { reps: 8 })];
  expect(parsePlan({ items, rounds: 11 })).toMatchObject({ rounds: 1, items: [{ reps: 8 }] });
  expect(parsePlan({ items: items.slice(0, 2) })).toBeNull();
  // The day sent as text is dropped and the others are sorted. A maximum of 15 minutes below the
  // minimum of 20 is raised to 20.
  const schedule = [{ day: 5 }, { day: '3' }, { day: 1, rest: true }];
  expect(
    parseProgramDetail({
      id: 'p',
      title: 'P',
      days: 5,
      minutes_min: 20,
      minutes_max: 15,
      schedule,
    }),
  ).toMatchObject({ minutesMax: 20, schedule: [{ day: 1, rest: true }, { day: 5 }] });
});

// Every plain object inherits `constructor`, so a lookup that did not ask for own keys would find
// a function here.
it('takes a key of every object for an unknown key', () => {
  expect(vocabLabel('muscles', 'constructor', 'fa')).toBe('constructor');
  expect(vocabLabel('equipment', 'hip_thrust', 'en')).toBe('hip thrust');
  expect([levelBars('constructor'), feelOptions('constructor')]).toEqual([1, {}]);
});

it('estimates with every round, and follows what joins and goes', () => {
  const plan = testPlan({ estimated_seconds: 325 });
  expect([planKcal(plan, 80), planKcal(plan, null)]).toEqual([30, null]);
  expect(planStats(testPlan())).toEqual({ minutes: 5, moves: 4 });

  const held = testExercise('held', { images: { main: 'https://m' }, is_unilateral: true });
  // `a` is in the plan already and is not added twice; the two new moves go in before the
  // cooldown.
  const longer = appendExercises(plan, [testExercise('a'), held, testExercise('c')]);
  expect(longer.items.slice(3)).toMatchObject([
    { sets: 2, reps: null, seconds: 30, sides: 2, restS: 15 },
    { sets: 2, reps: 10, seconds: null, sides: 1 },
    { role: 'cooldown' },
  ]);
  // The held move takes 2 sets of 2 sides of 30 seconds and one rest of 15, which is 135, and each
  // round counts it again.
  expect(longer.estimatedSeconds).toBe(325 + 2 * 135 + 2 * 75);
  expect(removeItem(removeItem(longer, 3), 3)).toEqual(plan);
  // The last main move cannot be removed: the very same plan comes back.
  const single = removeItem(plan, 1);
  expect(removeItem(single, 1)).toBe(single);
});

it('lets added moves come and go under an edited plan', () => {
  const fetched = testPlan();
  const [x, y, z] = [testExercise('x'), testExercise('y'), testExercise('z')];
  // From warm a b x y cool, the removal leaves a b x y cool, and the swap at 2 puts s in the place
  // of x.
  const swapped = swapExercise(
    removeItem(shownPlan(fetched, [x, y], null), 0),
    2,
    testExercise('s'),
  );
  const edit = { plan: swapped, fetched, addedIds: ['x', 'y'] };
  const shown = (...given: Parameters<typeof shownPlan>) =>
    exerciseIdsOf(shownPlan(...given)).join(' ');
  expect(shown(fetched, [x, y], edit)).toBe('a b s y cool');
  expect(shown(fetched, [x, z], edit)).toBe('a b s z cool');
  // An edit holds only for the fetched plan it was made on. An equal but new plan drops it.
  expect(shown(testPlan(), [x], edit)).toBe('warm a b x cool');
});

it('has one key for one plan, and another for a new day, setup or coach', () => {
  const coach = { on: false, bmi: false, bodyScan: false, recovery: false };
  const settings = DEFAULT_WORKOUT_SETTINGS;
  const usual: PlanCircumstances = { language: 'en', day: '2026-03-05', settings, coach };
  const key = planQueryKey(TODAY, DEFAULT_PLAN_OPTIONS, usual);
  // An empty `exclude` and a missing one must give the same key.
  expect(planQueryKey(TODAY, optionsFor('good', { exclude: [] }), usual)).toEqual(key);
  for (const change of [
    { day: '2026-03-06' },
    { settings: { ...settings, minutes: 60 } },
    { coach: { ...coach, bmi: true } },
  ]) {
    expect(planQueryKey(TODAY, DEFAULT_PLAN_OPTIONS, { ...usual, ...change })).not.toEqual(key);
  }
});
