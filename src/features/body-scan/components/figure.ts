// The outline of a standing person, in the units of `FIGURE_BOX`.
import {
  type Commands,
  ellipseCommands,
  mapCommands,
  type Pair,
  parseCommands,
} from '@design/companion/core/drawing/commands';
import { unionOf } from '@/ui/canvas/union';
import type { ScanView } from '../geometry/landmarks';

/** The arms of the front figure reach beyond it. */
export const FIGURE_BOX = { width: 200, height: 520 };

/**
 * Where the figure stands in the camera's picture, in shares of its height. A phone at the waist
 * sees people this low, and whoever fills the figure passes, also when the phone leans back.
 */
export const PLACE_IN_PICTURE = { top: 0.22, bottom: 0.9 };

export const figurePath = (view: ScanView): Commands => unionOf(view === 'side' ? side() : front());

const front = (): Commands[] => [
  oval(69, 4, 62, 76),
  ...limb([100, 70], 30, [100, 104], 32),
  parseCommands(
    'M72 98 L128 98 C140.2 98 150 107.8 150 120 L150 122 C150 134.2 140.2 144 128 144 L72 144 ' +
      'C59.8 144 50 134.2 50 122 L50 120 C50 107.8 59.8 98 72 98 Z',
  ),
  parseCommands('M52 118 L148 118 L140 182 L133 236 L142 288 L58 288 L67 236 L60 182 Z'),
  ...pair([
    ...limb([58, 118], 27, [16, 190], 22),
    ...limb([16, 190], 22, [-22, 258], 17),
    ellipseCommands(-28, 270, 12, 15),
  ]),
  ...pair([
    ...limb([79, 284], 42, [82, 400], 28),
    ...limb([82, 400], 28, [84, 498], 19),
    ellipseCommands(79, 508, 19, 9),
  ]),
];

/** Facing right, as the mirrored preview shows a left side. */
const side = (): Commands[] => [
  oval(74, 5, 56, 74),
  parseCommands('M127 39 L135 51 L127 54 Z'),
  ...limb([97, 70], 26, [98, 104], 28),
  parseCommands(
    'M86 100 C74 112 70 150 74 182 C77 204 82 214 80 228 C70 246 66 276 80 298 L124 298 ' +
      'C130 278 130 258 124 240 C120 226 120 214 122 204 C134 178 136 140 124 118 ' +
      'C118 108 114 102 110 100 Z',
  ),
  ...limb([100, 122], 22, [108, 206], 19),
  ...limb([108, 206], 19, [116, 282], 15),
  oval(109, 283, 18, 26),
  ...limb([102, 290], 44, [106, 402], 30),
  ...limb([106, 402], 30, [102, 496], 20),
  oval(87, 416, 20, 56),
  oval(91, 499, 50, 18),
];

const oval = (x: number, y: number, width: number, height: number) =>
  ellipseCommands(x + width / 2, y + height / 2, width / 2, height / 2);

const limb = (a: Pair, widthA: number, b: Pair, widthB: number): Commands[] => {
  const length = Math.hypot(b[0] - a[0], b[1] - a[1]);
  const beside = ([x, y]: Pair, width: number): Pair => [
    x - ((b[1] - a[1]) * width) / 2 / length,
    y + ((b[0] - a[0]) * width) / 2 / length,
  ];
  return [
    [
      ['M', ...beside(a, widthA)],
      ['L', ...beside(b, widthB)],
      ['L', ...beside(b, -widthB)],
      ['L', ...beside(a, -widthA)],
      ['Z'],
    ],
    ellipseCommands(...a, widthA / 2, widthA / 2),
    ellipseCommands(...b, widthB / 2, widthB / 2),
  ];
};

const pair = (shapes: Commands[]): Commands[] => [
  ...shapes,
  ...shapes.map((shape) => mapCommands(shape, (x, y) => [FIGURE_BOX.width - x, y])),
];
