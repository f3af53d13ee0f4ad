import type { PropKind } from '../display-list';
import { circle, drawn, line, oval, ovalAt, rect, roundRect, star } from '../drawing/geometry';
import type { PropPalette } from '../themes/props';
import { type AccessoryPainter, ring } from './painter';

/** Draws around the origin. `index` counts the props of one kind, and varies the confetti. */
export const drawProp = (
  p: AccessoryPainter,
  kind: PropKind,
  colors: PropPalette,
  glint: number,
  index: number,
): void => PROPS[kind]?.(p, colors, glint, index);

export const drawPuff = (p: AccessoryPainter, colors: PropPalette, r: number): void => {
  const lobes = ring(12, 0.7 * r).map(({ x, y }, index) =>
    circle(x, y, (index % 2 === 0 ? 0.32 : 0.29) * r),
  );
  const cloud = [circle(0, 0, 0.76 * r), ...lobes];
  for (const shape of cloud) p.outline(shape);
  for (const shape of cloud) p.fill(shape, colors.puff);
  p.fill(oval(-0.62 * r, 0.12 * r, 0.62 * r, 0.82 * r), colors.puffShade, 0.55);
  p.fill(circle(0, 0, 0.58 * r), colors.puff);
  for (const [x, y, size] of PUFF_STARS) p.fill(star(x * r, y * r, size * r), colors.sparkle);
};

const PUFF_STARS = [
  [-0.5, -0.62, 0.16],
  [0.62, -0.38, 0.12],
  [0.48, 0.58, 0.14],
  [-0.66, 0.42, 0.1],
  [0.05, -0.05, 0.2],
] as const;

// The rim lies only a little above the origin: that is where the lips are while the animal drinks.
const CUP = {
  body: drawn(
    'M-29 -14 C-28 8 -24 28 -20 36 Q-18 42 -12 42 L12 42 Q18 42 20 36 C24 28 28 8 29 -14 Z',
  ),
  shade: drawn('M17 -14 C17 8 14 28 8 44 L32 44 L32 -14 Z'),
  band: drawn(
    'M-30 9 Q-25 13 -20 9 Q-15 5 -10 9 Q-5 13 0 9 Q5 5 10 9 Q15 13 20 9 Q25 5 30 9 L30 23 L-30 23 Z',
  ),
  rim: ovalAt(0, -14, 29, 7),
  shine: drawn('M-20 -1 Q-19 16 -14 31'),
};

const BOWL = {
  belly: drawn('M-42 -8 C-42 16 -24 30 0 30 C24 30 42 16 42 -8 Z'),
  shade: drawn('M31 -8 C31 12 20 25 2 32 L44 32 L44 -8 Z'),
  rim: ovalAt(0, -8, 42, 11),
  shine: drawn('M-31 -10 Q-24 -14 -12 -14.5'),
};

const CAPSULE = roundRect(0, 0, 32, 14, 7);
const STRIP = roundRect(0, 0, 16, 8, 2.5);
const STREAMER = drawn('M-8 0 Q-4 -6 0 0 Q4 6 8 0');

type DrawProp = (p: AccessoryPainter, colors: PropPalette, glint: number, index: number) => void;

const PROPS: Record<PropKind, DrawProp> = {
  cup: (p, colors) => {
    p.outline(CUP.body);
    p.outline(CUP.rim);
    p.fill(CUP.body, colors.cup);
    p.clip(CUP.body, () => {
      p.fill(CUP.shade, colors.cupShade);
      p.fill(CUP.band, colors.cupBand);
    });
    p.fill(CUP.rim, colors.cupShade);
    p.fill(ovalAt(0, -14, 24, 4.5), colors.water);
    p.fill(ovalAt(-8, -15, 7, 1.6), colors.waterShine, 0.9);
    p.stroke(CUP.shine, colors.shine, 5, 0.75);
  },
  bowl: (p, colors) => {
    p.outline(BOWL.belly);
    p.outline(BOWL.rim);
    p.fill(BOWL.belly, colors.bowl);
    p.clip(BOWL.belly, () => p.fill(BOWL.shade, colors.bowlShade));
    for (const x of [-24, -8, 8, 24])
      p.fill(circle(x, 13 - 0.12 * Math.abs(x), 3.6), colors.bowlDots);
    p.fill(BOWL.rim, colors.bowlShade);
    p.fill(ovalAt(0, -8, 36, 7.5), colors.bowlInside);
    p.stroke(BOWL.shine, colors.shine, 3, 0.55);
  },
  pill: (p, colors, glint) => {
    p.outline(CAPSULE);
    p.clip(CAPSULE, () => {
      p.fill(rect(-16, -7, 0, 7), colors.pillA);
      p.fill(rect(0, -7, 16, 7), colors.pillB);
    });
    p.stroke(line(-10, -2.6, -4, -2.6), colors.shine, 2.6, 0.8);
    if (glint <= 0.01) return;
    p.fill(star(17, -13, 5 + 9 * glint), colors.sparkle, Math.min(1, 0.3 + glint));
    p.fill(star(-15, -11, 2 + 5 * glint), colors.sparkle, glint);
  },
  confetti: (p, { confetti, sparkle }, _, index) => {
    const color = confetti[index % confetti.length] ?? sparkle;
    if (index % 3 === 2) p.stroke(STREAMER, color, 4);
    else p.fill(index % 3 === 0 ? STRIP : circle(0, 0, 5.5), color);
  },
};
