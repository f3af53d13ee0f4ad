/** Projects a pose into a flat picture. */
import { Euler, MathUtils, Quaternion, type Vector3 } from 'three';
import { figureShapes } from './figure';
import type { Drawing } from './places';
import { type Ball, blob, type Shape } from './shapes';
import { type Pose, skeletonOf, vector } from './skeleton';

/**
 * In picture coordinates, where y grows downwards. `extent` also uses it for a pair of least and
 * greatest.
 */
type Point = [x: number, y: number];
type Flat = { outline: Point[]; colour: string };
/** `margin` is the share of the side that stays empty at each edge. */
export type Look = { ground: string; mat: string; shadow: string; margin: number };

export const SIZE = 640;
const ON_WHITE: Look = { ground: '#FFFFFF', mat: '#E0F5E9', shadow: '#C2E3D0', margin: 0.04 };
/** Only what is this near the floor casts a shadow, which shows where the body rests. */
const SHADOW_HEIGHT = 16;

/**
 * The keys are the names that `pictureSvg` accepts; with another name it throws.
 */
export const posesOf = (drawing: Drawing): Record<string, Pose> =>
  'main' in drawing ? { main: drawing.main } : { start: drawing.start, peak: drawing.peak };

/** The poses of one drawing share camera and frame, so that only the body moves between them. */
export function pictureSvg(drawing: Drawing, name: string, look = ON_WHITE): string {
  const [round, above] = drawing.view.map(MathUtils.degToRad) as [number, number];
  // Turns the world instead of moving a camera: first about y, then about x. Afterwards x runs to
  // the right, y up and z towards the viewer.
  const camera = new Quaternion().setFromEuler(new Euler(above, -round, 0));
  // Cloned because `applyQuaternion` changes its vector, and the same balls are projected several
  // times.
  const seen = (point: Vector3) => point.clone().applyQuaternion(camera);
  const flat = ({ balls, colour }: Shape): Flat => ({
    colour,
    outline: hull(balls.flatMap(([at, radius]) => circle(seen(at), radius))),
  });
  // The mean depth of the ball centres, greater when nearer. Backdrops get a depth far behind any
  // body.
  const nearness = ({ balls, backdrop }: Shape) =>
    backdrop ? -1e6 : balls.reduce((sum, [at]) => sum + seen(at).z, 0) / balls.length;

  // Builds every pose, even those not drawn, since mat and frame have to fit them all.
  const scenes = Object.entries(posesOf(drawing)).map(([pose, each]) => {
    const body = skeletonOf(each);
    return {
      pose,
      shapes: [...figureShapes(body), ...(drawing.things ?? []).flatMap((thing) => thing(body))],
    };
  });
  const everything = scenes.flatMap(({ shapes }) => shapes);
  const shapes = scenes.find(({ pose }) => pose === name)!.shapes;
  const mat = matUnder(everything, look.mat);
  // One low ball is enough for the whole shape to cast a shadow, its higher balls included. Each
  // ball drops straight down as a circle 1.5 wider than itself.
  const shadows = shapes
    .filter(({ balls, backdrop }) => !backdrop && balls.some(([at]) => at.y < SHADOW_HEIGHT))
    .map(({ balls }) =>
      blob(look.shadow, ...balls.flatMap(([at, radius]) => onFloor(at.x, at.z, radius + 1.5))),
    );
  // The sort is stable, so backdrops, all equally far, keep their given order: the strip at the
  // foot of a wall stays in front of it.
  const sorted = shapes.toSorted((a, b) => nearness(a) - nearness(b));
  // Later polygons cover earlier ones, hence mat, shadows, then shapes from far to near.
  const polygons = [mat, ...shadows, ...sorted].map(flat).map(
    ({ outline, colour }) =>
      `<polygon fill="${colour}" points="${outline
        .flat()
        .map((value) => value.toFixed(2))
        .join(' ')}"/>`,
  );
  const [x, y, side] = squareRound(
    [mat, ...everything].flatMap(({ balls }) =>
      balls.flatMap(([at, radius]) => corners(seen(at), radius)),
    ),
    look.margin,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="${x} ${y} ${side} ${side}">
<rect x="${x - 1}" y="${y - 1}" width="${side + 2}" height="${side + 2}" fill="${look.ground}"/>${polygons.join('')}</svg>`;
}

const turns = Array.from(
  { length: 28 },
  (_, at): Point => [Math.cos((at / 14) * Math.PI), Math.sin((at / 14) * Math.PI)],
);

/**
 * y is negated because SVG counts downwards. A ball without radius stays one point, which suits
 * the floor circles, already made of points.
 */
const circle = ({ x, y }: Vector3, radius: number): Point[] =>
  radius === 0 ? [[x, -y]] : turns.map(([cos, sin]) => [x + radius * cos, -y + radius * sin]);

const corners = ({ x, y }: Vector3, radius: number): Point[] => [
  [x - radius, -y - radius],
  [x + radius, -y + radius],
];

/**
 * The circle lies in the floor before projection, so the camera flattens it into an ellipse.
 */
const onFloor = (x: number, z: number, radius: number): Ball[] =>
  turns.map(([cos, sin]) => [vector([x + radius * cos, 0, z + radius * sin]), 0]);

/**
 * The fixed numbers give the mat a least size and keep `extent` from getting an empty list. With
 * the corner radius of 11 it covers at least x from -29 to 33.
 */
function matUnder(shapes: Shape[], colour: string): Shape {
  const low = shapes.flatMap(({ balls }) => balls.map(([at]) => at)).filter(({ y }) => y < 45);
  const xs = extent([-18, 22, ...low.map(({ x }) => x)]);
  const zs = extent([-26, 26, ...low.map(({ z }) => z)]);
  return blob(colour, ...xs.flatMap((x) => zs.flatMap((z) => onFloor(x, z, 11))));
}

function squareRound(points: Point[], margin: number): [x: number, y: number, side: number] {
  const [left, right] = extent(points.map(([x]) => x));
  const [top, bottom] = extent(points.map(([, y]) => y));
  // The margin is a share of the final side, hence the division: a width of 92 with margin 0.04
  // gives 92 / 0.92 = 100, with 4 free at each edge.
  const side = Math.max(right - left, bottom - top) / (1 - 2 * margin);
  return [(left + right - side) / 2, (top + bottom - side) / 2, side];
}

const extent = (values: number[]): Point => [
  values.reduce((a, b) => Math.min(a, b)),
  values.reduce((a, b) => Math.max(a, b)),
];

/** The convex hull, as a lower and an upper chain. */
function hull(points: Point[]): Point[] {
  // Drops the last kept point until the next one makes a strict left turn, so duplicates and
  // points on a straight edge vanish. For (0,0), (1,1), (2,0) the product is -2 and (1,1) goes;
  // the reversed pass gets +2 and keeps it.
  const chain = (ordered: Point[]) => {
    const kept: Point[] = [];
    for (const [x, y] of ordered) {
      while (kept.length >= 2) {
        const [[ax, ay], [bx, by]] = [kept.at(-2)!, kept.at(-1)!];
        if ((bx - ax) * (y - ay) - (by - ay) * (x - ax) > 1e-9) break;
        kept.pop();
      }
      kept.push([x, y]);
    }
    // The end of one chain is the start of the other, so it is left out here.
    return kept.slice(0, -1);
  };
  // The chains need points ordered by x, with ties by y.
  const sorted = points.toSorted((a, b) => a[0] - b[0] || a[1] - b[1]);
  return [...chain(sorted), ...chain(sorted.toReversed())];
}
