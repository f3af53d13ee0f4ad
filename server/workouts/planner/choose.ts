/** Which moves a plan holds. */
import { createHash } from 'node:crypto';
import type { Move } from '../library';
import type { Brief } from './brief';
import { FRAME_MOVES, isIntermediate, mostIntermediate, quotasOf } from './rules';

/** Of a session with a theme, so much at most is about it. */
const THEME_SHARE = 0.75;
/** So short a session has hardly time to do a move once for each side. */
const BOTH_SIDES_BELOW_S = 500;

/** The same brief with its moves in another order, which depends on seed and attempt alone. */
export const shuffled = (brief: Brief, attempt: number): Brief => {
  const shuffle = (moves: Move[]) =>
    moves
      .map((move) => ({
        move,
        rank: createHash('sha256')
          .update(`${brief.seed} ${attempt} ${move.id}`)
          .digest()
          .readUInt32BE(),
      }))
      .sort((a, b) => a.rank - b.rank)
      .map(({ move }) => move);
  const { warmup, main, cooldown } = brief.allowed;
  return {
    ...brief,
    allowed: { warmup: shuffle(warmup), main: shuffle(main), cooldown: shuffle(cooldown) },
  };
};

/** One after the other, always the move that serves the rules best and repeats the least. */
export const chooseMain = (brief: Brief, size: number): Move[] => {
  const { theme, allowed } = brief;
  const quotas = quotasOf(brief, size);
  // Half of a small theme is left for the next plan.
  const themeSize = theme ? Math.ceil(Math.min(theme.length / 2, size * THEME_SHARE)) : 0;
  const chosen: Move[] = [];
  const count = (fits: (move: Move) => boolean) => chosen.filter(fits).length;

  while (chosen.length < size) {
    const open = quotas.filter(
      (quota) => count((move) => quota.moves.includes(move)) < quota.count,
    );
    const isLevelFull = count(isIntermediate) >= mostIntermediate(brief, size);
    const themeWorth = count((move) => !!theme?.includes(move)) < themeSize ? 50 : -500;
    const worth = (move: Move) =>
      (isLevelFull && isIntermediate(move) ? -10_000 : 0) +
      100 * open.filter((quota) => quota.moves.includes(move)).length +
      (theme?.includes(move) ? themeWorth : 0) -
      3 * count(({ group }) => group === move.group) -
      2 * count((other) => other.primaryMuscles[0] === move.primaryMuscles[0]) -
      (move.isOneSided && brief.aimSeconds < BOTH_SIDES_BELOW_S ? 5 : 0);
    const next = best(allowed.main, chosen, worth);
    if (!next) break;
    chosen.push(next);
  }
  return chosen;
};

/** The warm-ups or stretches, first those for the muscles that the main block works. */
export const chooseFrame = (brief: Brief, role: 'warmup' | 'cooldown', main: Move[]): Move[] => {
  const [least, most] = FRAME_MOVES;
  const isStretchingAlready = brief.style === 'mobility';
  const size = isStretchingAlready
    ? least
    : Math.min(most, least + Math.floor(brief.aimSeconds / 1300));
  const uncovered = new Set(main.flatMap((move) => move.primaryMuscles));
  const chosen: Move[] = [];
  while (chosen.length < size) {
    const next = best(brief.allowed[role], [...main, ...chosen], (move) =>
      Number(move.primaryMuscles.some((muscle) => uncovered.has(muscle))),
    );
    if (!next) break;
    for (const muscle of next.primaryMuscles) uncovered.delete(muscle);
    chosen.push(next);
  }
  return chosen;
};

/** The first of those that are worth the most. */
const best = (moves: Move[], taken: Move[], worth: (move: Move) => number): Move | undefined => {
  const free = moves.filter((move) => !taken.includes(move));
  const worths = free.map(worth);
  return free[worths.indexOf(Math.max(...worths))];
};
