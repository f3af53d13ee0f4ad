// Turns a photo of a leaning phone into what a level camera in the same place would have seen.
import { isWithin } from '@/features/body/records';
import type { Detection, GravityVector } from '@/platform/body-scan';
import type { Point, ScanDetection } from './landmarks';
import { hasMask, OUTSIDE } from './mask';
import {
  cameraGravity,
  dot,
  plus,
  type TiltParts,
  tiltParts,
  toRadians,
  unit,
  type Vector,
} from './tilt';

/**
 * A 35 mm equivalent in millimetres, used when neither the photo nor the device gives a plausible
 * value.
 */
export const ASSUMED_FOCAL_35MM = 26;

export type CameraModel = { focalPx: number; source: 'photo' | 'device' | 'assumed' };

/** Both ways take and give pixels; null is a point that the other camera cannot see. */
export type Rectifier = {
  /**
   * True when the tilt is negligible; both mappings then return the point they are given.
   */
  identity: boolean;
  tilt: TiltParts;
  toUpright: (point: Point) => Point | null;
  fromUpright: (point: Point) => Point | null;
};

export const cameraModel = (
  imageWidth: number,
  imageHeight: number,
  { focal35mm, longSideFovDeg }: { focal35mm?: number | null; longSideFovDeg?: number | null } = {},
): CameraModel => {
  // Scaled by the diagonal: 4000 by 3000 pixels have one of 5000, so about 115.6 pixels per
  // millimetre, and 26 mm become about 3005 pixels.
  const pxPerMm = Math.hypot(imageWidth, imageHeight) / FULL_FRAME_DIAGONAL_MM;
  if (isWithin(focal35mm, 8, 200)) return { focalPx: focal35mm * pxPerMm, source: 'photo' };
  if (isWithin(longSideFovDeg, 20, 150)) {
    const halfSide = Math.max(imageWidth, imageHeight) / 2;
    // Half the long side is seen under half the angle: 4000 pixels at 60 degrees give 2000 / tan
    // 30, about 3464.
    return { focalPx: halfSide / Math.tan(toRadians(longSideFovDeg / 2)), source: 'device' };
  }
  return { focalPx: ASSUMED_FOCAL_35MM * pxPerMm, source: 'assumed' };
};

export const cameraOf = (photo: ScanDetection, longSideFovDeg: number | null): CameraModel =>
  cameraModel(photo.imageWidth, photo.imageHeight, {
    focal35mm: photo.focalLength35mm,
    longSideFovDeg,
  });

export const rectifier = (
  gravity: GravityVector,
  { focalPx }: CameraModel,
  imageWidth: number,
  imageHeight: number,
  mirrored: boolean,
): Rectifier | null => {
  const down = cameraGravity(gravity, mirrored);
  const tilt = tiltParts(gravity, mirrored);
  if (!down || !tilt || !(focalPx > 0)) return null;
  // The optical axis without its part along gravity is the level viewing direction. Nothing is
  // left of it when the camera points straight up or down, and no upright view exists then.
  const forward = unit(plus({ x: 0, y: 0, z: 1 }, down, -down.z));
  // Taking out both other directions leaves three axes at right angles, which the inverse below
  // depends on.
  const right =
    forward && unit(plus(plus({ x: 1, y: 0, z: 0 }, down, -down.x), forward, -forward.x));
  if (!forward || !right) return null;

  const identity = tilt.totalDeg < 1e-6;
  const [cx, cy] = [imageWidth / 2, imageHeight / 2];
  // Treats a pixel as a ray through a pinhole, expresses it in the other camera's axes and
  // projects it again. At a focal length of 3000 and a lean of 10 degrees the centre moves by
  // about 529 pixels. A ray with no depth ahead has no image, hence null.
  const mapping = (across: Vector, along: Vector, ahead: Vector) => (point: Point) => {
    if (identity) return point;
    const ray = { x: (point.x - cx) / focalPx, y: (point.y - cy) / focalPx, z: 1 };
    const depth = dot(ahead, ray);
    if (!(depth > 1e-6)) return null;
    return {
      x: cx + (focalPx * dot(across, ray)) / depth,
      y: cy + (focalPx * dot(along, ray)) / depth,
    };
  };
  // For axes of unit length at right angles the transpose is the inverse, so the columns lead back
  // to the photo.
  const column = (axis: keyof Vector) => ({ x: right[axis], y: down[axis], z: forward[axis] });
  return {
    identity,
    tilt,
    toUpright: mapping(right, down, forward),
    fromUpright: mapping(column('x'), column('y'), column('z')),
  };
};

/**
 * Landmarks that cannot be mapped are dropped, so fewer may come out than went in. The image and
 * mask sizes stay the same.
 */
export const rectifyDetection = <Found extends Detection>(found: Found, way: Rectifier): Found => {
  if (way.identity) return found;
  const landmarks = found.landmarks.flatMap((landmark) => {
    const point = mapFraction(found, landmark, way.toUpright);
    return point ? [{ ...landmark, ...point }] : [];
  });
  return { ...found, landmarks, mask: hasMask(found) ? uprightMask(found, way) : found.mask };
};

/** Takes a point that is given in fractions of the image through a mapping of pixels. */
export const mapFraction = (
  { imageWidth, imageHeight }: Detection,
  { x, y }: Point,
  map: Rectifier['toUpright'],
): Point | null => {
  const point = map({ x: x * imageWidth, y: y * imageHeight });
  return point && { x: point.x / imageWidth, y: point.y / imageHeight };
};

const FULL_FRAME_DIAGONAL_MM = Math.hypot(36, 24);

const uprightMask = (found: Detection, { fromUpright }: Rectifier): string => {
  const { maskColumns: columns, maskRows: rows, mask } = found;
  // Goes from each upright cell back to the photo, because mapping the other way could leave
  // holes. One character per cell keeps the length that a valid mask must have.
  return Array.from({ length: mask.length }, (_, cell) => {
    const x = ((cell % columns) + 0.5) / columns;
    const y = (Math.floor(cell / columns) + 0.5) / rows;
    const from = mapFraction(found, { x, y }, fromUpright);
    // Marked apart from background, so that a body cut off here is reported as reaching the edge
    // and not as narrower. Excluding 1 also keeps the lookup below inside the row and the mask.
    if (!from || from.x < 0 || from.x >= 1 || from.y < 0 || from.y >= 1) return OUTSIDE;
    return mask[Math.floor(from.y * rows) * columns + Math.floor(from.x * columns)];
  }).join('');
};
