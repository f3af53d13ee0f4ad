/*
 * Plays scripted presses and ticks through the player and checks where it stands and what session
 * comes out. The first tests drive the bare reducer with short scripts, in which time is nothing
 * but a number of ticks. The later ones go through the run with wall-clock times, since pausing by
 * itself, making up a rest and going on with an earlier session depend on the gaps between
 * actions. Expected numbers follow from the lengths in the test plan, so a change to that plan
 * shifts many of them.
 */
import { expect, it } from 'vitest';
import { testPlan, wireItem } from '../test-records';
import { estimateKcal, musclesWorked, sessionMinutes } from '../training/figures';
import type { WorkoutSession } from '../training/sessions';
import { initPlayer, type PlayerAction, type PlayerState, playerReducer } from './machine';
import { type Run, runReducer, sessionOf, startRun } from './run';

const LEGS = { title: 'Legs', source: { kind: 'program', programId: 'p', day: 3 } } as const;
/** The phone's clock has not moved. */
const ENDED = { now: new Date('2026-03-05T23:58'), isEnded: true };

const newRun = (at: string, left: WorkoutSession | null = null, plan = testPlan()) =>
  startRun(plan, { id: 's', now: new Date(at), restS: null, left });

/**
 * Actions that carry a value of their own; play sends other words as the bare type.
 */
const WORDS: Record<string, PlayerAction> = {
  pause: { type: 'pause', paused: true },
  extend: { type: 'extend', seconds: 10 },
  rest60: { type: 'rest', choice: 60 },
};

/** A number stands for so many ticks. */
const play = (script: string, from = initPlayer(testPlan())): PlayerState =>
  script
    .split(' ')
    .flatMap((word) =>
      Array(Number(word) || 1).fill(WORDS[word] ?? { type: Number(word) ? 'tick' : word }),
    )
    .reduce(playerReducer, from);

it('runs a plan of rounds and sides to its session', () => {
  expect(play('324').phase).toBe('work');
  const state = play('325');
  // The 325 ticks are 280 active seconds and 45 of getting ready: 10 before the first step and 5
  // before seven later ones. The 150 of the second item are four sets of 30 and a rest of 15 in
  // both rounds.
  expect(state).toMatchObject({ phase: 'done', setsDone: [1, 4, 2, 1], active: [20, 150, 80, 30] });
  // A finished run takes no more actions, and toBe checks that not even a copy is made.
  expect(play('previous pause 1', state)).toBe(state);

  const session = sessionOf(LEGS, { ...newRun('2026-03-05T23:58'), player: state }, ENDED);
  expect(session).toMatchObject({ localDate: '2026-03-05', programId: 'p', programDay: 3 });
  expect(session.exercises.map(({ setsPlanned }) => setsPlanned)).toEqual([1, 4, 2, 1]);
  expect([sessionMinutes(session), estimateKcal(session.exercises, 80)]).toEqual([5, 30]);
  expect(musclesWorked(session)).toEqual(['quadriceps']);
});

it.each([
  ['with a break', '2026-03-05T18:25', 25],
  ['the next morning, after it was left paused', '2026-03-06T07:00', 5],
])('counts the minutes of a run that is ended %s', (_, now, minutes) => {
  // Five minutes are played. Ended at 18:25, the other 20 count as a break and make 25; by the
  // next morning the gap exceeds the longest break and is dropped whole, which leaves 5.
  const run = { ...newRun('2026-03-05T18:00'), player: play('300') };
  expect(sessionMinutes(sessionOf(LEGS, run, { ...ENDED, now: new Date(now) }))).toBe(minutes);
});

// Steps 1 and 2 are two sets of one move, steps 3 and 4 two sides of one set. That is why "done"
// on step 1 leads to a rest with one set counted, and on step 3 to a ready phase with none.
it.each([
  ['2 extend', '0 ready 18/20', 0],
  ['done', '0 ready 10/10', 0],
  ['skip skip extend', '0 work 20/20', 0],
  ['pause 5', '0 ready 10/10', 0],
  ['next skip done', '2 rest 15/15', 1],
  ['next skip done rest60 skip done', '3 ready 5/5', 2],
  ['rest60 next skip done', '2 rest 60/60', 1],
  ['next next skip done', '4 ready 5/5', 0],
  ['next next skip done previous', '3 ready 5/5', 0],
  ['next skip done previous previous', '0 ready 10/10', 1],
  ['3 previous', '0 ready 10/10', 0],
  ['next next next next next next', '10 done null/null', 0],
])('after "%s" stands at %s with %i sets', (script, place, sets) => {
  const { index, phase, remaining, total, setsDone } = play(script);
  expect(`${index} ${phase} ${remaining}/${total}`).toBe(place);
  expect(setsDone.reduce((sum, count) => sum + count)).toBe(sets);
});

it('waits for "done" in repetitions, and goes straight on where there is no rest', () => {
  const plan = testPlan({ rounds: 1, items: [wireItem('a', { sets: 2, reps: 8, rest_s: 0 })] });
  // Ten ticks go to the first countdown and 490 to the repetitions, which no number of ticks can
  // end.
  expect(play('500 done', initPlayer(plan))).toMatchObject({
    index: 1,
    phase: 'work',
    remaining: null,
    active: [490],
  });
});

/** Ticks up to a time, as a page does that is not put to sleep, and then presses. */
const live = (run: Run, until: string, ...pressed: PlayerAction[]): Run => {
  // Starts at the last move, not at the last tick. For a run that has paused by itself, old
  // seconds are therefore sent again, which the paused player ignores.
  const from = run.movedMs;
  const nowMs = new Date(until).getTime();
  const ticks = Array.from({ length: (nowMs - from) / 1000 }, (_, second) => ({
    type: 'tick' as const,
    nowMs: from + (second + 1) * 1000,
  }));
  return [...ticks, ...pressed.map((action) => ({ ...action, nowMs }))].reduce(runReducer, run);
};

it.each([
  ['Done', { type: 'done' }, { index: 1, phase: 'rest' }],
  ['Resume', { type: 'pause', paused: false }, { index: 0, phase: 'work' }],
  ['the next move', { type: 'next' }, { index: 3, phase: 'ready' }],
] as const)('pauses when it is forgotten on repetitions, until "%s"', (_, pressed, place) => {
  const items = [wireItem('a', { sets: 3, reps: 8 }, 4), wireItem('b', { reps: 8 })];
  const start = newRun('2026-03-05T18:00', null, testPlan({ rounds: 1, items }));
  const forgotten = live(start, '2026-03-05T21:00');
  // Work begins at 18:00:10. The tick at 18:05:10 reaches the five minutes and pauses before it is
  // counted, hence 299 and not 300.
  expect(forgotten.player).toMatchObject({ paused: true, active: [299, 0] });
  const back = live(forgotten, '2026-03-05T21:00', pressed);
  expect(back.player).toMatchObject({ ...place, paused: false });
  const session = sessionOf(LEGS, back, { now: new Date('2026-03-05T21:02'), isEnded: true });
  // Counted are 18:00 to 18:05:10 and the two minutes after the return, 7:10 together; the hours
  // between have moved the start of counting on.
  expect(sessionMinutes(session)).toBe(7);

  // A page that was asleep meanwhile finds out when it wakes.
  const asleep = runReducer(start, { type: 'skip', nowMs: start.movedMs });
  // No tick came in between, so the press itself first pauses the run as of minute 5, then wakes
  // it and takes effect.
  const awake = runReducer(asleep, { ...pressed, nowMs: start.movedMs + 40 * 60_000 });
  const now = new Date(awake.movedMs);
  expect(sessionMinutes(sessionOf(LEGS, awake, { now, isEnded: true }))).toBe(5);
});

it('counts little of a long absence in a rest', () => {
  const items = [wireItem('a', { sets: 3, reps: 8, rest_s: 60 })];
  const start = newRun('2026-03-05T18:00', null, testPlan({ rounds: 1, items }));
  const resting = live(start, '2026-03-05T18:01', { type: 'skip' }, { type: 'done' });
  expect(resting.player).toMatchObject({ phase: 'rest', remaining: 60 });
  const nowMs = new Date('2026-03-05T18:41').getTime();
  const back = runReducer(resting, { type: 'tick', nowMs });
  // Of the 60 seconds 49 are made up and the tick itself takes one more, which leaves the last 10.
  expect(back.player.remaining).toBe(10);
  const session = sessionOf(LEGS, back, { now: new Date(nowMs), isEnded: true });
  // Of the 40 minutes away, the rest of one minute and five more count. With the minute before,
  // that makes 7.
  expect(sessionMinutes(session)).toBe(7);
});

it('goes on where it was left, and after a longer break from its warm-up', () => {
  const plan = testPlan();
  const first = live(newRun('2026-03-05T18:00'), '2026-03-05T18:01:15');
  const left = sessionOf(LEGS, first, { now: new Date('2026-03-05T18:02'), isEnded: false });
  expect(left.left).not.toBeNull();
  const again = newRun('2026-03-05T18:50', left);
  // It was left in the rest before this step, but begins with a countdown. The 120 seconds are 75
  // played and a break of 45.
  expect(again.player).toMatchObject({ index: first.player.index, phase: 'ready', elapsed: 120 });
  const ended = sessionOf(LEGS, live(again, '2026-03-05T18:55', { type: 'next' }), {
    now: new Date('2026-03-05T18:55'),
    isEnded: true,
  });
  expect(ended).toMatchObject({ id: left.id, startedAt: left.startedAt, left: null });
  expect(ended.exercises.map(({ setsDone }) => setsDone)).toEqual([1, 4, 2, 1]);
  // Two minutes from the first part and five from the second; the 48 between them are left out.
  expect(sessionMinutes(ended)).toBe(7);

  // The longer break sends the player back to the first step, yet the sets done before are kept.
  expect(newRun('2026-03-05T20:00', left).player).toMatchObject({
    index: 0,
    setsDone: [1, 1, 0, 0],
  });
  // The first two moves are gone from this plan, but what was done of them is still listed, ahead
  // of the plan's own items.
  const others = { ...plan, items: plan.items.slice(2) };
  const changed = sessionOf(LEGS, newRun('2026-03-05T18:50', left, others), ENDED);
  expect(changed.exercises.map(({ id, setsDone }) => `${id} ${setsDone}`)).toEqual([
    'warm 1',
    'a 1',
    'b 0',
    'cool 0',
  ]);
});
