// Apart from the index, so that only who joins outlines loads the library for it.
import type { PathCommand } from '@design/companion/core/display-list';
import clipping, { type Pair } from 'polygon-clipping';
import { spotsOf } from './outlines';

/**
 * Closed outlines as one, without the lines inside it. Curves become short chords. Where a shape
 * cannot be joined, the answer is the outline of those before it.
 */
export const unionOf = (shapes: readonly (readonly PathCommand[])[]): PathCommand[] => {
  const [first, ...others] = shapes.map((shape) => [spotsOf(shape).map(([x, y]): Pair => [x, y])]);
  if (!first) return [];
  try {
    return clipping
      .union(first, ...others)
      .flat()
      .flatMap((ring): PathCommand[] => [
        ...ring.map(([x, y], index): PathCommand => (index === 0 ? ['M', x, y] : ['L', x, y])),
        ['Z'],
      ]);
  } catch {
    return unionOf(shapes.slice(0, -1));
  }
};
