/**
 * What every plan keeps, whoever chose its moves. Its people are mostly beginners who must keep
 * their muscle while they lose weight. A count, a share or the length may fall short only as far
 * as the excluded moves force it to.
 */
import { type Move, STRENGTH_GROUPS } from '../library';
import type { Brief, Role } from './brief';
import { type Item, secondsOf } from './plan';

export type Range = readonly [least: number, most: number];
type Limits = Record<'moves' | 'sets' | 'reps' | 'seconds' | 'restS', Range>;

export const LIMITS: Record<Brief['style'], Limits> = {
  easier: { moves: [4, 12], sets: [2, 2], reps: [6, 10], seconds: [15, 30], restS: [30, 90] },
  normal: { moves: [4, 12], sets: [2, 4], reps: [8, 12], seconds: [20, 40], restS: [30, 90] },
  harder: { moves: [4, 12], sets: [2, 4], reps: [12, 15], seconds: [40, 60], restS: [30, 90] },
  mobility: { moves: [4, 8], sets: [1, 3], reps: [0, 0], seconds: [20, 60], restS: [10, 10] },
};
/** How many warm-ups, and how many stretches at the end. */
export const FRAME_MOVES: Range = [2, 4];
export const TIME_TOLERANCE = 0.1;

/** At least `count` of the main moves must be among `moves`. */
export type Quota = { name: string; moves: Move[]; count: number };

export const isIntermediate = (move: Move): boolean => move.level === 'intermediate';

export const mostIntermediate = ({ style }: Brief, size: number): number =>
  style === 'normal' ? Math.floor(size / 3) : size;

/** What a main block of this size must hold. */
export const quotasOf = (brief: Brief, size: number): Quota[] => {
  const { theme, style, wantsEquipment, allowed } = brief;
  const quota = (name: string, fits: (move: Move) => boolean, wanted: number): Quota => {
    const moves = allowed.main.filter(fits);
    return { name, moves, count: Math.min(wanted, usable(brief, moves, size)) };
  };
  if (style === 'mobility') return [];
  const spread = theme
    ? [quota('theme', (move) => theme.includes(move), Math.ceil(Math.min(size, theme.length) / 2))]
    : STRENGTH_GROUPS.map((group) => quota(group, (move) => move.group === group, 1));
  const equipped = quota('equipment', (move) => move.needs.length > 0, Math.ceil(size / 3));
  return wantsEquipment ? [...spread, equipped] : spread;
};

/** The names of the rules that the plan breaks. */
export const brokenRules = (brief: Brief, items: readonly Item[]): string[] => {
  const { allowed, rounds, aimSeconds } = brief;
  const limits = LIMITS[brief.style];
  const movesOf = (role: Role) =>
    items.filter((item) => item.role === role).map(({ move }) => move);
  const main = movesOf('main');
  const spare = (role: Role) =>
    allowed[role].filter((move) => !items.some((item) => item.move === move));
  const isCounted = (role: Role, [least, most]: Range) =>
    within(movesOf(role).length, [spare(role).length > 0 ? least : 0, most]);

  const hasSpareBeginner = !spare('main').every(isIntermediate);
  const intermediate = main.filter(isIntermediate).length;
  const canGrow =
    hasSpareBeginner ||
    (spare('main').length > 0 && intermediate < mostIntermediate(brief, main.length + 1));
  const length = secondsOf(items, rounds) / aimSeconds;

  const kept: Record<string, boolean> = {
    length: within(length, [canGrow ? 1 - TIME_TOLERANCE : 0, 1 + TIME_TOLERANCE]),
    allowed: items.every(({ move, role }) => allowed[role].includes(move)),
    once: new Set(items.map(({ move }) => move)).size === items.length,
    warmup: isCounted('warmup', FRAME_MOVES),
    cooldown: isCounted('cooldown', FRAME_MOVES),
    main: main.length > 0 && isCounted('main', limits.moves),
    amounts: items.every(
      ({ move, role, sets, amount, restS }) =>
        role !== 'main' ||
        (within(sets * rounds, limits.sets) &&
          within(amount, move.isHeld ? limits.seconds : limits.reps) &&
          within(restS, limits.restS)),
    ),
    level: intermediate <= mostIntermediate(brief, main.length) || !hasSpareBeginner,
    order: main.every((move, at) => move.isOnFloor || !main[at - 1]?.isOnFloor),
  };
  for (const { name, moves, count } of quotasOf(brief, main.length)) {
    kept[name] = main.filter((move) => moves.includes(move)).length >= count;
  }
  return Object.keys(kept).filter((name) => !kept[name]);
};

const within = (value: number, [least, most]: Range) => value >= least && value <= most;

/** How many of these moves one main block can hold. */
const usable = (brief: Brief, moves: Move[], size: number): number => {
  const intermediate = moves.filter(isIntermediate).length;
  return moves.length - intermediate + Math.min(intermediate, mostIntermediate(brief, size));
};
