import type { PathCommand, Point } from '@design/companion/core/display-list';

/**
 * Appends a line through all points. Smoothed, it is the monotone cubic curve of Fritsch and
 * Carlson: between two points it never leaves their range, so no weight shows that nobody had.
 */
export const traceLine = (path: PathCommand[], points: readonly Point[], smooth: boolean): void => {
  const [first, ...others] = points;
  if (!first) return;
  path.push(['M', first.x, first.y]);
  const gaps = others.map((point, index) => point.x - points[index]!.x);
  if (!smooth || points.length < 3 || gaps.includes(0)) {
    for (const { x, y } of others) path.push(['L', x, y]);
    return;
  }
  const slopes = gaps.map((gap, index) => (others[index]!.y - points[index]!.y) / gap);
  const tangents = tangentsOf(slopes);
  others.forEach((end, index) => {
    const start = points[index]!;
    const third = gaps[index]! / 3;
    path.push([
      'C',
      start.x + third,
      start.y + tangents[index]! * third,
      end.x - third,
      end.y - tangents[index + 1]! * third,
      end.x,
      end.y,
    ]);
  });
};

const tangentsOf = (slopes: readonly number[]): number[] => {
  const tangents = [
    slopes[0]!,
    ...slopes.slice(1).map((slope, index) => {
      const before = slopes[index]!;
      return before * slope <= 0 ? 0 : (before + slope) / 2;
    }),
    slopes.at(-1)!,
  ];
  // In order: each stretch sees its first tangent as the stretch before has left it.
  slopes.forEach((slope, index) => {
    if (slope === 0) {
      tangents[index] = 0;
      tangents[index + 1] = 0;
      return;
    }
    const start = tangents[index]! / slope;
    const end = tangents[index + 1]! / slope;
    const size = start ** 2 + end ** 2;
    if (size <= 9) return;
    const shrink = 3 / Math.sqrt(size);
    tangents[index] = shrink * start * slope;
    tangents[index + 1] = shrink * end * slope;
  });
  return tangents;
};
