import { ellipsePerimeter } from '../records';
import type { CrossSection } from './builder';

type Length = number | null | undefined;

/** A length counts only when it is a number above zero. */
export const given = (cm: Length): number | null =>
  typeof cm === 'number' && Number.isFinite(cm) && cm > 0 ? cm : null;

/** The ellipse of a site from what is known of it. `aspect` is its width to its depth otherwise. */
export const sectionOf = (
  circumference: Length,
  width: Length,
  depth: Length,
  aspect: number,
  fallbackCircumference: number,
): CrossSection => {
  const girth = given(circumference) ?? fallbackCircumference;
  const a = (given(width) ?? 0) / 2;
  const b = (given(depth) ?? 0) / 2;
  if (a > 0 || b > 0) return { a: a || otherAxis(b, girth), b: b || otherAxis(a, girth) };
  const across = girth / ellipsePerimeter(1, 1 / aspect);
  return { a: across, b: across / aspect };
};

export type LevelSection = CrossSection & { y: number };

/** Lays a Catmull-Rom spline through the sections, with `steps` of them from one to the next. */
export const smooth = (sections: readonly LevelSection[], steps: number): LevelSection[] =>
  sections.flatMap((from, index) => {
    const to = sections[index + 1];
    if (!to) return [from];
    const before = sections[index - 1] ?? from;
    const after = sections[index + 2] ?? to;
    return Array.from({ length: steps }, (_, step) => {
      const t = step / steps;
      const axis = (name: 'a' | 'b') =>
        Math.max(0.5, spline(before[name], from[name], to[name], after[name], t));
      return { y: from.y + (to.y - from.y) * t, a: axis('a'), b: axis('b') };
    });
  });

/** By halving; a girth that no such ellipse has gives the flattest or the deepest one. */
const otherAxis = (known: number, girth: number): number => {
  let low = 0.05 * known;
  let high = 20 * known;
  for (let step = 0; step < 60; step += 1) {
    const middle = (low + high) / 2;
    if (ellipsePerimeter(known, middle) < girth) low = middle;
    else high = middle;
  }
  return (low + high) / 2;
};

const spline = (p0: number, p1: number, p2: number, p3: number, t: number): number =>
  0.5 *
  (2 * p1 +
    (p2 - p0) * t +
    (2 * p0 - 5 * p1 + 4 * p2 - p3) * t ** 2 +
    (-p0 + 3 * p1 - 3 * p2 + p3) * t ** 3);
