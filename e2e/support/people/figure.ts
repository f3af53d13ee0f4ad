// A standing person of smooth solids, in centimetres: y points up, z forward, x to their left.
import { type Field, mix, smax, smin, smooth } from '@design/zizu/form/sdf';

/**
 * Serves both as a point in centimetres and as a colour of red, green and blue from 0 to 255.
 */
export type Triple = readonly [number, number, number];

export type Person = {
  name: string;
  heightCm: number;
  /** From 0, slim, to 1, heavy. */
  build: number;
  /** Added to the waist alone. */
  waistChangeCm?: number;
  skin: Triple;
  hair: Triple;
  top: Triple;
};

/** The figure is drawn at this height, and scaled as a whole to the person's. */
export const DRAWN_HEIGHT_CM = 170;

export type Joints = Record<'shoulder' | 'elbow' | 'wrist' | 'hip' | 'knee' | 'ankle', Triple>;

/**
 * `field` is negative inside the body, zero on the skin and positive outside. `colorAt` takes
 * points in the same drawn centimetres.
 */
export type Figure = {
  field: Field;
  colorAt: (x: number, y: number, z: number) => Triple;
  /** Of the left side. */
  joints: Joints;
};

/** `armsDeg`: how far the arms are held out from hanging. */
export const figureOf = (person: Person, armsDeg: number): Figure => {
  const by = (slim: number, heavy: number) => mix(slim, heavy, person.build);
  const angle = (armsDeg * Math.PI) / 180;
  const shoulder: Triple = [by(16.5, 19), 136.5, -1];
  // A point so many centimetres down the arm from the shoulder. The angle turns the arm sideways
  // without changing its length: at 45 degrees the elbow, 30 cm along, lies 21.2 cm outward and
  // 21.2 cm down.
  const alongArm = (cm: number, z: number): Triple => [
    shoulder[0] + cm * Math.sin(angle),
    shoulder[1] - cm * Math.cos(angle),
    z,
  ];
  const joints: Joints = {
    shoulder,
    elbow: alongArm(30, -1.5),
    wrist: alongArm(55, 1),
    hip: [by(8.3, 10.2), 88, 0],
    knee: [by(10, 12), 48, 0.5],
    ankle: [by(11.5, 13.5), 7, -2],
  };
  const { elbow, wrist, hip, knee, ankle } = joints;
  const calf: Triple = [mix(knee[0], ankle[0], 0.3), 35, -1.8];
  const arm = nearest(
    limb(shoulder, by(4.8, 6.4), elbow, by(3.5, 4.8)),
    limb(elbow, by(3.6, 4.8), wrist, by(2.3, 2.9)),
    limb(wrist, 2.4, alongArm(62, 1.5), 3),
    ...[-2.2, -0.7, 0.8, 2.3].map((apart) => {
      // Four fingers, set apart at right angles to the arm. The inner ones reach farther: 71.3 cm
      // along for -0.7, but 69.8 cm for -2.2.
      const [x, y] = alongArm(72 - Math.abs(apart), 0);
      const tip: Triple = [x + apart * Math.cos(angle), y + apart * Math.sin(angle), 2 + apart];
      return limb(alongArm(62, 1.5 + apart / 2), 1.5, tip, 0.9);
    }),
  );
  const leg = nearest(
    limb(hip, by(8.2, 10.8), knee, by(5, 6.6)),
    limb(knee, by(5, 6.6), calf, by(5.2, 6.7)),
    limb(calf, by(5.2, 6.7), ankle, by(3, 3.7)),
    limb(ankle, 3.2, [ankle[0] + 1, 2.8, 8], 3.2),
    limb([ankle[0], 3, -3.5], 3.3, [ankle[0] + 2.5, 1.6, 15], 2.6),
  );
  const neck = limb([0, 138, -2], by(5.4, 6.7), [0, 154, -0.5], by(4.9, 6.1));
  const yoke = limb([0, 138.5, -2.5], by(5, 6), shoulder, by(4, 5));
  const trunk = trunkOf(person);
  const head = headOf(by(0, 0.7));

  const field: Field = (signedX, y, z) => {
    // Mirrors the right side onto the left, so limbs, ear and eye are described once, with
    // positive x.
    const x = Math.abs(signedX);
    let body = trunk(x, y, z);
    // Each limit skips a part where it is far away, which saves time on every sample. It must stay
    // clear of the part: the widest leg ends at 88 + 10.8 = 98.8, well under 115, and hanging
    // fingertips stay above 64. Moving a joint may mean moving its limit.
    if (y < 115) body = smin(body, leg(x, y, z), 4);
    if (y > 120) body = smin(smin(body, yoke(x, y, z), 4), neck(x, y, z), 3);
    if (y > 135) body = smin(body, head(x, y, z), 1.5);
    if (y > 50) body = smin(body, arm(x, y, z), 1.5);
    // Cuts off what lies below the ground. The toes would otherwise reach 1.6 - 2.6 = -1 cm, so
    // this gives flat soles at y = 0.
    return Math.max(body, -y);
  };

  const colorAt = (signedX: number, y: number, z: number): Triple => {
    const x = Math.abs(signedX);
    if (y > 147) return headColor(person, x, y, z);
    // The arm is bare where its surface is nearer than the trunk's. The 0.3 cm leaves room for
    // skin that blending has moved off the arm's own surface.
    const isBare = arm(x, y, z) < Math.min(0.3, trunk(x, y, z));
    if (isBare || y < 69 || Math.hypot(x, (y - 146) * 0.8) < 9) return person.skin;
    return y < 98 ? SHORTS : person.top;
  };
  return { field, colorAt, joints };
};

const SHORTS: Triple = [38, 42, 58];

type Ring = readonly [y: number, halfWidth: number, front: number, back: number];

/** Ellipses on top of each other. */
const trunkOf = ({ build, waistChangeCm = 0, heightCm }: Person): Field => {
  const by = (slim: number, heavy: number) => mix(slim, heavy, build);
  // Turns a change of girth on the real person into a change of radius on the drawn one. For -6 cm
  // at 180 cm: -6 × 170 / 180 / 2π, or about -0.9 cm. The ring at 107 takes all of it, the one at
  // 97 half.
  const more = (waistChangeCm * DRAWN_HEIGHT_CM) / heightCm / (2 * Math.PI);
  const rings: Ring[] = [
    [78, by(11, 14), by(5, 7), by(7, 9)],
    [87, by(16, 20.5), by(8.5, 12.5), by(12, 15)],
    [97, by(14.4, 19.6) + more / 2, by(9, 14.8) + more / 2, by(9.8, 12.6) + more / 2],
    [107, by(12.6, 18) + more, by(9, 15) + more, by(8, 11) + more],
    [122, by(14.6, 18.6), by(10.8, 14.6), by(9.8, 12.4)],
    [132, by(15.4, 18.6), by(8.8, 11.8), by(10, 12.2)],
    [141, by(11, 13), by(3, 4.5), by(7.5, 9)],
  ];
  return (x, y, z) => {
    // The highest ring at or below y, held so that a ring above it exists: y = 110 gives the pair
    // 107 and 122, and y = 200 still gives the last pair.
    const at = Math.max(
      0,
      rings.findLastIndex(([level], index) => level <= y && index < rings.length - 1),
    );
    const [low, high] = [rings[at]!, rings[at + 1]!];
    const share = smooth(low[0], high[0], y);
    const width = mix(low[1], high[1], share);
    const front = mix(low[2], high[2], share);
    const back = mix(low[3], high[3], share);
    const depth = (front + back) / 2;
    // Front and back differ, so the ellipse is centred between them: 9 in front and 8 behind give
    // a half-depth of 8.5 around z = 0.5. The result is zero on the ellipse but only roughly a
    // distance elsewhere.
    const around = (length(x / width, (z - (front - back) / 2) / depth, 0) - 1) * depth;
    return smax(around, Math.max(79 - y, y - 141), 4);
  };
};

const headOf = (fuller: number): Field => {
  const skull = oval([0, 160.5, 0], [7.6, 9.5, 9.6]);
  const jaw = oval([0, 154.5, 3], [6 + fuller, 7.2, 6.6 + fuller]);
  const nose = limb([0, 159, 9], 0.7, [0, 155.3, 10.5], 1.3);
  const ear = oval([7.6, 157.5, -0.5], [1, 3, 1.8]);
  return (x, y, z) =>
    smin(smin(skull(x, y, z), jaw(x, y, z), 2), Math.min(nose(x, y, z), ear(x, y, z)), 1);
};

/**
 * The first match wins, so the dark middle of the eye must be tested before the larger white
 * around it. `z > 4` keeps the features off the back of the head.
 */
const headColor = ({ skin, hair }: Person, x: number, y: number, z: number): Triple => {
  const isIn = (cx: number, cy: number, rx: number, ry: number) =>
    z > 4 && Math.hypot((x - cx) / rx, (y - cy) / ry) < 1;
  const hairline = 151.5 + 9 * smooth(-5, -1, z) + 4 * smooth(2, 6, z);
  if (y > hairline || isIn(3.3, 160.8, 2, 0.35)) return hair;
  if (isIn(3.1, 158.8, 0.6, 0.6)) return [36, 26, 22];
  if (isIn(3.1, 158.8, 1.5, 0.62)) return [236, 232, 226];
  if (isIn(0, 151.9, 2.4, 0.7)) return [skin[0] * 0.82, skin[1] * 0.52, skin[2] * 0.58];
  return skin;
};

/**
 * A rod with round ends whose radius runs evenly from `from` to `to`. The two ends must differ, or
 * the division by `squared` gives NaN.
 */
const limb = ([ax, ay, az]: Triple, from: number, end: Triple, to: number): Field => {
  const [dx, dy, dz] = [end[0] - ax, end[1] - ay, end[2] - az];
  const squared = dx * dx + dy * dy + dz * dz;
  return (x, y, z) => {
    const along = ((x - ax) * dx + (y - ay) * dy + (z - az) * dz) / squared;
    const t = Math.min(1, Math.max(0, along));
    return length(x - ax - dx * t, y - ay - dy * t, z - az - dz * t) - from - (to - from) * t;
  };
};

/**
 * Scaling by the smallest radius keeps the result from overstating the distance to the surface.
 */
const oval =
  ([cx, cy, cz]: Triple, [rx, ry, rz]: Triple): Field =>
  (x, y, z) =>
    (length((x - cx) / rx, (y - cy) / ry, (z - cz) / rz) - 1) * Math.min(rx, ry, rz);

const nearest =
  (...fields: Field[]): Field =>
  (x, y, z) => {
    let least = Number.POSITIVE_INFINITY;
    for (const field of fields) least = Math.min(least, field(x, y, z));
    return least;
  };

// Many times as fast as Math.hypot.
const length = (x: number, y: number, z: number) => Math.sqrt(x * x + y * y + z * z);
