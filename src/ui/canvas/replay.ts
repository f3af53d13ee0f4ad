import type {
  DisplayList,
  DrawOp,
  FillPaint,
  StrokePaint,
} from '@design/companion/core/display-list';
import { trimmedDash } from './outlines';
import { type Canvas2D, cssColor, inkOf } from './paints';
import { pathOf, tracedContours } from './paths';

export type Step = (canvas: Canvas2D) => void;

export const replayDisplayList = (canvas: Canvas2D, ops: DisplayList): void => {
  for (const op of ops) stepOf(op)(canvas);
};

/** Builds the paths of a step now, so that the step itself only lays on paint. */
export const stepOf = (op: DrawOp): Step => {
  switch (op.op) {
    case 'save':
      return (canvas) => canvas.save();
    case 'restore':
      return (canvas) => canvas.restore();
    case 'concat': {
      const [a, b, c, d, e, f] = op.matrix;
      return (canvas) => canvas.transform(a, d, b, e, c, f);
    }
    case 'clip': {
      const path = pathOf(op.geometry);
      return (canvas) => canvas.clip(path);
    }
    case 'draw':
      return op.paint.style === 'fill'
        ? fillStep(pathOf(op.geometry), op.paint)
        : strokeStep(op, op.paint);
    default:
      return () => {};
  }
};

const fillStep =
  (path: Path2D, paint: FillPaint): Step =>
  (canvas) => {
    canvas.fillStyle = inkOf(canvas, paint);
    if (!paint.blur) canvas.fill(path);
    else if (paint.inset) drawInnerShadow(canvas, path, paint, paint.blur, paint.inset);
    else drawBlurred(canvas, paint, paint.blur, () => canvas.fill(path));
  };

/** The shadow of everything around the shape, where it falls into the shape. */
const drawInnerShadow = (
  canvas: Canvas2D,
  path: Path2D,
  paint: FillPaint,
  deviation: number,
  [x, y]: readonly [number, number],
): void => {
  const around = new Path2D();
  around.rect(-AROUND, -AROUND, 2 * AROUND, 2 * AROUND);
  around.addPath(path, new DOMMatrix().translate(x, y));
  canvas.save();
  canvas.clip(path);
  drawBlurred(canvas, paint, deviation, () => canvas.fill(around, 'evenodd'));
  canvas.restore();
};

/** Beyond every edge of a drawing, and still short of `OUT_OF_SIGHT` on the densest screen. */
const AROUND = 1500;

const strokeStep = (op: Extract<DrawOp, { op: 'draw' }>, paint: StrokePaint): Step => {
  const lines = linesOf(op, paint);
  return (canvas) => {
    canvas.strokeStyle = inkOf(canvas, paint);
    canvas.lineWidth = paint.width;
    canvas.lineCap = paint.cap ?? 'round';
    canvas.lineJoin = 'round';
    const strokeAll = () => {
      for (const line of lines) {
        canvas.setLineDash(line.dash);
        canvas.stroke(line.path);
      }
    };
    if (paint.blur) drawBlurred(canvas, paint, paint.blur, strokeAll);
    else strokeAll();
  };
};

type Line = { readonly path: Path2D; readonly dash: number[] };

const linesOf = (
  { geometry }: Extract<DrawOp, { op: 'draw' }>,
  { trim, dash }: StrokePaint,
): Line[] => {
  if (trim === undefined || trim >= 1 || geometry.kind !== 'commands') {
    return [{ path: pathOf(geometry), dash: [...(dash ?? [])] }];
  }
  const contours = tracedContours(geometry.commands);
  let left = Math.max(0, trim) * contours.reduce((sum, contour) => sum + contour.length, 0);
  const lines: Line[] = [];
  for (const { path, length } of contours) {
    if (left <= 0) break;
    lines.push({ path, dash: trimmedDash(Math.min(left, length), length, dash) });
    left -= length;
  }
  return lines;
};

// Canvas filters are missing on iPhones, shadows are everywhere: the shape itself is drawn out of
// sight and its shadow falls where the shape belongs.
const OUT_OF_SIGHT = 20_000;

const drawBlurred = (
  canvas: Canvas2D,
  paint: FillPaint | StrokePaint,
  deviation: number,
  draw: () => void,
): void => {
  const now = canvas.getTransform();
  canvas.save();
  canvas.shadowColor = cssColor(paint.color);
  canvas.shadowBlur = 2 * deviation * Math.sqrt(Math.abs(now.a * now.d - now.b * now.c));
  canvas.shadowOffsetX = OUT_OF_SIGHT;
  canvas.setTransform(new DOMMatrix([1, 0, 0, 1, -OUT_OF_SIGHT, 0]).multiply(now));
  draw();
  canvas.restore();
};
