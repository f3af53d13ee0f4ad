import type { Circle, Spot } from '../world/layout';

/** Corners of the way round one circle. */
const CORNERS = 12;

/** The corners lie so much further out that the lines between them clear the circle. */
const OUTSIDE = 1.01 / Math.cos(Math.PI / CORNERS);

export const distance = (a: Spot, b: Spot): number => Math.hypot(a.x - b.x, a.z - b.z);

/** The turn at which somebody at one spot looks at the other. */
export const bearing = (from: Spot, to: Spot): number => Math.atan2(to.x - from.x, to.z - from.z);

export const ahead = ({ x, z }: Spot, turn: number, way: number): Spot => ({
  x: x + way * Math.sin(turn),
  z: z + way * Math.cos(turn),
});

export const lengthOf = (from: Spot, route: readonly Spot[]): number =>
  route.reduce((sum, spot, i) => sum + distance(route[i - 1] ?? from, spot), 0);

/** The nearest spot that lies in none of the circles and within `reach` of the middle. */
export const freeSpot = (wanted: Spot, circles: readonly Circle[], reach: number): Spot =>
  [wanted, ...circles.flatMap((circle) => [rim(circle, bearing(circle, wanted)), ...ring(circle)])]
    .filter((spot) => isFree(spot, circles, reach))
    .sort((a, b) => distance(a, wanted) - distance(b, wanted))[0] ?? wanted;

/** The shortest way past the circles, without its start; null when they close it off. */
export const findRoute = (
  from: Spot,
  to: Spot,
  around: readonly Circle[],
  reach: number,
): Spot[] | null => {
  // A circle that holds the start or the goal keeps only the part that is nearer to its middle.
  const circles = around.map((circle) => ({
    ...circle,
    radius: Math.min(circle.radius, distance(circle, from) - 0.01, distance(circle, to) - 0.01),
  }));
  const corners = circles.flatMap(ring).filter((spot) => isFree(spot, circles, reach));
  const open = [to, ...corners].map((spot) => ({ spot, way: Infinity, route: [] as Spot[] }));
  let here: (typeof open)[number] | undefined = { spot: from, way: 0, route: [] };
  while (here && here.way < Infinity) {
    if (here.spot === to) return here.route;
    const { spot, way, route } = here;
    for (const next of open) {
      const further = way + distance(spot, next.spot);
      if (further >= next.way || circles.some((circle) => cuts(spot, next.spot, circle))) continue;
      Object.assign(next, { way: further, route: [...route, next.spot] });
    }
    here = open.sort((a, b) => b.way + distance(b.spot, to) - a.way - distance(a.spot, to)).pop();
  }
  return null;
};

const rim = (circle: Circle, turn: number) => ahead(circle, turn, circle.radius * OUTSIDE);

const ring = (circle: Circle): Spot[] =>
  Array.from({ length: CORNERS }, (_, i) => rim(circle, (i / CORNERS) * 2 * Math.PI));

const isFree = (spot: Spot, circles: readonly Circle[], reach: number): boolean =>
  Math.hypot(spot.x, spot.z) <= reach + 1e-6 &&
  circles.every((circle) => distance(spot, circle) >= circle.radius);

const cuts = (a: Spot, b: Spot, circle: Circle): boolean => {
  const [x, z] = [b.x - a.x, b.z - a.z];
  const along = ((circle.x - a.x) * x + (circle.z - a.z) * z) / (x * x + z * z || 1);
  const share = Math.min(1, Math.max(0, along));
  return Math.hypot(a.x + share * x - circle.x, a.z + share * z - circle.z) < circle.radius;
};
