/**
 * Where everything stands. The lawn lies at y = 0 round the origin, and Zizu is about 1 tall.
 * The first view looks from +z, over the gate, at the flowers.
 */
import type { GardenKind } from '../../../vocabulary';

export type Spot = { readonly x: number; readonly z: number };

export type Circle = Spot & { readonly radius: number };

/** `facing` is a turn about y: at 0 a thing looks along +z. */
export type Standing = Spot & { readonly facing: number };

/** A thing looks at the middle of the lawn. `radius` and `height` hold it fully grown. */
export type Plot = Standing & Circle & { readonly height: number };

/** `stand` is beside the place, so that Zizu does not cover it for a view from the lawn. */
export type Place = Plot & {
  readonly stand: Standing;
  /** The radius above Zizu's head, where that is wider. */
  readonly crown?: number;
};

/** Of the fence. */
export const GARDEN_RADIUS = 5;

/** Zizu's middle stays within it. */
export const WALK_RADIUS = 3;

export const START: Standing = { x: 0, z: 0, facing: 0 };

/**
 * A view that shows the garden well: `tilt` in radians above the lawn, `fov` in degrees from top to
 * bottom. The sky shows above the hills while the tilt is less than half the fov and 0.15 more.
 */
export const GOOD_VIEW = { tilt: 0.42, fov: 42, distance: 11, lookAtHeight: 0.6 } as const;

const STEP = (2 * Math.PI) / 7;

/** `steps` are sevenths of the round, to the right from the far side. */
const plot = (steps: number, away: number, radius: number, height: number): Plot => ({
  x: away * Math.sin(steps * STEP),
  z: -away * Math.cos(steps * STEP),
  facing: -steps * STEP,
  radius,
  height,
});

const place = (steps: number, radius: number, height: number): Place => {
  const at = plot(steps, 3.5, radius, height);
  const aside = at.facing - 0.85;
  const away = radius + 0.4;
  const stand = {
    x: at.x + away * Math.sin(aside),
    z: at.z + away * Math.cos(aside),
    facing: aside + Math.PI,
  };
  return { ...at, stand };
};

export const PLACE_PLOTS: Record<GardenKind, Place> = {
  weight: place(-3, 0.75, 1.3),
  workout: { ...place(-2, 0.75, 2.9), crown: 1.05 },
  sleep: place(-1, 1.05, 1.8),
  checkin: place(0, 0.95, 1),
  dose: place(1, 0.8, 2.1),
  food: place(2, 1, 0.9),
  water: place(3, 1.05, 0.8),
};

/** The butterflies have none: they wander. */
export const GIFT_PLOTS = {
  bench: plot(-0.5, 4.15, 0.6, 0.8),
  lantern: plot(0.5, 3.95, 0.25, 1.7),
  birdhouse: plot(-2.5, 4.15, 0.3, 1.8),
  swing: plot(1.5, 4.15, 0.65, 1.6),
  fountain: plot(-1.5, 4.15, 0.62, 1.3),
} satisfies Record<string, Plot>;

/** What Zizu walks round; his own width is not in them. No gift is within his reach. */
export const OBSTACLES: readonly Circle[] = Object.values(PLACE_PLOTS);

/** Of a leaf's middle above the lawn. */
export const LEAF_HEIGHT = 0.42;

/** For two days of seven leaves. The first ones are the best seen in the first view. */
export const LEAF_SPOTS: readonly Spot[] = (
  [
    [0.95, 0.75],
    [-1, 0.6],
    [-0.3, 1.5],
    [1.15, -0.55],
    [-1.15, -0.7],
    [0.65, 1.85],
    [0.7, -1.6],
    [-0.65, -1.7],
    [-1.35, 1.55],
    [1.85, 0.2],
    [-1.9, 0],
    [1.6, 1.35],
    [1.65, -1.35],
    [-0.1, 2.45],
  ] as const
).map(([x, z]) => ({ x, z }));
