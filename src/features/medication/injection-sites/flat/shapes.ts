import type { InjectionSite } from '../../records';
import type { InjectionArea } from '../places';

/** The frame of the picture, in which all shapes are given; x to the viewer's right, y down. */
export const ART = { width: 370, height: 600 } as const;

/** Points to one unit: the figure stands 420 points high. */
export const ART_SCALE = 0.7;

export type Shape = {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  /** Degrees, clockwise. */
  readonly turn: number;
};

export type LimbSite = Extract<InjectionArea, InjectionSite>;

export const ABDOMEN_SHAPE: Shape = { x: 185, y: 365, w: 134, h: 102, turn: 0 };

/** With the radius that stays free around it. */
export const NAVEL = { x: 185, y: 378, clear: 23 } as const;

/** He faces the viewer: his right is on the viewer's left. */
export const LIMB_SHAPES: Readonly<Record<LimbSite, Shape>> = {
  arm_right: { x: 87, y: 318, w: 63, h: 63, turn: -42 },
  arm_left: { x: 283, y: 318, w: 63, h: 63, turn: 42 },
  thigh_right: { x: 136, y: 472, w: 65, h: 63, turn: 0 },
  thigh_left: { x: 234, y: 472, w: 65, h: 63, turn: 0 },
};

export const LIMB_SITES = Object.keys(LIMB_SHAPES) as LimbSite[];
