// A person drawn of blocks, whose sizes can be worked out by hand.
import type { ScanDetection } from './landmarks';
import type { CaptureConditions } from './readings';

export const DRAWN_HEIGHT_CM = 160;

export const UPRIGHT_CAPTURE: CaptureConditions = {
  gravity: { x: 0, y: -1, z: 0 },
  tiltSpreadDeg: 0,
  deviceFovDeg: null,
};

/** Rows and columns, all inclusive. */
export type Block = readonly [top: number, bottom: number, left: number, right: number];
type Place = readonly [column: number, row: number];

export const drawnFront = (...more: Block[]): ScanDetection => {
  const mirror = ([column, row]: Place): Place => [COLUMNS - 1 - column, row];
  const { Shoulder, Elbow, Wrist } = LEFT_JOINTS;
  const isArm = (place: Place) =>
    [place, mirror(place)].some(
      (at) => Math.min(distance(at, Shoulder, Elbow), distance(at, Elbow, Wrist)) <= 12,
    );
  return drawn([...FRONT, ...more], [192, 90], (joint) => [joint, mirror(joint)], isArm);
};

export const drawnSide = (...more: Block[]): ScanDetection =>
  drawn([...SIDE, ...more], [214, 90], ([, row]) => [
    [192, row],
    [192, row],
  ]);

/** The same photo, with some landmarks moved or less sure. */
export const withLandmarks = (
  detection: ScanDetection,
  names: RegExp,
  change: { x?: number; y?: number; confidence?: number },
): ScanDetection => ({
  ...detection,
  landmarks: detection.landmarks.map((each) =>
    names.test(each.name) ? { ...each, ...change } : each,
  ),
});

const COLUMNS = 384;
const ROWS = 512;

const FRONT: Block[] = [
  [60, 113, 174, 209],
  [114, 129, 178, 205],
  [130, 199, 156, 227],
  [200, 239, 160, 223],
  [240, 290, 150, 233],
  [291, 459, 152, 187],
  [291, 459, 196, 231],
];

const SIDE: Block[] = [
  [60, 113, 172, 215],
  [114, 129, 180, 205],
  [130, 199, 166, 217],
  [200, 239, 168, 215],
  [240, 290, 162, 221],
  [291, 459, 172, 211],
];

const LEFT_JOINTS = {
  Shoulder: [232, 140],
  Elbow: [280, 190],
  Wrist: [320, 235],
  Hip: [212, 260],
  Knee: [212, 350],
  Ankle: [212, 440],
} as const;

const drawn = (
  blocks: Block[],
  nose: Place,
  pairOf: (joint: Place) => [Place, Place],
  isArm: (place: Place) => boolean = () => false,
): ScanDetection => {
  const landmark = (name: string, [column, row]: Place) => ({
    name,
    x: (column + 0.5) / COLUMNS,
    y: (row + 0.5) / ROWS,
    confidence: 0.9,
  });
  const joints = Object.entries(LEFT_JOINTS).flatMap(([name, joint]) => {
    const [left, right] = pairOf(joint);
    return [landmark(`left${name}`, left), landmark(`right${name}`, right)];
  });
  const cells = Array.from({ length: COLUMNS * ROWS }, (_, cell): number =>
    isArm([cell % COLUMNS, Math.floor(cell / COLUMNS)]) ? 1 : 0,
  );
  for (const [top, bottom, left, right] of blocks) {
    for (let row = top; row <= bottom; row += 1) {
      cells.fill(1, row * COLUMNS + left, row * COLUMNS + right + 1);
    }
  }
  return {
    imageWidth: 1440,
    imageHeight: 1920,
    landmarks: [landmark('nose', nose), ...joints],
    maskColumns: COLUMNS,
    maskRows: ROWS,
    mask: cells.join(''),
    mirrored: false,
    focalLength35mm: null,
  };
};

const distance = ([x, y]: Place, [ax, ay]: Place, [bx, by]: Place) => {
  const [dx, dy] = [bx - ax, by - ay];
  const t = Math.min(1, Math.max(0, ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy)));
  return Math.hypot(x - ax - t * dx, y - ay - t * dy);
};
