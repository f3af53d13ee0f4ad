import {
  type Color,
  type DrawOp,
  parseHex,
  type RigShape,
} from '@design/companion/core/display-list';
import { palettes } from '@/ui';
import { type CanvasFrame, recordDrawing } from '@/ui/canvas';
import type { InjectionSite } from '../../records';
import { AREA_COLOR, AREA_COVER, CHOSEN_AREA_COLOR } from './area-colors';
import {
  ABDOMEN_SHAPE,
  ART,
  ART_SCALE,
  LIMB_SHAPES,
  LIMB_SITES,
  NAVEL,
  type Shape,
} from './shapes';

// The figure looks the same in both schemes, and so does what lies on it.
const { ink, inkMuted, lineStrong, surface } = palettes.light;

export const LAST_SITE_COLOR = inkMuted;

/** The sites as they lie on the figure, each in the colour of its state; on his outline until then. */
export const drawRegions = (
  selected: InjectionSite | null,
  last: InjectionSite | null,
  hasPicture: boolean,
): CanvasFrame => {
  const colorOf = (site: InjectionSite): Color => {
    if (site === selected) return parseHex(CHOSEN_AREA_COLOR, AREA_COVER.chosen);
    if (site === last) return parseHex(LAST_SITE_COLOR, AREA_COVER.last);
    return parseHex(AREA_COLOR, AREA_COVER.open);
  };
  const ops: DrawOp[] = [
    ...(hasPicture
      ? []
      : [fill(OUTLINE, parseHex(lineStrong, 0.6)), line(OUTLINE, parseHex(inkMuted))]),
    ...ABDOMEN_HALVES.map(([site, shape]) => fill(shape, colorOf(site))),
    ...ABDOMEN_HALVES.map(([, shape]) => line(shape)),
    line(NAVEL_MARK, parseHex(ink, 0.7)),
    ...LIMB_SITES.flatMap((site) => {
      const shape = rounded(LIMB_SHAPES[site], 16);
      return [fill(shape, colorOf(site)), line(shape)];
    }),
  ];
  return [{ picture: recordDrawing(ops, ART.width, ART.height) }];
};

const units = (points: number): number => points / ART_SCALE;

const fill = (shape: RigShape, color: Color): DrawOp => ({
  op: 'draw',
  geometry: { kind: 'shape', shape },
  paint: { style: 'fill', color },
});

const line = (shape: RigShape, color = parseHex(surface)): DrawOp => ({
  op: 'draw',
  geometry: { kind: 'shape', shape },
  paint: { style: 'stroke', color, width: units(2) },
});

const rounded = ({ x, y, w, h, turn }: Shape, corner: number): RigShape => ({
  kind: 'roundRect',
  cx: x,
  cy: y,
  w,
  h,
  r: Math.min(units(corner), w / 2, h / 2),
  rotate: turn,
});

/** From between the ears, clockwise. */
const OUTLINE: RigShape = {
  kind: 'path',
  d: [
    'M130 62Q185 48 245 60L292 24Q308 60 303 105Q345 190 312 222Q295 240 264 247',
    'L352 345Q372 385 352 404Q322 404 290 366L270 520Q284 572 236 572Q196 572 201 525',
    'L197 460Q185 438 173 460L169 525Q174 572 134 572Q86 572 100 520',
    'L80 366Q48 404 18 404Q-2 385 18 345L106 247Q75 240 58 222Q25 190 67 105Q62 60 78 34z',
  ].join(''),
};

/** From the top of the middle line along the viewer's side, and back round the ring of the navel. */
const halfOfAbdomen = (side: 'left' | 'right'): RigShape => {
  const { x, y, w, h } = ABDOMEN_SHAPE;
  const r = Math.min(units(30), w / 2, h / 2);
  const [out, turn, back] = side === 'left' ? [-1, 0, 1] : [1, 1, 0];
  const { clear } = NAVEL;
  return {
    kind: 'path',
    d: [
      `M${x} ${y - h / 2}h${out * (w / 2 - r)}a${r} ${r} 0 0 ${turn} ${out * r} ${r}`,
      `v${h - 2 * r}a${r} ${r} 0 0 ${turn} ${-out * r} ${r}H${x}`,
      `V${NAVEL.y + clear}a${clear} ${clear} 0 0 ${back} 0 ${-2 * clear}z`,
    ].join(''),
  };
};

const ABDOMEN_HALVES = [
  ['abdomen_right', halfOfAbdomen('left')],
  ['abdomen_left', halfOfAbdomen('right')],
] as const;

const NAVEL_MARK: RigShape = {
  kind: 'path',
  d: `M${NAVEL.x - units(5)} ${NAVEL.y - units(3)}q0 ${units(6)} ${units(5)} ${units(6)}t${units(5)} ${units(-6)}`,
};
