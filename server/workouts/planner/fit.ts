/** Makes a whole session of given main moves: its frame, its order and its amounts. */
import { type Move, STRENGTH_GROUPS } from '../library';
import type { Brief, Role } from './brief';
import { chooseFrame } from './choose';
import { type Item, secondsOf } from './plan';
import { LIMITS, type Range, TIME_TOLERANCE } from './rules';

/** `cost` is low for a session that ends on time with the usual sets, amounts and rests. */
export type Fitted = { items: Item[]; cost: number };

const REST_STEP_S = 15;
const SHORT_SESSION_S = 1200;
/** Where between their least and most the amounts lie. */
const EFFORTS = [0.5, 0, 1];

export const fitSession = (brief: Brief, moves: Move[]): Fitted => {
  const { rounds, aimSeconds } = brief;
  const limits = LIMITS[brief.style];
  const isShort = aimSeconds <= SHORT_SESSION_S;
  const frame = (role: Exclude<Role, 'main'>, amount: number): Item[] =>
    ordered(chooseFrame(brief, role, moves)).map((move) => ({
      move,
      role,
      sets: 1,
      amount,
      restS: 0,
    }));
  const warmup = frame('warmup', isShort ? 8 : 10);
  const cooldown = frame('cooldown', isShort ? 20 : 30);
  const main = ordered(moves);
  const usual = isShort ? { sets: 2, restS: 45 } : { sets: 3, restS: 60 };

  // A circuit goes on to the next move after each set.
  const choices = (rounds > 1 ? [1] : steps(limits.sets, 1)).flatMap((sets) =>
    steps(limits.restS, REST_STEP_S).flatMap((restS) =>
      EFFORTS.map((effort): Fitted => {
        const block = main.map((move): Item => {
          const amount = move.isHeld
            ? between(limits.seconds, effort, 5)
            : between(limits.reps, effort, 1);
          return { move, role: 'main', sets, amount, restS };
        });
        const items = [...warmup, ...block, ...cooldown];
        const miss = Math.abs(secondsOf(items, rounds) / aimSeconds - 1);
        const unusual =
          Math.abs(sets - usual.sets) + Math.abs(restS - usual.restS) / 30 + Math.abs(effort - 0.5);
        return { items, cost: (miss > TIME_TOLERANCE ? 1000 : 40) * miss + unusual };
      }),
    ),
  );
  return choices.reduce((a, b) => (b.cost < a.cost ? b : a));
};

/** The groups take turns, the large muscles first, and nobody has to get up from the floor again. */
const ordered = (moves: Move[]): Move[] => {
  const groups: readonly string[] = STRENGTH_GROUPS;
  const turn = (move: Move) =>
    moves
      .filter(({ group, isOnFloor }) => group === move.group && isOnFloor === move.isOnFloor)
      .indexOf(move);
  return moves.toSorted(
    (a, b) =>
      Number(a.isOnFloor) - Number(b.isOnFloor) ||
      turn(a) - turn(b) ||
      groups.indexOf(a.group) - groups.indexOf(b.group),
  );
};

export const steps = ([least, most]: Range, step: number): number[] =>
  Array.from({ length: (most - least) / step + 1 }, (_, index) => least + index * step);

const between = ([least, most]: Range, share: number, step: number): number =>
  Math.round((least + (most - least) * share) / step) * step;
