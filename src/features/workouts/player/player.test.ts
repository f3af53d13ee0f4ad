import { expect, it } from 'vitest';
import { testPlan, wireItem } from '../test-records';
import { estimateKcal, musclesWorked, sessionMinutes } from '../training/figures';
import { initPlayer, type PlayerAction, type PlayerState, playerReducer } from './machine';
import { sessionOf } from './session';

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
  expect(state).toMatchObject({ phase: 'done', setsDone: [1, 4, 2, 1], active: [20, 150, 80, 30] });
  expect(play('previous pause 1', state)).toBe(state);

  const startedAt = new Date('2026-03-05T23:58');
  const source = { kind: 'program', programId: 'p', day: 3 } as const;
  const workout = { plan: state.plan, title: 'Legs', source, music: false };
  // The phone's clock has not moved.
  const session = sessionOf(workout, state, {
    id: 's',
    startedAt,
    now: startedAt,
    completed: true,
  });
  expect(session).toMatchObject({ localDate: '2026-03-05', programId: 'p', programDay: 3 });
  expect(session.exercises.map(({ setsPlanned }) => setsPlanned)).toEqual([1, 4, 2, 1]);
  expect([sessionMinutes(session), estimateKcal(session.exercises, 80)]).toEqual([5, 30]);
  expect(musclesWorked(session)).toEqual(['quadriceps']);
});

it.each([
  ['with a break', '2026-03-05T18:25', 25],
  ['the next morning, after it was left paused', '2026-03-06T07:00', 5],
])('counts the minutes of a run that is ended %s', (_, now, minutes) => {
  const state = play('300');
  const workout = { plan: state.plan, title: null, source: null, music: false };
  const startedAt = new Date('2026-03-05T18:00');
  const run = { id: 's', startedAt, now: new Date(now), completed: false };
  expect(sessionMinutes(sessionOf(workout, state, run))).toBe(minutes);
});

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
  expect(play('500 done', initPlayer(plan))).toMatchObject({
    index: 1,
    phase: 'work',
    remaining: null,
    active: [490],
  });
});
