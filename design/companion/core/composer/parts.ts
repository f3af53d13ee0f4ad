import type { Builder, FaceState, Geometry, Matrix3 } from '../display-list';
import { shaped } from '../drawing/geometry';
import type { RigLayer, RigPart } from '../rigs/format';
import { drawEye, drawMouth, inside } from './face';
import type { Figure } from './placement';

export const under = (b: Builder, matrix: Matrix3, draw: () => void): void => {
  b.save();
  b.concat(matrix);
  draw();
  b.restore();
};

/** Drawn before the parts, which cover its inner side and leave an outline around them all. */
export const contour = (
  b: Builder,
  { rig, matricesOf }: Figure,
  parts: readonly RigPart[],
  token: string | null,
): void => {
  if (token === null) return;
  for (const part of parts) {
    const layers = part.kind === 'shapes' ? part.layers.filter((layer) => layer.silhouette) : [];
    if (layers.length === 0) continue;
    under(b, matricesOf(part).world, () => {
      for (const { shape, fill, stroke } of layers) {
        if (!fill && !stroke) continue;
        const geometry = shaped(shape);
        const width = rig.silhouetteWidth + (fill ? rig.silhouetteWidth : (stroke?.width ?? 0));
        if (fill) b.draw(geometry, b.solid(token));
        b.draw(geometry, b.stroke({ token, width }));
      }
    });
  }
};

export const drawPart = (b: Builder, { pose, matricesOf }: Figure, part: RigPart): void =>
  under(b, matricesOf(part).world, () => {
    if (part.kind === 'shapes') drawLayers(b, part.layers, pose.face);
    else if (part.kind === 'eye') drawEye(b, part.eye, pose.face);
    else drawMouth(b, part.mouth, pose.face);
  });

const drawLayers = (b: Builder, layers: readonly RigLayer[], face: FaceState) => {
  let base: Geometry | null = null;
  for (const { shape, fill, stroke, opacity = 1, bind, clipToPrevious } of layers) {
    const geometry = shaped(shape);
    const alpha = opacity * (bind === 'blush' ? face.blush : 1);
    const draw = () => {
      if (fill) b.draw(geometry, b.fill(fill, alpha));
      if (stroke) b.draw(geometry, b.stroke(stroke, alpha));
    };
    if (alpha <= 0) {
      if (!clipToPrevious) base = geometry;
    } else if (clipToPrevious && base) {
      inside(b, base, draw);
    } else {
      draw();
      base = geometry;
    }
  }
};
