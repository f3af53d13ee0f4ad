/*
 * Describes the six badge outlines as data in a square of 100 units: rim, inner plate, and the
 * places for icon, twinkles and bud. The paths are built once, when the module loads, and a badge
 * looks up its shape by name. Most plates are the outline shrunk about a point, so a changed
 * outline carries its plate along.
 */
import type { Point } from '../display-list';
import {
  type Commands,
  ellipseCommands,
  parseCommands,
  puffyStar,
  scaleAbout,
} from '../drawing/commands';

/** The side of the square in which a badge is designed. */
export const BADGE_BOX = 100;

export const BADGE_SHAPES = ['round', 'shield', 'star', 'leaf', 'drop', 'moon'] as const;

export type BadgeShape = (typeof BADGE_SHAPES)[number];

export type BadgeShapeSpec = Readonly<{
  outer: Commands;
  /** The plate on which the icon lies. */
  face: Commands;
  /**
   * Where the icon's origin lands, and its enlargement: on the round badge 22 units become about
   * 24.6, inside a plate of radius 35.
   */
  icon: Point & { readonly scale: number };
  twinkles: readonly (Point & { readonly r: number })[];
  /** Where the sprout of a badge not yet earned sits. */
  bud: Point;
  stem?: Commands;
}>;

/**
 * Round and moon share this one object, so changing it in place would alter both.
 */
const DISC = ellipseCommands(50, 50, 45, 45);
/**
 * Shrunk to 0.78 about (50, 47) for the plate, the tip moves from y 6 to about 15 and the foot
 * from 95 to about 84.4.
 */
const SHIELD = parseCommands(
  'M50 6 Q69 13 85 12 Q92 12 92 20 L91 48 Q89 77 50 95 Q11 77 9 48 L8 20 Q8 12 15 12 Q31 13 50 6 Z',
);
const LEAF = parseCommands('M88 10 C99 56 72 93 18 90 C6 38 42 3 88 10 Z');
const DROP = parseCommands(
  'M50 4 C58 16 86 42 86 62 C86 82 70 96 50 96 C30 96 14 82 14 62 C14 42 42 16 50 4 Z',
);

export const SHAPE_SPECS: Readonly<Record<BadgeShape, BadgeShapeSpec>> = {
  round: {
    outer: DISC,
    face: ellipseCommands(50, 50, 35, 35),
    icon: { x: 50, y: 50, scale: 1.12 },
    twinkles: [],
    bud: { x: 79, y: 80 },
  },
  shield: {
    outer: SHIELD,
    face: scaleAbout(SHIELD, 50, 47, 0.78),
    icon: { x: 50, y: 46, scale: 1.05 },
    twinkles: [],
    bud: { x: 76, y: 76 },
  },
  star: {
    outer: puffyStar(50, 53, 56, 34),
    face: puffyStar(50, 53, 43, 26),
    icon: { x: 50, y: 53, scale: 0.94 },
    twinkles: [],
    bud: { x: 80, y: 86 },
  },
  leaf: {
    outer: LEAF,
    face: scaleAbout(LEAF, 53, 50, 0.7),
    icon: { x: 53, y: 50, scale: 0.86 },
    twinkles: [],
    bud: { x: 74, y: 80 },
    stem: parseCommands('M21 87 Q14 90 9 95'),
  },
  drop: {
    outer: DROP,
    face: scaleAbout(DROP, 50, 62, 0.76),
    icon: { x: 50, y: 62, scale: 0.98 },
    twinkles: [],
    bud: { x: 78, y: 84 },
  },
  moon: {
    outer: DISC,
    face: ellipseCommands(57, 45, 33, 33),
    icon: { x: 57, y: 45, scale: 1.02 },
    twinkles: [
      { x: 18, y: 58, r: 5.5 },
      { x: 29, y: 80, r: 3.5 },
    ],
    bud: { x: 80, y: 82 },
  },
};
