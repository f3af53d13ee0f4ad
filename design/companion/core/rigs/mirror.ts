/*
 * Reflects left parts across a vertical line so that only one side of an animal has to be drawn.
 * mirrorPart handles the whole part and passes layers down to the shape and fill helpers, which
 * build new objects and leave the input unchanged. Input that cannot be mirrored throws.
 */
import type { Point, RigFill, RigShape } from '../display-list';
import type { RigLayer, RigPart } from './format';

/** The right twin of a left part. Catch-lights stay, so both eyes are lit from the same side. */
export const mirrorPart = (part: RigPart, axis: number, id: string, z: number): RigPart => {
  if (part.side !== 'left') throw new Error(`Only left parts are mirrored (${part.id})`);
  const twin = { id, z, side: 'right', pivot: mirrorPoint(part.pivot, axis) } as const;
  switch (part.kind) {
    case 'shapes':
      return { ...part, ...twin, layers: part.layers.map((layer) => mirrorLayer(layer, axis)) };
    case 'eye': {
      const { cx, pupil } = part.eye;
      // Subtracting from 0 keeps a zero offset at 0, where negation would give -0.
      const eye = { ...part.eye, cx: 2 * axis - cx, pupil: { ...pupil, dx: 0 - pupil.dx } };
      return { ...part, ...twin, eye };
    }
    case 'mouth':
      throw new Error(`Mouths are centred and never mirrored (${part.id})`);
  }
};

/**
 * With the axis at 256, x 196 becomes 316; mirroring twice gives the first point back.
 */
export const mirrorPoint = ({ x, y }: Point, axis: number): Point => ({ x: 2 * axis - x, y });

export const mirrorShape = (shape: RigShape, axis: number): RigShape => {
  if (shape.kind === 'path') {
    throw new Error('Path shapes are not mirrored automatically; author both sides explicitly.');
  }
  // A reflection reverses the sense of a turn. The key is added only if it was there, since
  // validateRig rejects undefined values.
  const turn = shape.rotate === undefined ? {} : { rotate: 0 - shape.rotate };
  return { ...shape, cx: 2 * axis - shape.cx, ...turn };
};

const mirrorLayer = (layer: RigLayer, axis: number): RigLayer => ({
  ...layer,
  shape: mirrorShape(layer.shape, axis),
  ...(layer.fill && { fill: mirrorFill(layer.fill, axis) }),
});

/**
 * A gradient's points lie in the same space as the shape and must move with it, or the shading
 * would stay on the left.
 */
const mirrorFill = (fill: RigFill, axis: number): RigFill => {
  if (fill.kind === 'solid') return fill;
  if (fill.kind === 'radial') return { ...fill, center: mirrorPoint(fill.center, axis) };
  return { ...fill, from: mirrorPoint(fill.from, axis), to: mirrorPoint(fill.to, axis) };
};
