import type { Canvas2D } from '@/ui/canvas';
import { fade, glow, type Ink, oval } from '../../paint';
import { DAY_COLORS, type DayPart, type WiltLevel } from '../../vocabulary';

/** All that can differ between two paintings of one thing. */
export type Look = { part: DayPart; stage: number; wilt: WiltLevel; color: string };

/** A drawing in units, its foot at 0, 0. */
export type Art = {
  reach: readonly [sideways: number, up: number, down: number];
  draw: (canvas: Canvas2D, look: Look) => void;
};

export type XY = readonly [x: number, y: number];

export type Brush = ReturnType<typeof createBrush>;

export const WOOD = '#B9814F';
export const LEAF_GREEN = '#55AE55';
export const CREAM = '#FFF3DC';

/** Both in the form #RRGGBB. */
export const mix = (from: string, to: string, share: number): string => {
  const channels = [1, 3, 5].map((at) => {
    const [a, b] = [from, to].map((color) => Number.parseInt(color.slice(at, at + 2), 16)) as [
      number,
      number,
    ];
    return hexOf(a + (b - a) * share);
  });
  return `#${channels.join('')}`;
};

/** The colour under the tint of the time of day. */
export const tinted = (color: string, part: DayPart): string => {
  const [red = 0, green = 0, blue = 0, share = 0] =
    DAY_COLORS[part].tint.match(/[\d.]+/g)?.map(Number) ?? [];
  return mix(color, `#${[red, green, blue].map(hexOf).join('')}`, share);
};

/** For what has one colour at all hours. What has wilted pales, and then turns to straw. */
export const brushFor = (canvas: Canvas2D, part: DayPart, wilt: WiltLevel = 0): Brush =>
  createBrush(canvas, (color) => {
    const dried = mix(color, '#D2A857', STRAW_SHARES[wilt]);
    return tinted(part === 'night' ? mix(dried, '#34467E', 0.1) : dried, part);
  });

/** Paints in the look of soft clay, lit from the upper left. Every colour passes through `tone`. */
export const createBrush = (canvas: Canvas2D, tone: (color: string) => string = (same) => same) => {
  const highlight = mix(tone('#FFFBE0'), '#FFFBE0', 0.6);
  const lit = (color: string, share = 0.3) => mix(tone(color), highlight, share);
  const shaded = (color: string, share = 0.22) => mix(tone(color), '#2C2A4A', share);

  /** Draws in a frame of its own: moved, turned clockwise and scaled. */
  const turned = ([x, y]: XY, angle: number, draw: () => void, [sx, sy]: XY = [1, 1]) => {
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(angle);
    canvas.scale(sx, sy);
    draw();
    canvas.restore();
  };
  const fill = (path: string, ink: Ink) => {
    canvas.fillStyle = ink;
    canvas.fill(new Path2D(path));
  };
  const stroke = (path: string, lineWidth: number, ink: Ink) => {
    Object.assign(canvas, { lineWidth, strokeStyle: ink, lineCap: 'round', lineJoin: 'round' });
    canvas.stroke(new Path2D(path));
  };
  const downward = (top: number, bottom: number, color: string) =>
    fade(canvas, top, bottom, [lit(color, 0.24), tone(color), shaded(color, 0.16)]);

  const ball = (at: XY, rx: number, ry: number, color: string, angle = 0) => {
    const draw = () => {
      // The light does not turn with the ball.
      const [x, y] = [Math.cos(-2.1 - angle), Math.sin(-2.1 - angle)];
      const light = canvas.createRadialGradient(0.5 * x, 0.5 * y, 0, 0.2 * x, 0.2 * y, 1.25);
      light.addColorStop(0, lit(color));
      light.addColorStop(0.55, tone(color));
      light.addColorStop(1, shaded(color));
      oval(canvas, 0, 0, 1, 1, light);
    };
    turned(at, angle, draw, [rx, ry]);
  };

  return {
    turned,
    ball,
    disc: ([x, y]: XY, rx: number, ry: number, color: string, alpha = '') =>
      oval(canvas, x, y, rx, ry, tone(color) + alpha),
    line: (path: string, width: number, color: string, alpha = '') =>
      stroke(path, width, tone(color) + alpha),
    /** Lighter at `top`, darker at `bottom`. */
    shape: (path: string, top: number, bottom: number, color: string) =>
      fill(path, downward(top, bottom, color)),
    box: ([x, y]: XY, width: number, height: number, radius: number, color: string) => {
      canvas.beginPath();
      canvas.roundRect(x, y, width, height, radius);
      canvas.fillStyle = downward(y, y + height, color);
      canvas.fill();
    },
    /** A round post, stem or rope along a path. */
    rod: (path: string, width: number, color: string) => {
      stroke(path, width, shaded(color, 0.16));
      turned([-0.09 * width, -0.07 * width], 0, () => stroke(path, 0.72 * width, tone(color)));
      turned([-0.17 * width, -0.14 * width], 0, () => stroke(path, 0.28 * width, lit(color, 0.18)));
    },
    /** Grows upward from `at`, turned by `angle`. */
    leaf: (at: XY, length: number, angle: number, color: string, plumpness = 1) => {
      const draw = () => {
        const across = canvas.createLinearGradient(-0.3, -0.7, 0.3, -0.3);
        across.addColorStop(0, lit(color, 0.28));
        across.addColorStop(1, shaded(color, 0.1));
        fill('M0 0C-.46-.2-.36-.74 0-1C.36-.74.46-.2 0 0', across);
        stroke('M0-.08V-.72', 0.045, `${lit(color, 0.6)}99`);
      };
      turned(at, angle, draw, [length * plumpness, length]);
    },
    blossom: ([x, y]: XY, radius: number, color: string, heart = '#F6C453', flatness = 1) => {
      for (let petal = 0; petal < 5; petal += 1) {
        const angle = -Math.PI / 2 + (petal * 2 * Math.PI) / 5;
        const away = 0.58 * radius;
        const at = [x + away * Math.cos(angle), y + away * flatness * Math.sin(angle)] as const;
        ball(at, 0.46 * radius, 0.46 * radius * flatness, color);
      }
      ball([x, y], 0.34 * radius, 0.34 * radius * flatness, heart);
    },
    shadow: ([x, y]: XY, radius: number, alpha = '4A') =>
      glow(canvas, { x: x + 0.08 * radius, y }, 1.25 * radius, 0.34 * radius, '#1E3C1E', alpha),
    /** Light is not tinted by the hour. It fades quickly at first and then slowly, as light does. */
    light: ([x, y]: XY, rx: number, ry: number, color: string, strength: number) => {
      const draw = () => {
        const halo = canvas.createRadialGradient(0, 0, 0, 0, 0, 1);
        for (const away of [0, 0.2, 0.4, 0.6, 0.8, 1]) {
          halo.addColorStop(away, color + hexOf(255 * strength * (1 - away ** 2) ** 3));
        }
        oval(canvas, 0, 0, 1, 1, halo);
      };
      turned([x, y], 0, draw, [rx, ry]);
    },
  };
};

export const times = (count: number, draw: (index: number) => void): void => {
  for (let index = 0; index < count; index += 1) draw(index);
};

/** A number from 0 to 1 that looks like chance and is the same at every visit. */
export const scatter = (index: number, salt: number): number => {
  const wave = Math.sin(index * 12.9898 + salt * 78.233) * 43758.5453;
  return wave - Math.floor(wave);
};

/** Three blades of grass. */
export const tuft = ({ leaf }: Brush, [x, y]: XY, height: number, color = '#68B556'): void => {
  leaf([x - 0.1 * height, y], 0.8 * height, -0.55, color, 0.4);
  leaf([x + 0.1 * height, y], 0.75 * height, 0.6, color, 0.4);
  leaf([x, y], height, 0.05, color, 0.4);
};

const STRAW_SHARES = [0, 0.3, 0.62] as const;

const hexOf = (value: number) => Math.round(value).toString(16).padStart(2, '0');
