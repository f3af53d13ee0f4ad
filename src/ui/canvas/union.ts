// Apart from the index, so that only who joins outlines loads the library for it.
import type { PathCommand } from '@design/companion/core/display-list';
import clipping, { type MultiPolygon, type Pair } from 'polygon-clipping';
import { spotsOf } from './outlines';

/**
 * Closed outlines as one, without the lines inside it. Curves become short chords. A shape that
 * cannot be joined is left out.
 */
export const unionOf = (shapes: readonly (readonly PathCommand[])[]): PathCommand[] => {
  let joined: MultiPolygon = [];
  for (const shape of shapes) {
    try {
      joined = clipping.union(joined, [spotsOf(shape).map(([x, y]): Pair => [x, y])]);
    } catch {}
  }
  return joined
    .flat()
    .flatMap((ring): PathCommand[] => [
      ...ring.map(([x, y], index): PathCommand => (index === 0 ? ['M', x, y] : ['L', x, y])),
      ['Z'],
    ]);
};
