// The small things that move. Each is painted once and then only shifted.
import { fade } from '../../paint';
import { DAY_COLORS } from '../../vocabulary';
import { type Art, createBrush, mix } from './brush';

/**
 * A flat pill with three round puffs on it, filled as one outline so that no seams show.
 */
export const CLOUD: Art = {
  reach: [10, 7, 3],
  draw: (canvas, { part }) => {
    // Takes its tone from the sky, so the cloud suits the part of the day although its brush does
    // not tint.
    const underside = mix('#FFFFFF', DAY_COLORS[part].sky[0], 0.34);
    const { light } = createBrush(canvas);
    canvas.beginPath();
    canvas.roundRect(-8.4, -1.6, 16.8, 3.8, 1.9);
    for (const [x, y, radius] of PUFFS) {
      // Jumps to where the arc begins; otherwise the canvas would join it to the previous shape
      // with a line.
      canvas.moveTo(x + radius, y);
      canvas.arc(x, y, radius, 0, 2 * Math.PI);
    }
    canvas.fillStyle = fade(canvas, -5, 2.4, [
      '#FFFFFF',
      mix('#FFFFFF', underside, 0.3),
      underside,
    ]);
    canvas.fill();
    // The outline is still the current path after `fill`, so the highlights that follow cannot
    // spill into the sky.
    canvas.clip();
    for (const [x, y, radius] of PUFFS)
      light([x - 0.4, y - 0.4], 1.4 * radius, 1.3 * radius, '#FFFFFF', 0.9);
  },
};

export const LEAF: Art = {
  reach: [5.5, 10, 1.5],
  draw: (canvas, { color }) => {
    const { light, turned, leaf, rod, line } = createBrush(canvas);
    light([0, -4.2], 5.5, 5.5, mix(color, '#FFF8D0', 0.72), 0.95);
    turned([-0.7, -1.7], 0.35, () => {
      // A pale outline slightly longer than the leaf; the leaf painted over it leaves a light rim.
      line('M0 0C-2.5-1.1-1.9-4 0-5.4C1.9-4 2.5-1.1 0 0V.9', 0.5, '#FFFDEB', 'D0');
      rod('M0-.4V.9', 0.36, color);
      leaf([0, 0], 5.4, 0, color);
      line('M0-1.5l-.9-.8M0-1.5l.9-.8M0-2.7l-.7-.7M0-2.7l.7-.7', 0.16, '#FFFFFF', '90');
    });
  },
};

/**
 * A picture apart from `LEAF`, so the two can be shifted independently.
 */
export const LEAF_SHADOW: Art = {
  reach: [3, 1, 1],
  draw: (canvas) => createBrush(canvas).shadow([-0.3, 0], 1.8),
};

export const BUTTERFLY: Art = {
  reach: [3, 3, 2.5],
  draw: (canvas, { color }) => {
    const { ball, disc, line } = createBrush(canvas);
    // Mirrors position and tilt together. The lower wing lies beneath the upper one, and the body
    // comes last to cover the joints.
    for (const side of [-1, 1]) {
      ball([0.9 * side, 0.8], 0.8, 1, mix(color, '#E8704A', 0.25), -0.6 * side);
      ball([1.25 * side, -0.7], 1.1, 1.45, color, 0.7 * side);
      disc([1.5 * side, -0.9], 0.36, 0.36, '#FFFFFF', 'D0');
      line(`M0-.9Q${0.1 * side}-1.8 ${0.5 * side}-2.1`, 0.1, '#5A3A28');
    }
    ball([0, 0.1], 0.26, 1.15, '#5A3A28');
  },
};

export const FIREFLY: Art = {
  reach: [3, 3, 3],
  draw: (canvas) => {
    const { light, disc } = createBrush(canvas);
    light([0, 0], 3, 3, '#FFF0A0', 0.6);
    disc([0, 0], 0.42, 0.42, '#FFFBD8');
  },
};

/** Lies round the selected place. */
export const RING: Art = {
  reach: [14, 6, 7],
  draw: (canvas) => {
    const { line, disc } = createBrush(canvas);
    // Two half arcs, since a single SVG arc that ends where it starts draws nothing.
    const ring = 'M-12 .4a12 4.6 0 1 0 24 0a12 4.6 0 1 0-24 0';
    disc([0, 0.4], 12, 4.6, '#FFFBD8', '44');
    line(ring, 1.8, '#FFFBD8', '44');
    line(ring, 0.6, '#FFFFFF', 'DD');
  },
};

export const ZIZU_SHADOW: Art = {
  reach: [9, 3, 3],
  draw: (canvas) => createBrush(canvas).shadow([-0.4, 0], 5.6, '30'),
};

export const HEARTS: Art = {
  reach: [7, 7, 1],
  draw: (canvas) => {
    const { turned, shape } = createBrush(canvas);
    // The tip lies at the origin, so `turned` tilts and scales each heart about its tip.
    const heart = () => shape('M0 0C-3.4-2.2-1.6-4.8 0-3C1.6-4.8 3.4-2.2 0 0', -4, 0.4, '#FF7F7A');
    turned([-1, -1], -0.15, heart, [1.15, 1.15]);
    turned([-4.4, 0.4], -0.5, heart, [0.55, 0.55]);
    shape('M3.4-5Q3.7-3.1 5.4-2.8Q3.7-2.5 3.4-.6Q3.1-2.5 1.4-2.8Q3.1-3.1 3.4-5', -5, 0, '#F6C453');
  },
};

const PUFFS = [
  [-4.4, -1.3, 2.5],
  [-0.4, -2.6, 3.7],
  [4, -1.2, 2.8],
] as const;
