import type { Canvas2D, Picture } from '@/ui/canvas';
import { fade, oval } from '../../paint';
import { DAY_COLORS, type DayPart } from '../../vocabulary';
import { createBrush, mix, scatter, times, tinted } from './brush';

/** `world` is the width of what is painted. */
export type Land = { world: number; height: number; part: DayPart };

/** As a share of the height. */
export const HORIZON = 0.4;

/** A hundredth of the height, but less on a tall phone, where grown places would hide each other. */
export const unitOf = ({ world, height }: Land): number => Math.min(height / 100, world / 145);

/** Sky, sun or moon, and the far hills. */
export const paintSky = (land: Land): Picture => {
  const { world, height, part } = land;
  const bottom = Math.ceil(1.15 * HORIZON * height);
  const { sky, farHills } = DAY_COLORS[part];
  return {
    width: world,
    height: bottom,
    draw: (canvas) => {
      const colors = sky.map((color) => tinted(color, part));
      canvas.fillStyle = fade(canvas, 0, bottom, colors);
      canvas.fillRect(0, 0, world, bottom);
      if (part === 'night') drawStars(canvas, land);
      drawSun(canvas, land);
      const haze = mix(farHills, sky[part === 'night' ? 1 : 2], 0.55);
      drawHills(canvas, land, { base: 0.345, rise: 0.04, waves: 2.3, shift: 2.2, color: haze });
      drawHills(canvas, land, { base: 0.372, rise: 0.03, waves: 1.8, shift: 5, color: farHills });
    },
  };
};

/** `base` and `rise` are shares of the height; `waves` is how many hills there are. */
type Ridge = { base: number; rise: number; waves: number; shift: number };

/** How far down the stage its crest is, at a share of the width. */
export const crestOf = ({ base, rise, waves, shift }: Ridge, x: number): number => {
  const angle = 2 * Math.PI * waves * x + shift;
  return base - rise * (0.7 * Math.sin(angle) + 0.3 * Math.sin(0.53 * angle + 1));
};

export const drawHills = (
  canvas: Canvas2D,
  { world, height, part }: Land,
  hills: Ridge & { color: string },
): void => {
  const { base, rise, color } = hills;
  canvas.beginPath();
  canvas.moveTo(0, height / 2);
  times(121, (index) => canvas.lineTo((index / 120) * world, crestOf(hills, index / 120) * height));
  canvas.lineTo(world, height / 2);
  const colors = [mix(color, '#FFFBE0', 0.16), color, mix(color, '#3F7A6A', 0.14)];
  canvas.fillStyle = fade(
    canvas,
    (base - rise) * height,
    (base + 0.06) * height,
    colors.map((each) => tinted(each, part)),
  );
  canvas.fill();
};

/** The sun stands low in the morning and in the evening. */
const SUN_AT: Record<DayPart, readonly [x: number, y: number]> = {
  dawn: [0.38, 0.27],
  day: [0.62, 0.16],
  dusk: [0.66, 0.26],
  night: [0.62, 0.16],
};

const drawSun = (canvas: Canvas2D, { world, height, part }: Land) => {
  const { light, disc } = createBrush(canvas);
  const { sun } = DAY_COLORS[part];
  const u = height / 100;
  const [x, y] = [SUN_AT[part][0] * world, SUN_AT[part][1] * height];
  const isMoon = part === 'night';
  light([x, y], 30 * u, 30 * u, sun, isMoon ? 0.2 : 0.55);
  light([x, y], 10 * u, 10 * u, '#FFFBE8', isMoon ? 0.5 : 0.9);
  const face = fade(
    canvas,
    y - 5 * u,
    y + 5 * u,
    [0.8, 0.25].map((share) => mix(sun, '#FFFBE8', share)),
  );
  oval(canvas, x, y, 5 * u, 5 * u, face);
  if (!isMoon) return;
  for (const [dx, dy, radius] of CRATERS) {
    disc([x + dx * u, y + dy * u], radius * u, radius * u, '#C9C8C0', '55');
  }
};

const CRATERS = [
  [-1.7, -1.3, 1.1],
  [1.6, 0.9, 1.4],
  [-1, 2.4, 0.7],
  [1.4, -2.5, 0.5],
] as const;

const drawStars = (canvas: Canvas2D, { world, height }: Land) => {
  const { light, disc, line } = createBrush(canvas);
  const u = height / 100;
  times(70, (index) => {
    const at = [scatter(index, 1) * world, scatter(index, 2) * 0.33 * height] as const;
    const radius = u * (0.08 + 0.06 * (index % 3));
    disc(at, radius, radius, '#FFFFFF', 'D9');
    if (index % 9 > 0) return;
    light(at, 2 * u, 2 * u, '#DDE6FF', 0.4);
    const [x, y] = at;
    line(`M${x - 0.6 * u} ${y}h${1.2 * u}M${x} ${y - 0.6 * u}v${1.2 * u}`, 0.14 * u, '#FFFFFF');
  });
};
