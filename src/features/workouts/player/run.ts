import { type DayKey, dayOf, MINUTE_MS } from '@/platform/time';
import { exerciseIdsOf, itemPasses } from '../plans/figures';
import type { WorkoutPlan } from '../plans/records';
import type { ActiveWorkout } from '../service';
import {
  isShortBreak,
  LONGEST_BREAK_MS,
  type SessionExercise,
  type WorkoutSession,
} from '../training/sessions';
import {
  initPlayer,
  type PlayerAction,
  type PlayerState,
  type PlayerStep,
  playerReducer,
  readyAt,
} from './machine';
import type { RestChoice } from './prefs';

/** Nobody repeats one move for longer: whoever has not pressed "done" by then has gone. */
export const LONGEST_SET_MS = 5 * MINUTE_MS;

/** What is left of a rest for whoever comes back to it late. */
const LAST_REST_S = 10;

/** The player by the clock on the wall, from its start to the session that is stored. */
export type Run = {
  /** However often it is saved, and in however many parts it is done, it is one session. */
  id: string;
  startedAt: string;
  localDate: DayKey;
  player: PlayerState;
  /** What an earlier part of the workout did that is not in this plan. */
  earlier: SessionExercise[];
  /** The workout lasts from here. Time that is no part of it moves this on. */
  countsFromMs: number;
  /** When the person last pressed something, or the player went on by itself. */
  movedMs: number;
  /** The last press or tick. */
  latestMs: number;
  /** Set when the player has paused by itself: until somebody comes back, no time counts. */
  aloneFromMs: number | null;
};

type Start = { id: string; now: Date; restS: RestChoice; left: WorkoutSession | null };

export const startRun = (plan: WorkoutPlan, { id, now, restS, left }: Start): Run => {
  const nowMs = now.getTime();
  const player = initPlayer(plan, restS);
  const run = {
    player,
    earlier: [],
    countsFromMs: nowMs,
    movedMs: nowMs,
    latestMs: nowMs,
    aloneFromMs: null,
  };
  if (!left) return { ...run, id, startedAt: now.toISOString(), localDate: dayOf(now) };

  const lastedMs = Date.parse(left.endedAt) - Date.parse(left.startedAt);
  const ids = exerciseIdsOf(plan);
  const done = ids.map((one) => left.exercises.find((exercise) => exercise.id === one));
  return {
    ...run,
    id: left.id,
    startedAt: left.startedAt,
    localDate: left.localDate,
    player: {
      ...readyAt(player, stepToGoOn(player, left, now)),
      elapsed: Math.round(lastedMs / 1000),
      active: done.map((exercise) => exercise?.activeSeconds ?? 0),
      setsDone: done.map((exercise) => exercise?.setsDone ?? 0),
    },
    earlier: left.exercises.filter((one) => isDone(one) && !ids.includes(one.id)),
    countsFromMs: nowMs - lastedMs,
  };
};

export const runReducer = (run: Run, action: PlayerAction & { nowMs: number }): Run => {
  const { type, nowMs } = action;
  const watched = { ...pauseWhenAlone(makeUpRest(run, nowMs), nowMs), latestMs: nowMs };
  if (type !== 'tick') {
    const present = comeBack(watched, nowMs);
    return { ...present, player: playerReducer(present.player, action), movedMs: nowMs };
  }
  const player = playerReducer(watched.player, action);
  if (player === watched.player) return watched;
  const { index, phase } = run.player;
  const hasMovedOn = player.index !== index || player.phase !== phase;
  return { ...watched, player, movedMs: hasMovedOn ? nowMs : run.movedMs };
};

export const anythingDone = ({ player, earlier }: Run): boolean =>
  earlier.length > 0 || player.setsDone.some(Boolean);

/** What is stored of a run, as far as it has come. */
export const sessionOf = (
  { title, source }: Pick<ActiveWorkout, 'title' | 'source'>,
  run: Run,
  { now, isEnded }: { now: Date; isEnded: boolean },
): WorkoutSession => {
  const { id, startedAt, localDate, player, earlier } = run;
  const { plan, phase, setsDone, active } = player;
  const program = source?.kind === 'program' ? source : null;
  const left = {
    source: JSON.stringify(source),
    at: now.toISOString(),
    step: nameOfStep(player, player.steps[player.index]),
  };
  return {
    id,
    startedAt,
    endedAt: new Date(Date.parse(startedAt) + lastedMs(run, now.getTime())).toISOString(),
    localDate,
    dayType: plan.dayType,
    source: plan.source,
    completed: phase === 'done',
    title,
    programId: program?.programId ?? null,
    programDay: program?.day ?? null,
    feel: null,
    left: isEnded ? null : left,
    exercises: [
      ...earlier,
      ...plan.items.map((item, index) => ({
        id: item.exercise.id,
        title: item.exercise.title,
        met: item.exercise.met,
        primaryMuscles: item.exercise.primaryMuscles,
        setsPlanned: item.sets * itemPasses(plan, item),
        setsDone: setsDone[index] ?? 0,
        activeSeconds: active[index] ?? 0,
      })),
    ],
  };
};

const isDone = ({ setsDone, activeSeconds }: SessionExercise) => setsDone > 0 || activeSeconds > 0;

/** Pauses count, up to the longest break. */
const lastedMs = ({ player, countsFromMs, aloneFromMs }: Run, nowMs: number): number => {
  const playedMs = player.elapsed * 1000;
  const breakMs = (aloneFromMs ?? nowMs) - countsFromMs - playedMs;
  // A clock that was set back meanwhile must not shorten the session.
  return playedMs + (breakMs > 0 && breakMs <= LONGEST_BREAK_MS ? breakMs : 0);
};

/**
 * A page that was away had no ticks, but whoever was away has rested. After that, no more of the time counts
 * than of a set.
 */
const makeUpRest = (run: Run, nowMs: number): Run => {
  const { phase, remaining, paused } = run.player;
  if (phase !== 'rest' || remaining === null || paused) return run;
  const passed = Math.floor((nowMs - run.latestMs) / 1000);
  // The tick of this second comes by itself.
  const missed = Math.min(passed, remaining - LAST_REST_S) - 1;
  let { player } = run;
  for (let second = 0; second < missed; second += 1)
    player = playerReducer(player, { type: 'tick' });
  const goneMs = nowMs - run.latestMs - remaining * 1000 - LONGEST_SET_MS;
  return { ...run, player, countsFromMs: run.countsFromMs + Math.max(0, goneMs) };
};

/** Only repetitions wait for the person; all else goes on by itself. */
const pauseWhenAlone = (run: Run, nowMs: number): Run => {
  const { phase, remaining, paused } = run.player;
  const isWaiting = phase === 'work' && remaining === null && !paused;
  if (!isWaiting || nowMs - run.movedMs < LONGEST_SET_MS) return run;
  const player = playerReducer(run.player, { type: 'pause', paused: true });
  return { ...run, player, aloneFromMs: run.movedMs + LONGEST_SET_MS };
};

const comeBack = (run: Run, nowMs: number): Run => {
  const { aloneFromMs, countsFromMs } = run;
  if (aloneFromMs === null) return run;
  return {
    ...run,
    player: playerReducer(run.player, { type: 'pause', paused: false }),
    countsFromMs: countsFromMs + nowMs - aloneFromMs,
    aloneFromMs: null,
  };
};

/** After a longer break the body is cold again, so that the workout begins with its warm-up. */
const stepToGoOn = (player: PlayerState, { left }: WorkoutSession, now: Date): number => {
  if (!left?.step || !isShortBreak(left, now)) return 0;
  return Math.max(
    0,
    player.steps.findIndex((step) => nameOfStep(player, step) === left.step),
  );
};

/** By its move, so that the step is found in a plan that was changed. */
const nameOfStep = ({ plan }: PlayerState, step: PlayerStep | undefined): string | null =>
  step ? [plan.items[step.item]?.exercise.id, step.round, step.set, step.side].join(' ') : null;
