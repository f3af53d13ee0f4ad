/*
 * Shapes what a person wants into what the planner is asked. A feel word becomes `PlanOptions`
 * through `optionsFor`; `planRequestOf` joins these with the source, the settings and the moment;
 * `planBody` then writes the fields in wire form. The planning code also uses that body, as JSON,
 * for the key of the plan kept for the day, so its content and field order decide whether a kept
 * plan is found again.
 */
import { contentLanguageOf } from '@/i18n';
import { dayOf } from '@/platform/time';
import type { SessionSource } from '@/ui/navigation';
import {
  type Equipment,
  type Place,
  requestEquipment,
  type WorkoutSettings,
} from '../training/settings';
import { dayIndexFor, planSeed } from '../training/week';
import { exerciseIdsOf } from './figures';
import type { WorkoutPlan } from './records';
import type { DayFeel, Focus, Intensity } from './words';

export type Feeling = 'good' | 'tired' | 'unwell';

/** How the person wants the plan. Only the coach is told the feeling's word. */
export type PlanOptions = {
  feeling: Feeling;
  intensity: Intensity;
  warmup: boolean;
  cooldown: boolean;
  /** How often another plan was asked for. */
  regenerations: number;
  exclude?: readonly string[];
};

/** What is asked for besides, when the plan that is shown is not wanted. */
export type AnotherPlan = Required<Pick<PlanOptions, 'regenerations' | 'exclude'>>;

/**
 * Only the moves now on show are excluded, not those of plans before it. From 0 regenerations the
 * next request has 1, which also changes what the seed is made from.
 */
export const anotherThan = (shown: WorkoutPlan, { regenerations }: PlanOptions): AnotherPlan => ({
  regenerations: regenerations + 1,
  exclude: exerciseIdsOf(shown),
});

/** What a preview opens with. */
export type PreviewRequest = {
  source: SessionSource;
  title: string | null;
  caption: string;
  regenerations?: number;
  exclude?: readonly string[];
};

export type SessionPlanResult = { plan: WorkoutPlan; note: string | null };

/** What the planner and the coach are both told of the setup. */
export type SetupFacts = {
  minutes: number;
  place: Place;
  equipment: Equipment[];
  days: number[];
  dayIndex: number;
};

export type PlanRequest = SetupFacts & {
  light: boolean;
  /**
   * Made from the day and the count of regenerations, so asking again on the same day with the
   * same count gives the same seed.
   */
  seed: number;
  exclude: readonly string[];
  language: string;
  focus?: Focus;
  intensity?: Intensity;
  warmup?: boolean;
  cooldown?: boolean;
  program?: { id: string; day: number };
  quick?: string;
};

export const TODAY: SessionSource = { kind: 'today' };

export const DEFAULT_PLAN_OPTIONS: PlanOptions = {
  feeling: 'good',
  intensity: 'normal',
  warmup: true,
  cooldown: true,
  regenerations: 0,
};

/**
 * An unknown word changes nothing. The check for own keys keeps inherited names such as
 * `constructor` from passing as a feel.
 */
export const feelOptions = (feel: string): Partial<PlanOptions> =>
  Object.hasOwn(FEEL_OPTIONS, feel) ? FEEL_OPTIONS[feel as DayFeel] : {};

/**
 * Later spreads win: `extra` overrides the feel, and the feel overrides the defaults.
 */
export const optionsFor = (feel: string, extra?: Partial<PlanOptions>): PlanOptions => ({
  ...DEFAULT_PLAN_OPTIONS,
  ...feelOptions(feel),
  ...extra,
});

/** The moves that were added to today join these sessions, and no others. */
export const takesAdded = ({ kind }: SessionSource): boolean =>
  kind === 'today' || kind === 'program';

export const setupFactsOf = (settings: WorkoutSettings, now: Date): SetupFacts => ({
  minutes: settings.minutes,
  place: settings.place,
  equipment: requestEquipment(settings),
  days: settings.days,
  dayIndex: dayIndexFor(settings, now),
});

/**
 * The feeling is reduced to `light`, so tired and unwell look the same to the server, and the
 * regenerations go into the seed alone. What remains in `wishes` passes through by name, so a new
 * option lands in the request unless it is taken out here. Spreading `false` adds nothing, hence
 * at most one of focus, program and quick is set.
 */
export const planRequestOf = (
  source: SessionSource,
  { feeling, regenerations, exclude = [], ...wishes }: PlanOptions,
  { settings, now, language }: { settings: WorkoutSettings; now: Date; language: string },
): PlanRequest => ({
  ...setupFactsOf(settings, now),
  ...wishes,
  light: feeling !== 'good',
  seed: planSeed(dayOf(now), regenerations),
  exclude,
  language,
  ...(source.kind === 'focus' && { focus: source.focus }),
  ...(source.kind === 'program' && { program: { id: source.programId, day: source.day } }),
  ...(source.kind === 'quick' && { quick: source.quickId }),
});

export const setupFields = ({ minutes, place, equipment, days, dayIndex }: SetupFacts) => ({
  minutes,
  place,
  equipment,
  days,
  day_index: dayIndex,
});

/** What the server takes for granted is left out. */
export const planBody = (request: PlanRequest) => {
  const { focus, intensity, program, quick } = request;
  // Moving a field changes the JSON text and so misses plans already kept for today.
  return {
    ...setupFields(request),
    light: request.light,
    seed: request.seed,
    exclude: request.exclude,
    lang: contentLanguageOf(request.language),
    ...(focus && { focus }),
    ...(intensity && intensity !== 'normal' && { intensity }),
    ...(request.warmup === false && { warmup: false }),
    ...(request.cooldown === false && { cooldown: false }),
    ...(program && { program: program.id, program_day: program.day }),
    ...(quick !== undefined && { quick }),
  };
};

/**
 * Energetic keeps the feeling good and differs only in the intensity. As `harder` does not match
 * what the coach accepts for a good feeling, such a plan comes from the server's rules. The table
 * can stand below `feelOptions` because it is read only when that is called.
 */
const FEEL_OPTIONS: Record<DayFeel, Partial<PlanOptions>> = {
  tired: { feeling: 'tired', intensity: 'easier' },
  good: { feeling: 'good', intensity: 'normal' },
  energetic: { feeling: 'good', intensity: 'harder' },
};
