/*
 * Runs requests through the whole planner, from parsing over the brief to the finished items, and
 * checks the result with the same `brokenRules` that the planner ranks its own tries by. Because
 * of that, a separate test damages a good plan in known ways to show that the checker notices. The
 * broad test crosses lists of partial requests, and smaller ones pin down the time estimate, the
 * aimed minutes, the split of the week and a nearly empty choice of moves.
 */
import { describe, expect, test } from 'vitest';
import { FOCUSES } from '@/features/workouts/plans/words';
import { EQUIPMENT } from '@/features/workouts/training/settings';
import { alternativesOf } from '../finding';
import { MOVES, moveById } from '../library';
import { PROGRAMS, QUICK_SESSIONS } from '../programs';
import { PlanRequest } from '../requests';
import { planSession } from '.';
import { briefOf } from './brief';
import { type Item, secondsOf } from './plan';
import { brokenRules } from './rules';

type Asked = Partial<PlanRequest>;

/**
 * Three training days make every day a whole-body day, so a case has a theme only if it asks for a
 * focus or other days.
 */
const USUAL = {
  minutes: 30,
  place: 'home',
  equipment: ['body_weight'],
  days: [0, 2, 4],
  day_index: 0,
};
const FEELS: Asked[] = [{}, { intensity: 'harder' }, { intensity: 'easier', light: true }];
const SETTINGS: Asked[] = [
  ...EQUIPMENT.map((piece): Asked => ({ equipment: [piece] })),
  { equipment: [...EQUIPMENT] },
  { place: 'gym' },
];
/**
 * In a week of four days the indexes 1, 2 and 3 are the push, pull and legs days, which gives each
 * day type a theme without any focus.
 */
const THEMES: Asked[] = [
  ...FOCUSES.map((focus) => ({ focus })),
  ...[1, 2, 3].map((day_index) => ({ days: [0, 1, 3, 4], day_index })),
];
/**
 * The empty entry stands twice so that two of five cases in turn keep both warm-up and cool-down.
 */
const FRAMES: Asked[] = [
  {},
  {},
  { warmup: false },
  { cooldown: false },
  { warmup: false, cooldown: false },
];

const plan = (asked: Asked) => {
  const request = PlanRequest.parse({ ...USUAL, ...asked });
  const brief = briefOf(request);
  const items = planSession(brief);
  const main = items.filter(({ role }) => role === 'main').map(({ move }) => move);
  return { request, brief, items, main };
};
/**
 * Every combination of one entry from each list: lists of 2 and 3 give 6. Where two entries set
 * the same field, the later list wins.
 */
const crossed = (...lists: Asked[][]): Asked[] =>
  lists.reduce((all, list) => all.flatMap((one) => list.map((other) => ({ ...one, ...other }))));

describe('every plan keeps the rules, and so does the next one without its moves', () => {
  // Rest days are left out, since `briefOf` throws for them. The index is taken before that, so
  // the remaining days keep their true numbers, counted from 1.
  const programDays = PROGRAMS.flatMap(({ id, days }) =>
    days.flatMap((day, index) => (day ? { program: id, program_day: index + 1 } : [])),
  );
  const quick = QUICK_SESSIONS.map(({ id }) => ({ quick: id }));
  test.each([
    ...[15, 20, 30, 45, 60].map(
      (minutes) => [`${minutes} minutes`, crossed([{ minutes }], SETTINGS, THEMES, FEELS)] as const,
    ),
    ['program days', crossed(programDays, FEELS)] as const,
    ['quick sessions', crossed(quick, FEELS, FRAMES)] as const,
  ])('%s', (_, cases) => {
    const swappable: boolean[] = [];
    for (const [index, each] of cases.entries()) {
      // `each` comes after the frame, so a case with its own `warmup` or `cooldown` keeps it. The
      // seed differs from case to case but is the same in every run, so a failure can be repeated.
      const asked = { ...FRAMES[index % FRAMES.length], ...each, seed: 202603050 + index };
      const first = plan(asked);
      // Excludes the warm-ups and stretches of the first plan as well, so all three parts have to
      // find other moves.
      const next = plan({ ...asked, exclude: first.items.map(({ move }) => move.id) });
      for (const { request, brief, items, main } of [first, next]) {
        // A brief without a theme passes with any main move, but an empty main block fails either
        // way.
        const hasTheme = main.some((move) => brief.theme?.includes(move) ?? true);
        expect([brokenRules(brief, items), hasTheme], JSON.stringify(request)).toEqual([[], true]);
      }
      swappable.push(...first.main.map((move) => alternativesOf(move, first.request).length > 0));
    }
    // Some moves may have no alternative, so this asks for a share over all main moves of the
    // first plans and not for each one.
    expect(swappable.filter(Boolean).length / swappable.length).toBeGreaterThan(0.9);
  });
});

test('the checker names what is wrong with a plan', () => {
  // `crunches` is excluded here so that putting it back below breaks a rule.
  const { brief, items } = plan({ equipment: ['dumbbell'], exclude: ['crunches'] });
  const firstMain = items.findIndex(({ role }) => role === 'main');
  // `with` copies the list, so one damaged plan does not leak into the next case.
  const changed = (change: Partial<Item>) =>
    items.with(firstMain, { ...items[firstMain]!, ...change });
  const without = (drop: (item: Item) => boolean) => items.filter((item) => !drop(item));
  const hard = MOVES.filter(({ level, needs }) => level === 'intermediate' && needs.length === 0);
  const cases: [string, Item[]][] = [
    ['length', items.map((item) => ({ ...item, sets: 4, restS: 90 }))],
    ['allowed', changed({ move: moveById('crunches') })],
    ['allowed', changed({ move: moveById('dumbbell-bench-press') })],
    ['once', [...items, items[0]!]],
    ['warmup', without(({ role }) => role === 'warmup')],
    ['cooldown', without(({ role }) => role === 'cooldown')],
    ['amounts', changed({ sets: 5 })],
    ['amounts', changed({ restS: 20 })],
    [
      'level',
      items.map((item, at) => (item.role === 'main' ? { ...item, move: hard[at]! } : item)),
    ],
    ['order', changed({ move: moveById('glute-bridge') })],
    ['pull', without(({ move }) => move.group === 'pull')],
    ['equipment', without(({ move }) => move.needs.length > 0)],
  ];
  // One change may break several rules at once, so the expected one only has to be among them.
  for (const [rule, broken] of cases) expect(brokenRules(brief, broken)).toContain(rule);
});

test('the estimate is what the player takes, countdowns included', () => {
  const item = (id: string, role: Item['role'], sets: number, amount: number): Item => ({
    move: moveById(id)!,
    role,
    sets,
    amount,
    restS: 15,
  });
  // With two rounds the main moves count twice, warm-up and cool-down once. Only the push-ups have
  // a second set, so their rest of 15 seconds adds 30 in all and the other rests add nothing.
  const items = [
    item('wall-sit', 'warmup', 1, 20),
    item('push-up', 'main', 2, 10),
    item('side-plank', 'main', 1, 20),
    item('sphinx', 'cooldown', 1, 30),
  ];
  expect(secondsOf(items, 2)).toBe(325);
});

// The first two start from 30 and 60 minutes: two thirds are 20 and 40, the latter cut to 25. The
// program day keeps its own 15 although 30 are asked for, and the quick session is shortened
// because `light` was sent.
test.each<[Asked, number]>([
  [{ light: true }, 20],
  [{ intensity: 'easier', minutes: 60 }, 25],
  [{ focus: 'mobility', minutes: 45 }, 20],
  [{ program: 'first-steps-30', program_day: 8 }, 15],
  [{ quick: 'full-body', light: true }, 10],
])('%j aims at %i minutes', (asked, minutes) => {
  expect(plan(asked).brief.aimSeconds).toBe(minutes * 60);
});

test.each([1, 2, 3, 4, 5, 6, 7])('a week of %i days leaves nothing out', (count) => {
  const days = [0, 1, 2, 3, 4, 5, 6].slice(0, count);
  const types = days.map((day_index) => plan({ days, day_index }).brief.dayType);
  for (const type of ['push', 'pull', 'legs']) {
    // A whole-body day counts for all three types. Up to three days are all of that kind, so each
    // type must come up every day; from four on, twice a week is enough.
    const times = types.filter((each) => each === type || each === 'full_body').length;
    expect(times).toBeGreaterThanOrEqual(count <= 3 ? count : 2);
  }
});

// The warm-ups and stretches are excluded too, so the rules must accept a plan without a frame
// when nothing is left to fill it.
test('with nearly all moves excluded it plans what is left', () => {
  const exclude = MOVES.map(({ id }) => id).filter((id) => id !== 'plank');
  const { brief, items, main } = plan({ exclude });
  expect(main.map(({ id }) => id)).toEqual(['plank']);
  expect(brokenRules(brief, items)).toEqual([]);
});
