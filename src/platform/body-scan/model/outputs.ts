// What the numbers of the two models mean.
import type { PoseLandmark } from './messages';

export const DETECTOR_SIDE = 224;
export const LANDMARK_SIDE = 256;

/** An upright square around a centre, in pixels of the photo. It may reach beyond the photo. */
export type Crop = { x: number; y: number; side: number };

export type Pose = { crop: Crop; points: Float32Array; mask: Float32Array };

/** The square around the likeliest person in `whole`, or null for nobody. */
export const cropOfDetector = (outputs: Float32Array[], whole: Crop): Crop | null => {
  const scores = ofLength(outputs, ANCHORS.length);
  const best = scores.indexOf(Math.max(...scores));
  const anchor = ANCHORS[best];
  if (!anchor || sigmoid(scores[best]!) < 0.5) return null;
  const values = ofLength(outputs, ANCHORS.length * ANCHOR_VALUES).subarray(best * ANCHOR_VALUES);
  const keypoint = (at: number) =>
    inPhoto(whole, DETECTOR_SIDE, anchor.x + values[at]!, anchor.y + values[at + 1]!);
  return cropAround(keypoint(4), keypoint(6));
};

export const poseOf = (outputs: Float32Array[], crop: Crop): Pose | null =>
  ofLength(outputs, 1)[0]! >= 0.5
    ? {
        crop,
        points: ofLength(outputs, POINTS * POINT_VALUES),
        mask: ofLength(outputs, LANDMARK_SIDE ** 2),
      }
    : null;

/** Two extra points tell a better square than the detector's. */
export const tighterCrop = (pose: Pose): Crop => cropAround(pointOf(pose, 33), pointOf(pose, 34));

export const landmarksOf = (pose: Pose, width: number, height: number): PoseLandmark[] =>
  Object.entries(POINT_NUMBERS).map(([name, index]) => {
    const { x, y } = pointOf(pose, index);
    const confidence = sigmoid(pose.points[index * POINT_VALUES + 3]!);
    return { name, x: x / width, y: y / height, confidence };
  });

/** Blended before the threshold, so that the outline is finer than the model's own pixels. */
export const maskOf = ({ crop, mask }: Pose, cellPx: number, columns: number, rows: number) => {
  const last = LANDMARK_SIDE - 1;
  const inMask = (cell: number, centre: number) =>
    (((cell + 0.5) * cellPx - centre) / crop.side + 0.5) * LANDMARK_SIDE - 0.5;
  const isPerson = (x: number, y: number) => {
    if (!(x >= 0 && y >= 0 && x < last && y < last)) return false;
    const [across, down] = [x % 1, y % 1];
    const blend = (at: number) => mask[at]! * (1 - across) + mask[at + 1]! * across;
    const first = Math.floor(y) * LANDMARK_SIDE + Math.floor(x);
    return blend(first) * (1 - down) + blend(first + LANDMARK_SIDE) * down > 0;
  };
  return Array.from({ length: columns * rows }, (_, cell) =>
    isPerson(inMask(cell % columns, crop.x), inMask(Math.floor(cell / columns), crop.y)) ? 1 : 0,
  ).join('');
};

type Point = { x: number; y: number };

const ANCHOR_VALUES = 12;
const POINTS = 39;
/** x, y, z, visibility and presence. */
const POINT_VALUES = 5;

const POINT_NUMBERS = {
  nose: 0,
  leftEye: 2,
  rightEye: 5,
  leftEar: 7,
  rightEar: 8,
  leftShoulder: 11,
  rightShoulder: 12,
  leftElbow: 13,
  rightElbow: 14,
  leftWrist: 15,
  rightWrist: 16,
  leftHip: 23,
  rightHip: 24,
  leftKnee: 25,
  rightKnee: 26,
  leftAnkle: 27,
  rightAnkle: 28,
  leftHeel: 29,
  rightHeel: 30,
  leftFootIndex: 31,
  rightFootIndex: 32,
};

const ANCHORS: Point[] = [
  { cells: 28, each: 2 },
  { cells: 14, each: 2 },
  { cells: 7, each: 6 },
].flatMap(({ cells, each }) =>
  Array.from({ length: cells * cells * each }, (_, index) => {
    const cell = Math.floor(index / each);
    const centre = (at: number) => ((at + 0.5) * DETECTOR_SIDE) / cells;
    return { x: centre(cell % cells), y: centre(Math.floor(cell / cells)) };
  }),
);

const sigmoid = (value: number) => 1 / (1 + Math.exp(-value));

/** The outputs come in no promised order. */
const ofLength = (outputs: Float32Array[], length: number): Float32Array => {
  const found = outputs.find((output) => output.length === length);
  if (!found) throw new Error(`The model has no output of length ${length}`);
  return found;
};

const inPhoto = (crop: Crop, inputSide: number, x: number, y: number): Point => ({
  x: crop.x + (x / inputSide - 0.5) * crop.side,
  y: crop.y + (y / inputSide - 0.5) * crop.side,
});

const pointOf = ({ crop, points }: Pose, index: number): Point =>
  inPhoto(crop, LANDMARK_SIDE, points[index * POINT_VALUES]!, points[index * POINT_VALUES + 1]!);

const cropAround = (centre: Point, rim: Point): Crop => ({
  ...centre,
  side: 2.5 * Math.hypot(rim.x - centre.x, rim.y - centre.y),
});
