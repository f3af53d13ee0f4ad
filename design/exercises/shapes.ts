/** Everything is drawn as flat shapes, each the outline round a few balls in space. */
import { Vector3 } from 'three';
import { type Triple, vector } from './skeleton';

export type Ball = readonly [at: Vector3, radius: number];
/** A `backdrop` lies behind all other shapes. */
export type Shape = { balls: Ball[]; colour: string; backdrop?: boolean };

/** Shapes are painted from far to near, so a long thing is cut into pieces of about this length. */
const PIECE = 7;

export const blob = (colour: string, ...balls: Ball[]): Shape => ({ balls, colour });

export const rod = (colour: string, [from, fromRadius]: Ball, [to, toRadius]: Ball): Shape[] => {
  const count = Math.ceil(from.distanceTo(to) / PIECE);
  const ball = (share: number): Ball => [
    from.clone().lerp(to, share),
    fromRadius + (toRadius - fromRadius) * share,
  ];
  return Array.from({ length: count }, (_, at) =>
    blob(colour, ball(at / count), ball((at + 1) / count)),
  );
};

/** A tube through the points. */
export const line = (colour: string, radius: number, ...points: (Vector3 | Triple)[]): Shape[] => {
  const balls = points.map(
    (point): Ball => [point instanceof Vector3 ? point : vector(point), radius],
  );
  return balls.slice(1).flatMap((ball, at) => rod(colour, balls[at]!, ball));
};

/** Balls on the ellipse with these two half axes. */
export const ring = (centre: Vector3, one: Vector3, other: Vector3, radius: number): Ball[] =>
  Array.from({ length: 20 }, (_, at) => {
    const angle = (at / 10) * Math.PI;
    return [
      centre.clone().addScaledVector(one, Math.cos(angle)).addScaledVector(other, Math.sin(angle)),
      radius,
    ];
  });

export const disc = (
  colour: string,
  centre: Vector3,
  axis: Vector3,
  radius: number,
  thickness: number,
): Shape => {
  const one = new Vector3(0.3, 0.5, 0.8).cross(axis).setLength(radius - thickness / 2);
  return blob(colour, ...ring(centre, one, one.clone().cross(axis), thickness / 2));
};

/** A level board with rounded edges, its upper face at `top`. */
export const board = (
  colour: string,
  [x0, x1]: [number, number],
  [z0, z1]: [number, number],
  top: number,
  thickness: number,
): Shape[] => {
  const radius = thickness / 2;
  const cuts = (from: number, to: number) => {
    const count = Math.ceil((to - from) / PIECE);
    const cut = (at: number) => from + radius + ((to - from - thickness) * at) / count;
    return Array.from({ length: count }, (_, at) => [cut(at), cut(at + 1)]);
  };
  return cuts(x0, x1).flatMap((xs) =>
    cuts(z0, z1).map((zs) =>
      blob(
        colour,
        ...xs.flatMap((x) => zs.map((z): Ball => [vector([x, top - radius, z]), radius])),
      ),
    ),
  );
};

export const backdrop = (colour: string, ...corners: Triple[]): Shape => ({
  ...blob(colour, ...corners.map((corner): Ball => [vector(corner), 1.5])),
  backdrop: true,
});
