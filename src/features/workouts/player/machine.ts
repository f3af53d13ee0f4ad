/*
 * Flattens a workout plan into steps, one side of one set apiece, and walks through them with a
 * pure reducer. Ticks and presses end in the same few helpers, which set phase, index and
 * countdown together. A step goes from ready to work, and then come a rest, another ready or
 * straight work, until the index passes the last step and the run is done. No clock is read here:
 * a tick stands for one second, so the caller has to keep that pace.
 */
import type { PlanItem, WorkoutPlan } from '../plans/records';
import type { Role } from '../plans/words';
import type { RestChoice } from './prefs';

export const READY_FIRST_S = 10;
export const READY_NEXT_S = 5;

/** One appearance of a plan's item in the order of the run. */
export type PlayerOccurrence = { item: number; round: number };

/** One side of one set. */
export type PlayerStep = PlayerOccurrence & { occurrence: number; set: number; side: number };

export type PlayerState = {
  plan: WorkoutPlan;
  steps: PlayerStep[];
  occurrences: PlayerOccurrence[];
  /** Of the current step; in a rest, of the one that follows it. */
  index: number;
  phase: 'ready' | 'work' | 'rest' | 'done';
  /** Seconds. Null while repetitions are done, which only "done" ends. */
  remaining: number | null;
  total: number | null;
  paused: boolean;
  elapsed: number;
  /** For each item of the plan: its seconds at work and at rest, and its sets. */
  active: number[];
  setsDone: number[];
  restOverride: RestChoice;
};

export type PlayerAction =
  | { type: 'tick' | 'done' | 'skip' | 'next' | 'previous' }
  | { type: 'pause'; paused: boolean }
  | { type: 'extend'; seconds: number }
  | { type: 'rest'; choice: RestChoice };

/**
 * Only the main part repeats, and rounds that are zero or missing count as one. Two rounds of
 * warm-up, a, b and cool-down run as warm-up, a, b, a, b, cool-down.
 */
export const occurrencesOf = ({ items, rounds }: WorkoutPlan): PlayerOccurrence[] => {
  const part = (role: Role, round: number) =>
    items.flatMap((one, item) => (one.role === role ? [{ item, round }] : []));
  return [
    ...part('warmup', 1),
    ...countTo(rounds || 1).flatMap((round) => part('main', round)),
    ...part('cooldown', 1),
  ];
};

/**
 * Sides change fastest: two sets of two sides give set 1 side 1, set 1 side 2, set 2 side 1, set 2
 * side 2. An item with no sets gives no step, but its occurrence keeps its number.
 */
export const stepsOf = (plan: WorkoutPlan): PlayerStep[] =>
  occurrencesOf(plan).flatMap(({ item, round }, occurrence) => {
    const { sets = 0, sides = 1 } = plan.items[item] ?? {};
    return countTo(sets).flatMap((set) =>
      countTo(sides).map((side) => ({ item, occurrence, round, set, side })),
    );
  });

export const initPlayer = (plan: WorkoutPlan, restOverride: RestChoice = null): PlayerState => {
  const steps = stepsOf(plan);
  return {
    plan,
    steps,
    occurrences: occurrencesOf(plan),
    index: 0,
    phase: steps.length > 0 ? 'ready' : 'done',
    remaining: READY_FIRST_S,
    total: READY_FIRST_S,
    paused: false,
    elapsed: 0,
    active: plan.items.map(() => 0),
    setsDone: plan.items.map(() => 0),
    restOverride,
  };
};

/** An action that changes nothing answers the very same state. */
export const playerReducer = (state: PlayerState, action: PlayerAction): PlayerState => {
  const step = currentStep(state);
  if (!step || state.phase === 'done') return state;
  const isWaiting = state.phase !== 'work';
  switch (action.type) {
    case 'tick':
      // While paused the very same object comes back, by which runReducer sees that nothing was
      // played.
      return state.paused ? state : tick(state, step);
    case 'done':
      return isWaiting ? state : complete(state, step);
    case 'skip':
      return isWaiting ? workAt(state, state.index) : state;
    case 'next':
      return readyAt(state, firstStepOf(state, step.occurrence + 1));
    case 'previous': {
      // From the middle of an occurrence this returns to its first step; pressed again during that
      // countdown, it goes to the occurrence before. Sets already counted stay counted.
      const isBeginning =
        state.phase === 'ready' && state.index === firstStepOf(state, step.occurrence);
      return readyAt(state, firstStepOf(state, step.occurrence - (isBeginning ? 1 : 0)));
    }
    case 'pause':
      return { ...state, paused: action.paused };
    case 'extend': {
      if (!isWaiting) return state;
      // Both numbers grow alike, so that the share left never exceeds the whole: 10 of 15 seconds
      // become 20 of 25.
      const remaining = (state.remaining ?? 0) + action.seconds;
      const total = (state.total ?? state.remaining ?? 0) + action.seconds;
      return { ...state, remaining, total };
    }
    case 'rest':
      return { ...state, restOverride: action.choice };
  }
};

export const currentStep = ({ steps, index }: PlayerState): PlayerStep | null =>
  steps[index] ?? null;

export const currentItem = (state: PlayerState): PlanItem | null => itemAt(state, state.index);

const tick = (before: PlayerState, step: PlayerStep): PlayerState => {
  // A rest is credited to the step after it, which is of the same item, because rests lie only
  // between sets of one occurrence. Ready seconds count in elapsed alone.
  const state = {
    ...before,
    elapsed: before.elapsed + 1,
    active: before.phase === 'ready' ? before.active : oneMoreAt(before.active, step.item),
    remaining: before.remaining === null ? null : before.remaining - 1,
  };
  if (state.remaining === null || state.remaining > 0) return state;
  return state.phase === 'work' ? complete(state, step) : workAt(state, state.index);
};

const complete = (before: PlayerState, step: PlayerStep): PlayerState => {
  const item = currentItem(before);
  // A set counts once, after its last side. An earlier side leads to a ready phase, which leaves
  // time to change over.
  const isSetDone = step.side === item?.sides;
  const state = isSetDone ? { ...before, setsDone: oneMoreAt(before.setsDone, step.item) } : before;
  const index = state.index + 1;
  // Past the last step the lookup gives undefined, which differs from the occurrence as well, so
  // that readyAt can end the run.
  if (!isSetDone || state.steps[index]?.occurrence !== step.occurrence) {
    return readyAt(state, index);
  }
  const rest = state.restOverride ?? item.restS;
  return rest > 0 ? enter(state, index, 'rest', rest) : workAt(state, index);
};

export const readyAt = (state: PlayerState, index: number): PlayerState =>
  index < state.steps.length
    ? enter(state, index, 'ready', index === 0 ? READY_FIRST_S : READY_NEXT_S)
    : enter(state, index, 'done', null);

const workAt = (state: PlayerState, index: number): PlayerState =>
  enter(state, index, 'work', itemAt(state, index)?.seconds ?? null);

/**
 * Pause and counters carry over, so a move made while paused leaves the new countdown standing
 * still.
 */
const enter = (
  state: PlayerState,
  index: number,
  phase: PlayerState['phase'],
  seconds: number | null,
): PlayerState => ({ ...state, index, phase, remaining: seconds, total: seconds });

/** Before the first occurrence it is the first step, after the last one past the last step. */
const firstStepOf = ({ steps }: PlayerState, occurrence: number): number =>
  steps.filter((step) => step.occurrence < occurrence).length;

const itemAt = ({ plan, steps }: PlayerState, index: number): PlanItem | null =>
  plan.items[steps[index]?.item ?? -1] ?? null;

/**
 * Copies the array, so that earlier states keep their own counts.
 */
const oneMoreAt = (counts: number[], at: number) => counts.with(at, (counts[at] ?? 0) + 1);

const countTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);
