/** What a request asks for, once its program day, quick session or place in the week is known. */

import type { DayType, Focus, Intensity } from '@/features/workouts/plans/words';
import { badField } from '../../http/fields';
import { notFound, Problem } from '../../http/problem';
import { canDo, type Setting } from '../finding';
import { type Group, MOVES, type Move, STRENGTH_GROUPS, type Words } from '../library';
import { FOCUS_TITLES, PROGRAMS, QUICK_SESSIONS, type Session } from '../programs';
import type { PlanRequest } from '../requests';

/**
 * `briefOf` settles every conflict between request, session and week, so choosing and fitting the
 * moves read this alone and never the request.
 */
export type Brief = {
  title: Words | null;
  dayType: DayType;
  /** The way the main block is counted. */
  style: Intensity | 'mobility';
  /**
   * True only if the request itself asks for it. A program day that is easier by its own plan
   * leaves it false.
   */
  isLight: boolean;
  aimSeconds: number;
  /**
   * Passes through the main block. Above 1, `fitSession` gives each main move a single set per
   * pass.
   */
  rounds: number;
  seed: number;
  wantsEquipment: boolean;
  /** The moves that each part may hold. A part that is switched off has none. */
  allowed: Record<Role, Move[]>;
  /** The moves of the day type or focus, excluded ones too. Null for the whole body. */
  theme: Move[] | null;
};
export type Role = 'warmup' | 'main' | 'cooldown';

const LIGHT_SHARE = 2 / 3;
const LIGHT_MAX_MINUTES = 25;
const MOBILITY_MAX_MINUTES = 20;
const NO_EQUIPMENT: Setting = { place: 'home', equipment: [] };

/** By the number of training days. With fewer, every day is for the whole body. */
const WEEKS: Record<number, readonly DayType[]> = {
  4: ['full_body', 'push', 'pull', 'legs'],
  5: ['full_body', 'push', 'legs', 'pull', 'full_body'],
  6: ['push', 'legs', 'pull', 'push', 'legs', 'full_body'],
  7: ['push', 'pull', 'legs', 'push', 'pull', 'legs', 'full_body'],
};

/**
 * `muscles` narrows the theme. A focus without them falls back to its day type, so `full_body` and
 * `mobility` end up with no theme at all.
 */
const FOCUS_RULES: Record<Focus, { dayType: DayType; muscles?: readonly string[] }> = {
  core: { dayType: 'full_body', muscles: ['rectus_abdominis', 'obliques', 'transverse_abdominis'] },
  chest: { dayType: 'push', muscles: ['pectoralis_major'] },
  back: {
    dayType: 'pull',
    muscles: ['latissimus_dorsi', 'rhomboids', 'trapezius', 'erector_spinae'],
  },
  arms: { dayType: 'full_body', muscles: ['biceps_brachii', 'brachialis', 'triceps_brachii'] },
  shoulders: {
    dayType: 'push',
    muscles: ['anterior_deltoid', 'lateral_deltoid', 'posterior_deltoid'],
  },
  legs: { dayType: 'legs', muscles: ['quadriceps', 'hamstrings', 'gastrocnemius', 'abductors'] },
  glutes: { dayType: 'legs', muscles: ['gluteus_maximus', 'gluteus_medius'] },
  full_body: { dayType: 'full_body' },
  mobility: { dayType: 'full_body' },
};

export const briefOf = (request: PlanRequest): Brief => {
  const session = sessionOf(request);
  // A program day or quick session is planned without equipment, whatever place or pieces the
  // request names.
  const setting = session ? NO_EQUIPMENT : request;
  // The session's own focus wins; that of the request counts only where the session has none.
  const focus = session?.focus ?? request.focus;
  // `light` outranks a sent intensity, and that outranks the session's own.
  const intensity = request.light
    ? 'easier'
    : (request.intensity ?? session?.intensity ?? 'normal');
  const dayType = focus ? FOCUS_RULES[focus].dayType : dayTypeOf(request);
  const isMobility = focus === 'mobility';

  // An easier program day has the minutes that it names; only a sent wish shortens a session.
  const isLight = request.light || request.intensity === 'easier';
  const minutes = session?.minutes ?? request.minutes;
  // A light session of 30 minutes aims at 20. One of 60 would get 40, so the limit brings it to
  // 25.
  const aim = isLight ? Math.min(minutes * LIGHT_SHARE, LIGHT_MAX_MINUTES) : minutes;

  // Advanced moves never get in, and intermediate ones only if the session is not an easier one.
  // The three parts and the theme all draw on this list.
  const possible = MOVES.filter(
    (move) =>
      canDo(move, setting) &&
      (move.level === 'beginner' || (move.level === 'intermediate' && intensity !== 'easier')),
  );
  const inGroups = (groups: readonly Group[]) =>
    possible.filter(({ group }) => groups.includes(group));
  const left = (moves: Move[]) => moves.filter(({ id }) => !request.exclude.includes(id));
  // Mobility takes its main block from the stretches, which the cool-down draws on too;
  // `chooseFrame` passes over moves that the main block already holds.
  const main = inGroups(isMobility ? ['stretch'] : STRENGTH_GROUPS);

  // Adding the program day to the seed gives the days of one program different draws even if the
  // request always sends the same seed.
  return {
    title: session?.title ?? (focus ? FOCUS_TITLES[focus] : null),
    dayType,
    style: isMobility ? 'mobility' : intensity,
    isLight,
    aimSeconds: Math.round(60 * (isMobility ? Math.min(aim, MOBILITY_MAX_MINUTES) : aim)),
    rounds: Math.min(session?.rounds ?? 1, intensity === 'easier' ? 2 : 3),
    seed: request.seed + (request.program_day ?? 0),
    wantsEquipment:
      !isMobility && (setting.place === 'gym' || setting.equipment.includes('dumbbell')),
    allowed: {
      warmup: request.warmup ? left(inGroups(['warmup'])) : [],
      main: left(main),
      cooldown: request.cooldown ? left(inGroups(['stretch'])) : [],
    },
    theme: themeOf(main, dayType, focus),
  };
};

/**
 * Null means that the request names no session. A contradictory or unknown name throws instead of
 * quietly becoming an ordinary plan.
 */
const sessionOf = (request: PlanRequest): (Session & { title?: Words; rounds?: number }) | null => {
  const { program, program_day: day, quick } = request;
  if (program && quick) throw badField('quick');
  if (quick) {
    const session = QUICK_SESSIONS.find(({ id }) => id === quick);
    if (!session) throw notFound();
    return session;
  }
  if (!program) {
    if (day) throw badField('program');
    return null;
  }
  const days = PROGRAMS.find(({ id }) => id === program)?.days;
  if (!days) throw notFound();
  // Days count from 1, so a missing day and 0 are both refused before `day - 1` is used as an
  // index.
  if (!day || day > days.length) throw badField('program_day');
  const session = days[day - 1];
  // An empty entry is a rest day: the day exists, but there is nothing to plan for it.
  if (!session) throw new Problem(409, 'errors.validation', { detail: 'rest_day' });
  return session;
};

const dayTypeOf = ({ days, day_index }: PlanRequest): DayType => {
  const count = new Set(days).size;
  // Repeated days count once, and the index wraps: with four days, index 5 gives 5 % 4 = 1, a push
  // day. A count without a row, 0 included, gives the whole body.
  return WEEKS[count]?.[day_index % count] ?? 'full_body';
};

const themeOf = (moves: Move[], dayType: DayType, focus?: Focus): Move[] | null => {
  const muscles = focus && FOCUS_RULES[focus].muscles;
  // One matching primary muscle is enough; secondary muscles do not count.
  if (muscles)
    return moves.filter((move) => move.primaryMuscles.some((one) => muscles.includes(one)));
  return dayType === 'full_body' ? null : moves.filter(({ group }) => group === dayType);
};
