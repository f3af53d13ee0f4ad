// What lies over a photo that is being measured.
import {
  type DrawOp,
  type Geometry,
  type Paint,
  type PathCommand,
  parseHex,
} from '@design/companion/core/display-list';
import { type CanvasFrame, recordDrawing } from '@/ui/canvas';
import type { Line, ScanOverlay } from '../geometry/readings';
import type { Size } from './Fitted';

export const SCAN_COLORS = {
  ground: '#061215',
  blank: '#0B1F24',
  standIn: '#3B5A61',
  shade: '#0412188C',
  pill: '#041218A8',
  found: '#3DDC97',
  sweep: '#5EC8FF',
  sweepLine: '#D9F3FF',
  failed: '#FF5A5F',
  ink: '#FFFFFF',
};

/** As a share of the photo's height. */
export const SWEEP_BAND = 0.08;

export const SKELETON_BONES = [
  ['leftShoulder', 'rightShoulder'],
  ['leftShoulder', 'leftElbow'],
  ['leftElbow', 'leftWrist'],
  ['rightShoulder', 'rightElbow'],
  ['rightElbow', 'rightWrist'],
  ['leftShoulder', 'leftHip'],
  ['rightShoulder', 'rightHip'],
  ['leftHip', 'rightHip'],
  ['leftHip', 'leftKnee'],
  ['leftKnee', 'leftAnkle'],
  ['rightHip', 'rightKnee'],
  ['rightKnee', 'rightAnkle'],
] as const;

/** In place of a photo that could not be decoded. */
export const standInFrame = (overlay: ScanOverlay | null, box: Size): CanvasFrame => {
  const ops = [draw(rect(0, box.height, box), fill(SCAN_COLORS.blank))];
  if (overlay) ops.push(draw(silhouetteOf(overlay, box), fill(SCAN_COLORS.standIn)));
  return [{ picture: recordDrawing(ops, box.width, box.height) }];
};

type Sweep = { overlay: ScanOverlay | null; isFailed: boolean; hasBand: boolean };

/** The layers at each value of `useSweep`. */
export const sweepFrames = ({ overlay, isFailed, hasBand }: Sweep, box: Size) => {
  const record = (ops: DrawOp[]) => recordDrawing(ops, box.width, box.height);
  const found = overlay ? foundOps(overlay, box) : [];
  const pulse = record(
    overlay ? [draw(silhouetteOf(overlay, box), fill(`${SCAN_COLORS.found}66`))] : [],
  );
  const edge: Geometry = { kind: 'rect', l: 1.5, t: 1.5, r: box.width - 1.5, b: box.height - 1.5 };

  return (value: number): CanvasFrame => {
    const y = Math.min(1, value) * box.height;
    const swept = record([
      { op: 'save' },
      { op: 'clip', geometry: rect(0, y, box) },
      ...found,
      { op: 'restore' },
      draw(rect(y, box.height, box), fill(SCAN_COLORS.shade)),
      ...(hasBand ? bandOps(y, isFailed, box) : []),
      ...(isFailed ? [draw(edge, stroke(SCAN_COLORS.failed, 3))] : []),
    ]);
    const opacity = value > 1 ? Math.sin((value - 1) * Math.PI) ** 2 : 0;
    return [{ picture: swept }, { picture: pulse, opacity }];
  };
};

const foundOps = ({ points, lines }: ScanOverlay, { width, height }: Size): DrawOp[] => {
  const pathOf = (all: Line[]): Geometry => ({
    kind: 'commands',
    commands: all.flatMap(({ x0, y0, x1, y1 }): PathCommand[] => [
      ['M', x0 * width, y0 * height],
      ['L', x1 * width, y1 * height],
    ]),
  });
  const bones = SKELETON_BONES.flatMap((names) => {
    const [from, to] = names.map((name) => points.find((point) => point.name === name));
    return from && to ? [{ x0: from.x, y0: from.y, x1: to.x, y1: to.y }] : [];
  });
  const dots = points.map(({ x, y }) => {
    const [cx, cy] = [x * width, y * height];
    return draw(
      { kind: 'oval', l: cx - 4, t: cy - 4, r: cx + 4, b: cy + 4 },
      fill(SCAN_COLORS.found),
    );
  });
  return [
    draw(pathOf(bones), stroke(SCAN_COLORS.found, 3)),
    ...dots,
    draw(pathOf(lines), stroke(SCAN_COLORS.ink, 2)),
  ];
};

const bandOps = (y: number, isFailed: boolean, box: Size): DrawOp[] => {
  const half = (SWEEP_BAND * box.height) / 2;
  const color = isFailed ? SCAN_COLORS.failed : SCAN_COLORS.sweep;
  const glow: Paint = {
    ...fill('#000000'),
    shader: {
      kind: 'linear',
      from: [0, y - half],
      to: [0, y + half],
      colors: ['00', '88', '00'].map((alpha) => parseHex(color + alpha)),
      positions: [0, 0.5, 1],
    },
  };
  return [
    draw(rect(y - half, y + half, box), glow),
    draw(rect(y - 1, y + 1, box), fill(isFailed ? color : SCAN_COLORS.sweepLine)),
  ];
};

const silhouetteOf = ({ silhouette }: ScanOverlay, { width, height }: Size): Geometry => ({
  kind: 'commands',
  commands: silhouette.flatMap(({ x0, x1, y, h }): PathCommand[] => {
    // Half a point more closes the seams between the rows.
    const [top, bottom] = [y * height, (y + h) * height + 0.5];
    return [
      ['M', x0 * width, top],
      ['L', x1 * width, top],
      ['L', x1 * width, bottom],
      ['L', x0 * width, bottom],
      ['Z'],
    ];
  }),
});

const rect = (t: number, b: number, box: Size): Geometry => ({
  kind: 'rect',
  l: 0,
  t,
  r: box.width,
  b,
});
const draw = (geometry: Geometry, paint: Paint): DrawOp => ({ op: 'draw', geometry, paint });
const fill = (color: string): Paint => ({ style: 'fill', color: parseHex(color) });
const stroke = (color: string, width: number): Paint => ({
  style: 'stroke',
  color: parseHex(color),
  width,
});
