/** Weights, bands and furniture. What is held takes its place from the hands. */
import type { Vector3 } from 'three';
import { backdrop, blob, board, disc, line, ring, type Shape } from './shapes';
import { type Limb, moved, type Side, type Skeleton, type Triple, vector } from './skeleton';

export type Thing = (body: Skeleton) => Shape[];

export const SEAT_HEIGHT = 45;
export const COUNTER_HEIGHT = 88;
export const BAR_HEIGHT = 216;
export const STEEL = '#A3AEB8';
export const PAD = '#C3CFDA';
export const WEIGHT = '#6B4FBB';
/** For a weight that lies behind or upon another. */
export const PALE_WEIGHT = '#9780DB';
const WOOD = '#D9B98C';
const DARK_WOOD = '#BE9A69';
const WALL = '#E9E4DA';
const BAND = '#E5484D';
const ARROW = '#F2A516';

export const betweenHands = ({ arms }: Skeleton) => arms[0].end.clone().lerp(arms[1].end, 0.5);

const weightOnBar = (
  centre: Vector3,
  axis: Vector3,
  half: number,
  radius: number,
  overhang = 0,
  colour = WEIGHT,
) => [
  ...line(STEEL, 1.5, moved(centre, axis, -half - overhang), moved(centre, axis, half + overhang)),
  ...[-half, half].map((along) => disc(colour, moved(centre, axis, along), axis, radius, 5.5)),
];
const dumbbellAt = (centre: Vector3, axis: Vector3, side: Side = 1) =>
  weightOnBar(centre, axis, 10.5, 7, 0, side === 1 ? WEIGHT : PALE_WEIGHT);

/** The handle lies across the lower arm: from side to side, or from front to back as a hammer is held. */
const gripped = ({ joint, end, side }: Limb, grip: 'across' | 'hammer' | Triple) => {
  const forearm = end.clone().sub(joint).normalize();
  const across = vector([0, 0, 1]);
  if (grip === 'hammer') return dumbbellAt(end, across.cross(forearm).normalize(), side);
  return dumbbellAt(
    end,
    (grip === 'across' ? across : vector(grip)).projectOnPlane(forearm).normalize(),
    side,
  );
};

export const dumbbells =
  (grip: Parameters<typeof gripped>[1]): Thing =>
  ({ arms }) =>
    arms.flatMap((arm) => gripped(arm, grip));

export const rightDumbbell: Thing = ({ arms }) => gripped(arms[0], [1, 0, 0]);

/** One dumbbell that hangs from both hands by its upper end. */
export const cuppedDumbbell: Thing = (body) =>
  dumbbellAt(betweenHands(body).add(vector([0, -6, 0])), vector([0, 1, 0]));

/** One dumbbell with a hand on each end. */
export const crossDumbbell: Thing = (body) => dumbbellAt(betweenHands(body), vector([0, 0, 1]));

export const barbell =
  (plateRadius: number): Thing =>
  (body) =>
    weightOnBar(betweenHands(body), vector([0, 0, 1]), 58, plateRadius, 10);

/** It hangs straight down, unless it is swung. */
export const kettlebell =
  (hold: 'right' | 'both' | 'swung'): Thing =>
  (body) => {
    const [{ end, root }] = body.arms;
    const grip = hold === 'right' ? end : betweenHands(body);
    const down = hold === 'swung' ? end.clone().sub(root).setZ(0).normalize() : vector([0, -1, 0]);
    const across = vector(hold === 'right' ? [1, 0, 0] : [0, 0, 1]);
    const corner = (aside: number, below: number) => moved(moved(grip, across, aside), down, below);
    return [
      ...line(
        WEIGHT,
        1.7,
        corner(-6, 12),
        corner(-8, 2),
        corner(-5, 0),
        corner(5, 0),
        corner(8, 2),
        corner(6, 12),
      ),
      blob(WEIGHT, [corner(0, 18), 10]),
    ];
  };

/** A band from the right hand to the left one, by way of these points. */
export const band =
  (via: (body: Skeleton) => Vector3[] = () => []): Thing =>
  (body) =>
    line(BAND, 1.3, body.arms[0].end, ...via(body), body.arms[1].end);

export const bandUnderFeet = band(({ legs }) =>
  legs.map(({ end, point, up, side }) =>
    moved(moved(end, point, 6), up, -6.7).add(vector([0, 0, 5.5], side)),
  ),
);

/** A loop round both thighs above the knees, or round both ankles. */
export const loop =
  (where: 'knees' | 'ankles'): Thing =>
  ({ legs }) => {
    const [right, left] = legs.map(({ root, joint, end }) =>
      where === 'knees' ? joint.clone().lerp(root, 0.2) : end.clone().lerp(joint, 0.2),
    ) as [Vector3, Vector3];
    const [{ root, joint, end }] = legs;
    const radius = where === 'knees' ? 7.4 : 5.4;
    const apart = right.clone().sub(left).setLength(radius);
    const bone = (where === 'knees' ? root : end).clone().sub(joint);
    const round = ring(vector([0, 0, 0]), bone.cross(apart).setLength(radius), apart, 0);
    const points = round.map(([offset], at) => offset.add(at < 10 ? right : left));
    return line(BAND, 1.7, ...points, points[0]!);
  };

/** Shows the way in which a hand presses, where no weight or movement tells it. */
export const effort =
  (hand: 0 | 1, from: Triple, to: Triple): Thing =>
  ({ arms }) => {
    const [tail, tip] = [vector(from).add(arms[hand].end), vector(to).add(arms[hand].end)];
    const way = tip.clone().sub(tail).normalize();
    const neck = moved(tip, way, -7);
    const aside = vector([1, 0, 0]).cross(way).setLength(4.5);
    return [
      ...line(ARROW, 1.5, tail, neck),
      blob(ARROW, [tip, 0.6], ...ring(neck, aside, aside.clone().cross(way), 0.6)),
    ];
  };

/** The middle of its seat, and the way in which somebody on it would look. */
export const chair =
  (x: number, facing: 1 | -1 = 1, z = 0): Thing =>
  () => {
    const [back, front] = [x - 19 * facing, x + 19 * facing];
    return [
      ...board(WOOD, [x - 21, x + 21], [z - 23, z + 23], SEAT_HEIGHT, 4),
      ...[z - 20, z + 20].flatMap((side) => [
        ...line(DARK_WOOD, 1.8, [front, 1.8, side], [front, SEAT_HEIGHT - 5, side]),
        ...line(DARK_WOOD, 1.8, [back, 1.8, side], [back, 94, side]),
      ]),
      ...[70, 82, 94].flatMap((y) => line(WOOD, 2.2, [back, y, z - 20], [back, y, z + 20])),
    ];
  };

export const bench =
  (xs: [number, number], zs: [number, number] = [-15, 15]): Thing =>
  () => [
    ...board(PAD, xs, zs, SEAT_HEIGHT, 7),
    ...[xs[0] + 5, xs[1] - 5].flatMap((x) =>
      [zs[0] + 5, zs[1] - 5].flatMap((z) => line(STEEL, 2, [x, 2, z], [x, SEAT_HEIGHT - 8, z])),
    ),
  ];

/** A cupboard whose near edge is at `x`. */
export const counter =
  (x: number): Thing =>
  () => [
    backdrop(
      WALL,
      ...[x + 4, x + 40].flatMap((at) =>
        [-40, 40].flatMap((z): Triple[] => [
          [at, 1.5, z],
          [at, COUNTER_HEIGHT - 5, z],
        ]),
      ),
    ),
    ...board(WOOD, [x, x + 44], [-43, 43], COUNTER_HEIGHT, 4).map((shape) => ({
      ...shape,
      backdrop: true,
    })),
  ];

export const wall =
  (x: number, halfWidth = 50, height = 185): Thing =>
  () => {
    const face = x + Math.sign(x) * 1.5;
    const sheet = (colour: string, top: number) =>
      backdrop(
        colour,
        ...[-halfWidth, halfWidth].flatMap((z): Triple[] => [
          [face, 1.5, z],
          [face, top, z],
        ]),
      );
    return [sheet(WALL, height), sheet('#D6CFC0', 7)];
  };

/** A doorway, one post of which stands before the figure. */
export const doorframe =
  (x: number): Thing =>
  () => [
    backdrop(WALL, [x, 1.5, 0], [x, 186, 0], [x, 186, -70], [x, 1.5, -70]),
    ...line(WOOD, 4.5, [x, 4.5, 0], [x, 186, 0], [x, 186, 80], [x, 4.5, 80]),
  ];

export const pullUpBar: Thing = () => [
  ...line(WEIGHT, 1.8, [0, BAR_HEIGHT, -52], [0, BAR_HEIGHT, 52]),
  ...[-52, 52].flatMap((z) => line(STEEL, 2.5, [0, 2.5, z], [0, BAR_HEIGHT + 8, z])),
];
