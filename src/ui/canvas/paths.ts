import type { Geometry, PathCommand, RigShape } from '@design/companion/core/display-list';
import { type Contour, contoursOf } from './outlines';
import { isPathData } from './path-data';

export const pathOf = (geometry: Geometry): Path2D => {
  switch (geometry.kind) {
    case 'shape':
      return shapePath(geometry.shape);
    case 'commands':
      return commandPath(geometry.commands);
    case 'oval':
    case 'rect':
      return boxPath(geometry);
  }
};

export type TracedContour = { readonly path: Path2D; readonly length: number };

/** The lines of an outline with their lengths, worked out once for as long as the outline lives. */
export const tracedContours = (commands: readonly PathCommand[]): readonly TracedContour[] => {
  const known = traced.get(commands);
  if (known) return known;
  const contours = contoursOf(commands).map((contour: Contour) => ({
    path: commandPath(contour.commands),
    length: contour.length,
  }));
  traced.set(commands, contours);
  return contours;
};

const traced = new WeakMap<readonly PathCommand[], readonly TracedContour[]>();

// A rig's shapes live as long as the rig: each becomes a path once, for all frames drawn from it.
const shapePaths = new WeakMap<RigShape, Path2D>();

const shapePath = (shape: RigShape): Path2D => {
  const known = shapePaths.get(shape);
  if (known) return known;
  const path = buildShape(shape);
  shapePaths.set(shape, path);
  return path;
};

const buildShape = (shape: RigShape): Path2D => {
  if (shape.kind === 'path') {
    if (!isPathData(shape.d)) throw new Error(`Invalid SVG path in companion rig: ${shape.d}`);
    return new Path2D(shape.d);
  }
  const path = new Path2D();
  const { cx, cy } = shape;
  if (shape.kind === 'ellipse') path.ellipse(cx, cy, shape.rx, shape.ry, 0, 0, Math.PI * 2);
  else path.roundRect(cx - shape.w / 2, cy - shape.h / 2, shape.w, shape.h, shape.r);
  if (!shape.rotate) return path;
  const turned = new Path2D();
  turned.addPath(path, new DOMMatrix().translate(cx, cy).rotate(shape.rotate).translate(-cx, -cy));
  return turned;
};

const boxPath = ({ kind, l, t, r, b }: Extract<Geometry, { kind: 'oval' | 'rect' }>): Path2D => {
  const path = new Path2D();
  if (kind === 'rect') path.rect(l, t, r - l, b - t);
  else path.ellipse((l + r) / 2, (t + b) / 2, (r - l) / 2, (b - t) / 2, 0, 0, Math.PI * 2);
  return path;
};

const commandPath = (commands: readonly PathCommand[]): Path2D => {
  const path = new Path2D();
  for (const command of commands) {
    switch (command[0]) {
      case 'M':
        path.moveTo(command[1], command[2]);
        break;
      case 'L':
        path.lineTo(command[1], command[2]);
        break;
      case 'Q':
        path.quadraticCurveTo(command[1], command[2], command[3], command[4]);
        break;
      case 'C':
        path.bezierCurveTo(command[1], command[2], command[3], command[4], command[5], command[6]);
        break;
      case 'Z':
        path.closePath();
        break;
    }
  }
  return path;
};
