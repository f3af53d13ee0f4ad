/*
 * Works out butterflies and fireflies from the time alone, so they stand still when it does and no
 * flight is stored. The butterflies are solid pieces in one crowd, which `step` places anew; the
 * fireflies are mere glows and have to be painted again at each repaint.
 */
import type { Material } from 'three';
import { createCrowd } from './clay/crowd';
import {
  around,
  type Form,
  glowing,
  placing,
  put,
  scatter,
  type Triple,
  together,
} from './clay/form';
import { ball, turned } from './clay/shapes';
import type { Washes } from './clay/washes';
import { ink } from './colors';

/**
 * One butterfly for each colour.
 */
const COLORS = ['#FFC83D', '#F578A8', '#7FC1EE', '#FF9A5C'];

const FIREFLIES = 18;

/** They wander round the garden above Zizu's head and between the tall things and the lawn. */
export const createButterflies = (material: Material) => {
  // Three pieces for each butterfly, in the order wing, wing, body. `step` finds them as `index *
  // 3 + piece`, so the order and the count must match there.
  const { mesh, move } = createCrowd(
    COLORS.flatMap((color) => [
      wing(color, -1),
      wing(color, 1),
      ball([0.018, 0.018, 0.08], ink, 5),
    ]),
    material,
  );
  const flight = (index: number, seconds: number): Triple => {
    // Odd ones fly the other way round. At 0.11 radians a second a round takes about 57 seconds.
    const turn = 2.7 + index * 1.3 + seconds * 0.11 * (index % 2 ? -1 : 1);
    return around(
      turn + 0.2 * Math.sin(seconds * 0.7 + index),
      2.05 + 0.4 * Math.sin(seconds * 0.9 + index * 2),
      1.4 + 0.13 * Math.sin(seconds * 1.7 + index * 3),
    );
  };
  return {
    mesh,
    step: (seconds: number, size: number) => {
      for (const index of COLORS.keys()) {
        const at = flight(index, seconds);
        // Where it will be 0.2 seconds later gives the direction it faces.
        const [x, , z] = flight(index, seconds + 0.2);
        const heading = Math.atan2(x - at[0], z - at[2]);
        const lift = 0.5 + 0.55 * Math.sin(seconds * 13 + index * 3);
        [-lift, lift, 0].forEach((roll, piece) => {
          // The size stays above 0, as a matrix scaled by 0 has no inverse.
          move(index * 3 + piece, placing(at, [-0.35, heading, roll], Math.max(0.001, size * 0.8)));
        });
      }
    },
  };
};

export const paintFireflies = (seconds: number, washes: Washes): void => {
  for (let fly = 0; fly < FIREFLIES; fly++) {
    const at = around(
      fly * 2.4 + 0.15 * Math.sin(seconds * 0.4 + fly),
      2.3 + 2.4 * scatter(fly, 12) + 0.3 * Math.sin(seconds * 0.5 + fly * 3),
      0.7 + 0.9 * scatter(fly, 13) + 0.15 * Math.sin(seconds * 0.8 + fly * 2),
    );
    // Swings between 0.4 and 1, at a different moment for each fly.
    const strength = 0.7 + 0.3 * Math.sin(seconds * 1.8 + fly * 1.7);
    washes.hang({ at, radius: 0.17, color: '#F2F58A', strength: strength * 0.4 });
    washes.hang({ at, radius: 0.05, color: '#FFFBC8', strength: strength * 1.3 });
  }
};

const wing = (color: string, side: number): Form =>
  glowing(
    together(
      put(lens(color), [side * 0.1, 0, 0.05], [0, -side * 0.5, 0], [0.105, 0.01, 0.072]),
      put(lens(color), [side * 0.07, 0, -0.055], [0, side * 0.6, 0], [0.07, 0.01, 0.055]),
    ),
    0.6,
  );

/** All its corners are on its rim, which stays round when a butterfly passes close by. */
const lens = (color: string): Form =>
  turned(
    [
      [0, -1],
      [1, 0],
      [0, 1],
    ],
    color,
    16,
  );
