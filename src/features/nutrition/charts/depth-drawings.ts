// Whatever is lit is drawn twice: blurred underneath as its glow, and sharp with a gradient.
import {
  type DisplayList,
  type PathCommand,
  scaled,
  translated,
} from '@design/companion/core/display-list';
import { circleCommands } from '@/ui/canvas/arcs';
import type { DiaryMeal } from '../diary/day';
import { DOTS, filledDegrees, mealSegments, TICKS } from './geometry';
import { type DepthPalette, type Glow, MEAL_GLOW } from './palette';
import { arc, bar, circle, fill, linear, moved, path, stroke, sweep } from './shapes';

/**
 * Eight columns of 7.6 make the width. With 48 dots, six rows take 45.6 of the height, and the
 * other 4 leave room for the glow below the lowest row.
 */
export const DOT_COLUMN = { width: 60.8, height: 49.6 } as const;
/** Around a ring, so that its shadows and glows are not cut off. */
export const SHADOW_ROOM = 14;
/**
 * The band reaches 48 + 13 = 61 from the centre at 76, which leaves 15 on each side for its
 * shadow.
 */
export const WATER_ARC_SIZE = 152;

export const drawDots = (lit: number, { from, to, pale }: Glow, scale: number): DisplayList => {
  // Each lit row is filled separately so that the gradient starts anew in it: 20 lit dots give
  // rows of 8, 8 and 4.
  const rows = Array.from({ length: Math.ceil(lit / DOTS_IN_ROW) }, (_, row) => {
    const shader = linear([0, dotY(row) - DOT_RADIUS], [0, dotY(row) + DOT_RADIUS], [from, to]);
    return fill(dots(row * DOTS_IN_ROW, Math.min(lit, (row + 1) * DOTS_IN_ROW)), to, { shader });
  });
  return moved(scaled(scale, scale), [
    fill(dots(lit, DOTS), pale),
    ...moved(
      translated(0, 1.5),
      lit > 0 ? [fill(dots(0, lit), to, { alpha: 0.55, blur: 2.4 })] : [],
    ),
    ...rows,
  ]);
};

/**
 * The canvas must be larger than size by SHADOW_ROOM on each side, since the centre is moved by
 * that much.
 */
export const drawDial = (size: number, lit: number, palette: DepthPalette): DisplayList => {
  const centre = size / 2 + SHADOW_ROOM;
  const outer = size / 2 - 5;
  const ticks = (first: number, end: number) =>
    path(
      range(first, end).flatMap((tick): PathCommand[] => {
        // The first tick stands at 130 degrees and the last at 410. Dividing by one less than the
        // count puts a tick on both ends; 36 ticks stand 8 degrees apart.
        const angle = ((130 + (280 * tick) / (TICKS - 1)) * Math.PI) / 180;
        const at = (radius: number) =>
          [centre + radius * Math.cos(angle), centre + radius * Math.sin(angle)] as const;
        return [
          ['M', ...at(outer - 8)],
          ['L', ...at(outer)],
        ];
      }),
    );
  return [
    ...knob(centre, size / 2 - 18, palette, { down: 5, blur: 9, isLit: true }),
    stroke(ticks(lit, TICKS), palette.tick, 2.6),
    stroke(ticks(0, lit), palette.tick, 2.6, { shader: sweep(centre, DIAL_COLORS) }),
  ];
};

export const drawRing = (
  size: number,
  thickness: number,
  fraction: number,
  { from, to }: Glow,
  palette: DepthPalette,
): DisplayList => {
  const centre = size / 2 + SHADOW_ROOM;
  // Size 120 with thickness 14 gives 47: the groove runs from 40 to 54, inside the outer knob of
  // 57 and around the inner one of 35.
  const radius = size / 2 - thickness / 2 - 6;
  // Kept just under a full turn, so the arc's end does not fall on its start.
  const degrees = filledDegrees(fraction, 359.9);
  const lit = arc(centre, radius, -90, degrees);
  // The order is the depth: the inner knob comes last and covers the glow that spreads inwards.
  // The gradient has the same colour at both ends, so no seam shows where it closes.
  return [
    ...knob(centre, size / 2 - 3, palette, { down: 6, blur: 10, isLit: true }),
    stroke(circle(centre, centre, radius), palette.groove, thickness),
    ...(degrees > 0
      ? [
          stroke(lit, to, thickness, { alpha: 0.5, blur: soft(5) }),
          stroke(lit, to, thickness, { shader: sweep(centre, [to, from, to]) }),
        ]
      : []),
    ...knob(centre, radius - thickness / 2 - 5, palette, { down: 4, blur: 7, isLit: false }),
  ];
};

export const drawMealBar = (
  width: number,
  meals: readonly DiaryMeal[],
  palette: DepthPalette,
): DisplayList => {
  const track = bar(2, 8, width - 4, 30, 15);
  // Each segment carries the colours of its meal along, because meals without energy get no
  // segment and positions in the two lists can differ.
  const segments = mealSegments(
    meals.map(({ meal, totals }) => ({ ...MEAL_GLOW[meal], kcal: totals.energyKcal })),
    width,
  );
  // All glows are laid before the first sharp segment, so none tints a neighbour. Touching
  // segments are drawn 1 narrower on each side, which leaves a gap of 2, and a width of at least 2
  // remains.
  return [
    fill(track, palette.groove),
    fill(track, palette.knobShade, { blur: soft(4), inset: [0, 2] }),
    ...segments.map(({ x, width, to }) =>
      fill(bar(x, 19, width, 14, 7), to, { alpha: 0.55, blur: soft(7) }),
    ),
    ...segments.map(({ x, width, from, to }) =>
      fill(bar(x + 1, 16, Math.max(2, width - 2), 14, 7), to, {
        shader: linear([x, 0], [x + width, 0], [from, to]),
      }),
    ),
  ];
};

export const drawWaterArc = (fraction: number, palette: DepthPalette): DisplayList => {
  const { from, to } = palette.water;
  // Starts at 160 degrees and ends, when full, at 380, so the opening lies evenly around the
  // bottom.
  const part = (degrees: number) => arc(WATER_ARC_SIZE / 2, 48, 160, degrees);
  const degrees = filledDegrees(fraction, 220);
  return [
    ...moved(translated(0, 5), [stroke(part(220), palette.knobShade, 26, { blur: soft(9) })]),
    stroke(part(220), palette.knob, 26),
    stroke(part(220), palette.groove, 16),
    ...(degrees > 0
      ? [
          stroke(part(degrees), to, 16, { alpha: 0.45, blur: soft(6) }),
          stroke(part(degrees), to, 16, { shader: linear([14, 0], [138, 124], [from, to]) }),
        ]
      : []),
  ];
};

const DOTS_IN_ROW = 8;
const DOT_PITCH = 7.6;
const DOT_RADIUS = 2.7;
/**
 * First and last colour are equal, so the sweep closes without a visible edge.
 */
const DIAL_COLORS = ['#C59BFF', '#8E9BFF', '#6C7BF2', '#C59BFF'];

/** The deviation of a blur that reaches this far: a wider one would end at the canvas's edge. */
const soft = (reach: number): number => reach / 2;

/**
 * The end is left out, so ranges that meet at lit share no dot or tick: 2 to 5 gives 2, 3, 4.
 */
const range = (first: number, end: number): number[] =>
  Array.from({ length: end - first }, (_, at) => first + at);

/** Rows are counted from the bottom. */
const dotY = (row: number): number => (DOTS / DOTS_IN_ROW - row - 0.5) * DOT_PITCH;

/**
 * Dots count along a row and then upwards, all in one path. Dot 10 is in column 2 of row 1, so its
 * x is 2.5 × 7.6 = 19.
 */
const dots = (first: number, end: number) =>
  path(
    range(first, end).flatMap((dot) =>
      circleCommands(
        ((dot % DOTS_IN_ROW) + 0.5) * DOT_PITCH,
        dotY(Math.floor(dot / DOTS_IN_ROW)),
        DOT_RADIUS,
      ),
    ),
  );

/**
 * The body is painted last and hides all but the rims of the lowered shadow and of the light
 * shifted up and left.
 */
const knob = (
  centre: number,
  radius: number,
  palette: DepthPalette,
  { down, blur, isLit }: { down: number; blur: number; isLit: boolean },
) => [
  fill(circle(centre, centre + down, radius), palette.knobShade, { blur: soft(blur) }),
  ...(isLit
    ? [fill(circle(centre - 3, centre - 3, radius), palette.knobLight, { blur: soft(6) })]
    : []),
  fill(circle(centre, centre, radius), palette.knob),
];
