// The pieces that the figure is made of: rings of vertices, and the triangles between them.

export type Vector = readonly [x: number, y: number, z: number];

/** The half axes of an ellipse: `a` across the body, `b` from front to back. */
export type CrossSection = { a: number; b: number };

export const RING_SEGMENTS = 28;
export const TUBE_SEGMENTS = 14;

/** `point` + `times` × `direction`. */
export const moved = (point: Vector, direction: Vector, times: number): Vector => [
  point[0] + direction[0] * times,
  point[1] + direction[1] * times,
  point[2] + direction[2] * times,
];

export const between = (from: Vector, to: Vector, share: number): Vector =>
  moved(from, moved(to, from, -1), share);

export const normalised = ([x, y, z]: Vector): Vector => {
  const length = Math.hypot(x, y, z) || 1;
  return [x / length, y / length, z / length];
};

export type Builder = ReturnType<typeof createBuilder>;

/** Rings are given from the bottom up, which winds every triangle to face outwards. */
export const createBuilder = () => {
  const positions: number[] = [];
  const triangles: number[] = [];

  const vertex = (point: Vector): number => positions.push(...point) / 3 - 1;

  const ellipse = (centre: Vector, u: Vector, w: Vector, { a, b }: CrossSection, count: number) =>
    Array.from({ length: count }, (_, index) => {
      const angle = (2 * Math.PI * index) / count;
      return vertex(moved(moved(centre, u, a * Math.cos(angle)), w, b * Math.sin(angle)));
    });

  const ring = (centre: Vector, section: CrossSection, count = RING_SEGMENTS) =>
    ellipse(centre, [1, 0, 0], [0, 0, 1], section, count);

  /** Across a limb whose axis points upwards within the figure's own plane. */
  const tubeRing = (centre: Vector, axis: Vector, section: CrossSection) =>
    ellipse(centre, normalised([axis[1], -axis[0], 0]), [0, 0, 1], section, TUBE_SEGMENTS);

  const around = (corners: number[], add: (at: number, next: number) => void) => {
    for (let at = 0; at < corners.length; at += 1) add(at, (at + 1) % corners.length);
  };

  /** Joins the rings, and closes the lowest one at `apex`. */
  const skin = (apex: number, rings: number[][]) => {
    rings.forEach((upper, index) => {
      const lower = rings[index - 1];
      around(upper, (j, k) => {
        if (!lower) triangles.push(apex, upper[j]!, upper[k]!);
        else triangles.push(lower[j]!, upper[j]!, lower[k]!, lower[k]!, upper[j]!, upper[k]!);
      });
    });
  };

  const ellipsoid = ([x, y, z]: Vector, [rx, ry, rz]: Vector, bands: number) => {
    const bottom = vertex([x, y - ry, z]);
    const rings = Array.from({ length: bands - 1 }, (_, index) => {
      const latitude = -Math.PI / 2 + ((index + 1) * Math.PI) / bands;
      const section = { a: rx * Math.cos(latitude), b: rz * Math.cos(latitude) };
      return ring([x, y + ry * Math.sin(latitude), z], section, TUBE_SEGMENTS);
    });
    const top = vertex([x, y + ry, z]);
    skin(bottom, rings);
    const last = rings.at(-1) ?? [];
    around(last, (j, k) => triangles.push(last[j]!, top, last[k]!));
  };

  return { positions, triangles, vertex, ring, tubeRing, skin, ellipsoid };
};
