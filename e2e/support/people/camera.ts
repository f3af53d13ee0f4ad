// Takes photos of a figure in a bare room, without a browser or a graphics card.
import sharp from 'sharp';
import { Euler, Matrix4, Vector3 } from 'three';
import { DRAWN_HEIGHT_CM, type Person, type Triple } from './figure';
import { ARMS_DEG, type Skin, skinOf } from './skin';

export const PHOTO = { width: 1440, height: 1920 };
export const OUTLINE = { columns: 384, rows: 512 };

/** How the phone stands, and how the person stands before it. */
export type Stand = {
  heightCm: number;
  leanBackDeg: number;
  rollDeg: number;
  /** From the phone, in heights of the person. */
  away?: number;
  /** To their left. */
  asideCm?: number;
  /** Too far to their left for an exact view, from the front or from the side. */
  turnedDeg?: number;
  armsDeg?: number;
};

export type Shot = {
  jpeg: Buffer;
  /** The true outline, row by row; "1" is the person. */
  outline: string;
};

/** Pointing to the ground, in the axes of the phone, whose front camera takes the photo. */
export const gravityOf = (stand: Stand) => {
  const { x, y, z } = new Vector3(0, -9.81, 0).applyMatrix4(turnOf(stand).invert());
  return { x: -x, y, z: -z };
};

/** The place from which a person reaches from `top` to `bottom` of the picture, in shares of it. */
export const standWithin = (
  { heightCm }: Person,
  { top, bottom }: { top: number; bottom: number },
  leanBackDeg: number,
): Stand => {
  const lean = (leanBackDeg * Math.PI) / 180;
  const slope = (share: number) => Math.atan(((share - 0.5) * height) / FOCAL_PX);
  const [up, down] = [Math.tan(lean - slope(top)), Math.tan(slope(bottom) - lean)];
  // The toes are nearer than the crown.
  const away = (1 + TOES * down) / (up + down);
  return { heightCm: heightCm * (away - TOES) * down, leanBackDeg, rollDeg: 0, away };
};

/** Without a person, the empty room. */
export const shoot = async (
  person: Person | null,
  view: 'front' | 'side',
  stand: Stand,
): Promise<Shot> => {
  const heightCm = person?.heightCm ?? DRAWN_HEIGHT_CM;
  const { away = 1.1, asideCm = 0, turnedDeg = 0, armsDeg = ARMS_DEG[view] } = stand;
  const camera = turnOf(stand).setPosition(-asideCm, stand.heightCm, away * heightCm);
  const pixels = roomSeenBy(camera);
  const depths = new Float32Array(width * height).fill(Number.POSITIVE_INFINITY);
  if (person) {
    const place = new Matrix4()
      .makeRotationY(((turnedDeg - (view === 'side' ? 90 : 0)) * Math.PI) / 180)
      .scale(new Vector3().setScalar(heightCm / DRAWN_HEIGHT_CM));
    draw(skinOf(person, armsDeg), camera.clone().invert().multiply(place), pixels, depths);
  }
  const { columns, rows } = OUTLINE;
  const cells = Array.from({ length: columns * rows }, (_, cell) => {
    const x = Math.floor((((cell % columns) + 0.5) * width) / columns);
    const y = Math.floor(((Math.floor(cell / columns) + 0.5) * height) / rows);
    return Number.isFinite(depths[y * width + x]) ? '1' : '0';
  });
  const picture = sharp(pixels, { raw: { width, height, channels: 3 } });
  return {
    jpeg: await picture.blur(0.7).jpeg({ quality: 90 }).toBuffer(),
    outline: cells.join(''),
  };
};

const { width, height } = PHOTO;
/** 26 mm on a frame of 36 × 24 mm. */
const FOCAL_PX = (26 * Math.hypot(width, height)) / Math.hypot(36, 24);
const TOES = 15 / DRAWN_HEIGHT_CM;
const LIGHT = new Vector3(-0.35, 0.5, 0.8).normalize();
const WALL: Triple = [214, 210, 202];
const FLOOR: Triple = [150, 132, 112];
const WALL_BEHIND_CM = 70;

const turnOf = ({ leanBackDeg, rollDeg }: Stand) =>
  new Matrix4().makeRotationFromEuler(
    new Euler((leanBackDeg * Math.PI) / 180, 0, (rollDeg * Math.PI) / 180),
  );

const roomSeenBy = (camera: Matrix4): Uint8ClampedArray => {
  const pixels = new Uint8ClampedArray(width * height * 3);
  const eye = new Vector3().setFromMatrixPosition(camera);
  const ray = new Vector3();
  for (let pixel = 0; pixel < width * height; pixel += 1) {
    ray.set((pixel % width) - width / 2, height / 2 - Math.floor(pixel / width), -FOCAL_PX);
    ray.transformDirection(camera);
    const isFloor = eye.y - (ray.y * (eye.z + WALL_BEHIND_CM)) / ray.z < 0;
    paint(pixels, pixel, isFloor ? FLOOR : WALL, 0.6 - 0.4 * ray.z);
  }
  return pixels;
};

const draw = (skin: Skin, toCamera: Matrix4, pixels: Uint8ClampedArray, depths: Float32Array) => {
  const vertices = Array.from({ length: skin.points.length / 3 }, (_, index) => {
    const point = new Vector3().fromArray(skin.points, index * 3);
    const normal = new Vector3().fromArray(skin.normals, index * 3).transformDirection(toCamera);
    const { x, y, z } = point.clone().applyMatrix4(toCamera);
    return {
      point,
      x: width / 2 - (FOCAL_PX * x) / z,
      y: height / 2 + (FOCAL_PX * y) / z,
      depth: -z,
      light: 0.45 + 0.6 * Math.max(0, normal.dot(LIGHT)),
    };
  });
  const seen = new Vector3();
  for (let first = 0; first < skin.corners.length; first += 3) {
    const corner = (index: number) => vertices[skin.corners[first + index]!]!;
    const [a, b, c] = [corner(0), corner(1), corner(2)];
    const area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    const [left, right] = [Math.min(a.x, b.x, c.x), Math.max(a.x, b.x, c.x)];
    const [top, bottom] = [Math.min(a.y, b.y, c.y), Math.max(a.y, b.y, c.y)];
    for (let y = Math.max(0, Math.round(top)) + 0.5; y < Math.min(height, bottom); y += 1) {
      for (let x = Math.max(0, Math.round(left)) + 0.5; x < Math.min(width, right); x += 1) {
        const ofA = ((b.x - x) * (c.y - y) - (b.y - y) * (c.x - x)) / area;
        const ofB = ((c.x - x) * (a.y - y) - (c.y - y) * (a.x - x)) / area;
        const ofC = 1 - ofA - ofB;
        const pixel = Math.floor(y) * width + Math.floor(x);
        const depth = ofA * a.depth + ofB * b.depth + ofC * c.depth;
        if (!(Math.min(ofA, ofB, ofC) >= 0 && depth < depths[pixel]!)) continue;
        depths[pixel] = depth;
        seen.copy(a.point).multiplyScalar(ofA);
        seen.addScaledVector(b.point, ofB).addScaledVector(c.point, ofC);
        const light = ofA * a.light + ofB * b.light + ofC * c.light;
        paint(pixels, pixel, skin.colorAt(seen.x, seen.y, seen.z), light);
      }
    }
  }
};

const paint = (pixels: Uint8ClampedArray, pixel: number, color: Triple, light: number) => {
  for (let channel = 0; channel < 3; channel += 1) {
    pixels[pixel * 3 + channel] = color[channel]! * light;
  }
};
