// How the phone stands, from the direction of gravity.
import { clamp } from '@/features/body/records';
import type { GravityVector } from '@/platform/body-scan';

/** More is refused; up to this the photo is straightened. */
export const MAX_TILT_DEG = 10;
export const STILL_SPREAD_DEG = 1.5;

/** `pitchDeg` is positive when the camera looks above the horizon. */
export type TiltParts = { totalDeg: number; rollDeg: number; pitchDeg: number };

/** The mean direction of some readings, and the largest angle between it and any of them. */
export type TiltState = { gravity: GravityVector; tiltDeg: number; spreadDeg: number };

export type TiltStatus = 'ok' | 'tilted' | 'moving' | 'unknown';

export const tiltFromVerticalDeg = (gravity: GravityVector): number | null =>
  isReading(gravity) ? angleOf(-gravity.y / lengthOf(gravity)) : null;

/** Down, as the camera sees it: x to the photo's right, y to its bottom, z away from the camera. */
export const cameraGravity = ({ x, y, z }: GravityVector, mirrored: boolean) =>
  unit({ x: mirrored ? x : -x, y: -y, z });

export const tiltParts = (gravity: GravityVector, mirrored: boolean): TiltParts | null => {
  const down = cameraGravity(gravity, mirrored);
  const totalDeg = tiltFromVerticalDeg(gravity);
  if (!down || totalDeg === null) return null;
  return {
    totalDeg,
    rollDeg: toDegrees(Math.atan2(-down.x, down.y)),
    pitchDeg: toDegrees(Math.atan2(-down.z, down.y)),
  };
};

export const tiltState = (readings: readonly GravityVector[]): TiltState | null => {
  const directions = readings.filter(isReading).flatMap((reading) => unit(reading) ?? []);
  const gravity = unit(directions.reduce((sum, next) => plus(sum, next), { x: 0, y: 0, z: 0 }));
  if (!gravity) return null;
  const spreadDeg = Math.max(...directions.map((direction) => angleOf(dot(direction, gravity))));
  return { gravity, tiltDeg: angleOf(-gravity.y), spreadDeg };
};

export const tiltStatusOf = (tilt: TiltState | null): TiltStatus => {
  if (!tilt) return 'unknown';
  if (tilt.spreadDeg > STILL_SPREAD_DEG) return 'moving';
  return tilt.tiltDeg > MAX_TILT_DEG ? 'tilted' : 'ok';
};

export type Vector = GravityVector;

export const dot = (a: Vector, b: Vector): number => a.x * b.x + a.y * b.y + a.z * b.z;

export const plus = (a: Vector, b: Vector, times = 1): Vector => ({
  x: a.x + times * b.x,
  y: a.y + times * b.y,
  z: a.z + times * b.z,
});

/** Null for a vector that has no direction. */
export const unit = (vector: Vector): Vector | null => {
  const length = lengthOf(vector);
  if (!Number.isFinite(length) || length <= 1e-9) return null;
  return { x: vector.x / length, y: vector.y / length, z: vector.z / length };
};

export const toDegrees = (radians: number): number => (radians * 180) / Math.PI;
export const toRadians = (degrees: number): number => (degrees * Math.PI) / 180;

const MIN_GRAVITY = 0.5;

const lengthOf = ({ x, y, z }: Vector) => Math.hypot(x, y, z);

const isReading = (gravity: GravityVector) =>
  Number.isFinite(lengthOf(gravity)) && lengthOf(gravity) >= MIN_GRAVITY;

const angleOf = (cosine: number) => toDegrees(Math.acos(clamp(cosine, -1, 1)));
