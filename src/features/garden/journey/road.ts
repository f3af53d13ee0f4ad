import type { Database } from '@/data/database';
import { getLocal } from '@/data/local-keys';
import type { GardenDay } from '../days';
import { GARDEN_KINDS, type GardenKind } from '../vocabulary';

export const JOURNEY_GOALS = ['feel_good', 'weight', 'steady', 'habits'] as const;
export const JOURNEY_GOAL_KEY = 'journey.goal';

export const ROAD_STEPS = 600;
export const ROAD_TOP = 0.2;
export const ROAD_BOTTOM = 0.955;

/** It changes the words on the last sign, and nothing else. */
export type JourneyGoal = (typeof JOURNEY_GOALS)[number];

/** In shares of the scene, from its top left corner before any mirroring. */
export type RoadPoint = { x: number; y: number };

/** `side` is the edge at which its card stands, away from its bend. */
export type RoadStation = { kind: GardenKind; t: number; side: 'start' | 'end' };

export const readGoal = (db: Database): JourneyGoal | null => {
  const stored = getLocal(db, JOURNEY_GOAL_KEY);
  return JOURNEY_GOALS.find((goal) => goal === stored) ?? null;
};

/** One step for each kind on each day. */
export const stepsOf = (days: readonly GardenDay[]): number =>
  days.reduce((sum, { kinds }) => sum + kinds.size, 0);

/** Early steps carry farther than late ones. */
export const roadProgress = (steps: number): number => 1 - (1 - share(steps / ROAD_STEPS)) ** 2;

export const stepsLeft = (steps: number): number =>
  Math.max(0, ROAD_STEPS - Math.max(0, Math.round(steps)));

/** `t` runs from 0 at the start to 1 at the goal. */
export const roadPoint = (t: number): RoadPoint => ({
  x: 0.5 + SWAY * Math.sin(GARDEN_KINDS.length * Math.PI * share(t)),
  y: ROAD_BOTTOM - share(t) * (ROAD_BOTTOM - ROAD_TOP),
});

/** One at the apex of each bend. */
export const stations = (): RoadStation[] =>
  GARDEN_KINDS.map((kind, index) => {
    const t = (index + 0.5) / GARDEN_KINDS.length;
    return { kind, t, side: roadPoint(t).x > 0.5 ? 'start' : 'end' };
  });

const SWAY = 0.2;

const share = (value: number) => Math.min(1, Math.max(0, value));
