import type { DisplayList } from '@design/companion/core/display-list';
import { bar, circle, fill, moved, oval, path, turned } from './shapes';

/** Rim, dish, food and three colours of what lies on it. */
export const PLATE_LOOKS = [
  ['#FFFFFF', '#F6C445', '#FBE9A6', '#5FA83B', '#E4572E', '#B9D96A'],
  ['#2B1F1F', '#F0A24B', '#F9D9A8', '#4C9A3A', '#F0623F', '#CFE38B'],
  ['#FFFFFF', '#DCEBF5', '#F4B66A', '#E4572E', '#6DB14B', '#F7E3B0'],
  ['#33302E', '#8C5A3C', '#F7E7CE', '#F6C445', '#5FA83B', '#E4572E'],
  ['#FFFFFF', '#BFE3C6', '#F9F1DC', '#E4572E', '#F6C445', '#4C9A3A'],
  ['#F3E9DC', '#E9736A', '#FAD9C8', '#6DB14B', '#F6C445', '#FFFFFF'],
] as const;

export const nameSeed = (name: string): number =>
  name.split('').reduce((hash, unit) => (hash * 31 + unit.charCodeAt(0)) % 100_003, 0);

/** Written around 0, 0 with a radius of 1. */
export const drawPlate = (name: string, size: number): DisplayList => {
  const seed = nameSeed(name);
  const [rim, dish, food, leaves, stick, crumbs] =
    PLATE_LOOKS[seed % PLATE_LOOKS.length] ?? PLATE_LOOKS[0];
  const turn = Math.floor(seed / 8) % 8;
  const radius = size / 2;
  return moved(
    [radius, 0, radius, 0, radius, radius, 0, 0, 1],
    [
      fill(circle(0, 0.06, 0.92), '#00000022'),
      fill(circle(0, 0, 0.92), rim),
      fill(circle(0, 0, 0.74), dish),
      ...turned(
        (turn * Math.PI) / 4,
        [0, 0],
        [
          fill(oval(-0.5, -0.42, 0.62, 0.4), food),
          fill(oval(-0.2, -0.08, 0.66, 0.42), food),
          fill(oval(-0.55, 0.1, 0.5, 0.34), food, { alpha: 0.85 }),
          ...turned(0.6, [0, -0.2], [fill(STICK, stick)]),
          fill(circle(-0.42, 0.02, 0.07), crumbs),
          fill(circle(0.34, 0.36, 0.06), crumbs),
          ...LEMON,
          fill(LEAF, leaves),
          ...turned(-1.15, LEAF_BASE, [fill(LEAF, leaves, { alpha: 0.9 })]),
          ...turned(1, LEAF_BASE, [fill(LEAF, '#3F8A33')]),
        ],
      ),
    ],
  );
};

const STICK = bar(-0.1, -0.52, 0.14, 0.6, 0.07);

const LEMON = [
  fill(circle(0.34, -0.3, 0.2), '#DDE86B'),
  fill(circle(0.34, -0.3, 0.15), '#F3F7B0'),
  fill(circle(0.34, -0.3, 0.04), '#DDE86B'),
];

const LEAF_BASE = [0, 0.05] as const;
const LEAF_LENGTH = 0.62;
const LEAF = path([
  ['M', ...LEAF_BASE],
  ['Q', -0.32 * LEAF_LENGTH, 0.05 - LEAF_LENGTH / 2, 0, 0.05 - LEAF_LENGTH],
  ['Q', 0.32 * LEAF_LENGTH, 0.05 - LEAF_LENGTH / 2, ...LEAF_BASE],
  ['Z'],
]);
