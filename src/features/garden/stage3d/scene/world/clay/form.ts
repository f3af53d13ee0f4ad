/** Things are lists of painted shapes, and each is baked into one mesh. */
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  Euler,
  LinearSRGBColorSpace,
  Matrix3,
  Matrix4,
  Quaternion,
  Vector3,
} from 'three';

export type Triple = readonly [number, number, number];

/** `u` runs round a shape and `v` up it, both from 0 to 1. */
export type Shape = {
  points: readonly { at: Vector3; normal: Vector3; u: number; v: number }[];
  faces: readonly number[];
};

export type Tone = string | Color;
export type Paint = Tone | ((u: number, v: number) => Tone);

type Part = { shape: Shape; paint: Paint; matrix: Matrix4; glow: number; sway: number };

export type Form = readonly Part[];

export const formOf = (shape: Shape, paint: Paint): Form => [
  { shape, paint, matrix: new Matrix4(), glow: 0, sway: 0 },
];

export const together = (...forms: (Form | false)[]): Form => forms.flatMap((form) => form || []);

export const times = (count: number, make: (index: number) => Form): Form =>
  Array.from({ length: count }, (_, index) => make(index)).flat();

/** Sizes a form, rolls it about z, tips it about x, turns it about y, and moves it. */
export const put = (form: Form, at: Triple, turn?: Triple, size?: Triple | number): Form => {
  const moved = placing(at, turn, size);
  return form.map((part) => ({ ...part, matrix: moved.clone().multiply(part.matrix) }));
};

export const placing = (at: Triple, turn: Triple = ORIGIN, size: Triple | number = 1): Matrix4 =>
  new Matrix4().compose(
    new Vector3(...at),
    new Quaternion().setFromEuler(new Euler(...turn, 'YXZ')),
    typeof size === 'number' ? new Vector3().setScalar(size) : new Vector3(...size),
  );

export const ORIGIN: Triple = [0, 0, 0];

/** The point so far from the middle, in the direction in which a thing of that turn looks. */
export const around = (turn: number, away: number, y = 0): Triple => [
  away * Math.sin(turn),
  y,
  away * Math.cos(turn),
];

/** At 1 it takes no light and no shade. */
export const glowing = (form: Form, glow = 1): Form => form.map((part) => ({ ...part, glow }));

/** The wind moves it by so much for each unit above the ground. */
export const swaying = (form: Form, sway = 0.04): Form => form.map((part) => ({ ...part, sway }));

/** A number from 0 to 1 that looks like chance and is the same at every visit. */
export const scatter = (index: number, salt = 0): number => {
  const wave = Math.sin(index * 127.1 + salt * 311.7 + 1.3) * 43758.5453;
  return wave - Math.floor(wave);
};

export const inTurn = <Value>(values: readonly Value[], index: number): Value =>
  values[index % values.length]!;

const tones = new Map<string, Color>();

/** Colours stay as they are written: the clay is lit in the screen's own values. */
export const tone = (value: Tone): Color => {
  if (typeof value !== 'string') return value;
  if (!tones.has(value)) tones.set(value, new Color().setStyle(value, LinearSRGBColorSpace));
  return tones.get(value)!;
};

export const mix = (from: Tone, to: Tone, share: number): Color =>
  tone(from)
    .clone()
    .lerp(tone(to), Math.min(1, Math.max(0, share)));

/** From one colour at the foot to another at the top. */
export const rising =
  (foot: Tone, top: Tone): Paint =>
  (_, v) =>
    mix(foot, top, v);

export const bake = (form: Form): BufferGeometry => {
  const count = form.reduce((sum, { shape }) => sum + shape.points.length, 0);
  const position = new Float32Array(count * 3);
  const normal = new Float32Array(count * 3);
  const color = new Float32Array(count * 3);
  const finish = new Float32Array(count * 2);
  const index: number[] = [];
  const turned = new Matrix3();
  const value = new Vector3();
  let next = 0;
  for (const { shape, paint, matrix, glow, sway } of form) {
    for (const corner of shape.faces) index.push(next + corner);
    turned.getNormalMatrix(matrix);
    for (const point of shape.points) {
      value.copy(point.at).applyMatrix4(matrix);
      value.toArray(position, next * 3);
      finish[next * 2] = glow;
      finish[next * 2 + 1] = sway * value.y;
      value.copy(point.normal).applyNormalMatrix(turned);
      value.toArray(normal, next * 3);
      tone(typeof paint === 'function' ? paint(point.u, point.v) : paint).toArray(color, next * 3);
      next += 1;
    }
  }
  return new BufferGeometry()
    .setIndex(index)
    .setAttribute('position', new BufferAttribute(position, 3))
    .setAttribute('normal', new BufferAttribute(normal, 3))
    .setAttribute('color', new BufferAttribute(color, 3))
    .setAttribute('finish', new BufferAttribute(finish, 2));
};
