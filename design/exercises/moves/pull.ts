/*
 * Describes the exercises that pull, from rows and curls to hanging from a bar, as poses and the
 * things they are done with. Most of the movement is in the arms, so many second poses change
 * nothing but the hands. These come in three kinds: a fixed place in the room, an offset from the
 * shoulder, or a direction in which the arm is stretched. Offsets let one constant serve bodies
 * that stand, bend over or kneel. Bars, bands and cables are then drawn to wherever the hands end
 * up.
 */
import { cableBar, footPlate, stool, thighPad } from '../machines';
import {
  ABOVE,
  ALL_FOURS,
  at,
  CORNER,
  type Drawing,
  FACE_DOWN,
  FRONT,
  foot,
  HINGE,
  held,
  kneeling,
  LOW,
  ON_BENCH,
  off,
  palm,
  repeated,
  SIDE,
  SIT,
  STAND,
  straight,
  toward,
} from '../places';
import { type Pose, SPINE, type Triple } from '../skeleton';
import {
  BAR_HEIGHT,
  band,
  bandUnderFeet,
  barbell,
  bench,
  cuppedDumbbell,
  doorframe,
  dumbbells,
  effort,
  kettlebell,
  pullUpBar,
  rightDumbbell,
  SEAT_HEIGHT,
} from '../things';

const ARMS_LONG = toward(0.14, -1, 0.1);
/**
 * The hand is about 27 from the shoulder, less than half of the arm's 56.8, so the arm has to fold
 * sharply. The bend sends the elbow down instead of out or back.
 */
const CURLED = off(25, -10, 3, { bend: [0, -1, 0] });
/**
 * The hand ends about 36 from the shoulder, and the bend sends the elbow back and up past the
 * trunk. It suits a trunk that leans well forward, as in the three rows that use it.
 */
const ROWED = off(-19, -30, 4, { bend: [-1, 0.8, 0.1] });
/**
 * With z counted outward on each side, this one direction spreads both arms.
 */
const BENT_WIDE = toward(0, -0.04, 1, { bend: [0, 1, 0] });
/**
 * Sitting on the floor with the legs out in front. The toes are turned up, which gives the band
 * soles to run around.
 */
const LONG_SIT: Pose = {
  hips: [0, 10.3, 0],
  hands: toward(1, -0.38, -0.04),
  feet: foot(80, 9, 72),
};
/**
 * For the hand that presses on the other forearm. An open hand is drawn long and flat, 9.5 from
 * the wrist end, where a fist reaches only 3.5.
 */
const ON_WRIST = { bend: [0, -1, 0.7], point: [0, -0.3, -1], isOpen: true } as const;
/**
 * The elbows go back close to the trunk. Only the hands change in the seated row, so the trunk
 * stays upright throughout.
 */
const AT_WAIST = off(12, -29, 2, { bend: [-1, -0.3, 0.15] });

/** Hanging from the bar with the hands so far from the middle, and pulled up to it. */
const onBar = (halfGrip: number, bend: Triple) => {
  // Both poses share these hands: the second leaves them out, so the grip stays on the bar while
  // the body rises.
  const hands = at(0, BAR_HEIGHT, halfGrip, { bend, point: [0, 1, 0] });
  // How far the hips hang below the bar. The arm is the slanting side of a right triangle, 56.8
  // long, and its sideways part is the grip less the 18 from the middle to the shoulder. At 18 the
  // arm hangs straight and gives 56.8; at 36 it gives about 53.9, so the body hangs about 3
  // higher. SPINE adds the way from shoulders to hips. A halfGrip above 74.8 would give NaN.
  const drop = Math.sqrt(56.8 ** 2 - (halfGrip - 18) ** 2) + SPINE;
  // The top lies 54 below the bar for either grip, so only the start depends on halfGrip.
  return repeated(
    [56, 6],
    { hips: [0, BAR_HEIGHT - drop, 0], hands, feet: off(-12, -80, -2) },
    { hips: [-9, BAR_HEIGHT - 54, 0], lean: -7 },
    pullUpBar,
  );
};

/**
 * A change to one hand still states both, as the rows on one side do, because hands is a single
 * field. The machines near the end take their size from their numbers: the pulley of lat-pulldown
 * at 196 sets the height of its stack, while the one at 70 in seated-cable-row falls under the
 * minimum and gets a stack of 120. Their bars are 104 and 28 wide, twice the half width given.
 */
export const PULL: Record<string, Drawing> = {
  'bird-dog': repeated(LOW, ALL_FOURS, {
    hands: [toward(1, 0.1, 0), palm(47, 19)],
    feet: [kneeling(0), toward(-1, 0.04, 0)],
  }),
  'doorframe-row': repeated(
    [-32, 8],
    {
      ...straight('ankles', 8, 104),
      hands: at(20, 122, 6, { bend: [-0.5, -1, 0.5] }),
      feet: foot(0, 13),
    },
    straight('ankles', 8, 92),
    doorframe(22),
  ),
  'standing-pulldown': repeated(
    FRONT,
    { ...STAND, hands: toward(0.03, 1, 0.35) },
    { hands: off(0, 2, 24, { bend: [-0.2, -1, 0] }) },
  ),
  'bent-over-t-raise': repeated([56, 14], HINGE, { hands: BENT_WIDE }),
  'prone-w-raise': repeated(
    [-18, 38],
    { ...FACE_DOWN, hands: at(62, 4, 45, { bend: [-1, -0.05, 0.4] }) },
    { curl: -22, nod: 4, hands: off(13, 9, 27, { bend: [-1, 0, 0.4] }) },
  ),
  'self-resisted-curl': repeated(
    [12, 8],
    { ...STAND, hands: [at(26, 95, 11), at(21, 105, -7, ON_WRIST)] },
    { hands: [at(33, 120, 12, { bend: [0, -1, 0.1] }), at(27, 125, -9, ON_WRIST)] },
    effort(0, [3, -26, 0], [3, -8, 0]),
    effort(1, [5, 24, 0], [5, 6, 0]),
  ),
  superman: repeated(LOW, FACE_DOWN, {
    curl: -24,
    nod: 6,
    hands: toward(1, 0.32, 0.1),
    feet: toward(-1, 0.2, 0.02, { point: [-1, -0.5, 0] }),
  }),
  'bent-over-y-raise': repeated([-46, 24], HINGE, { hands: toward(0.88, 0.47, 0.55) }),
  'reverse-snow-angel': repeated(
    ABOVE,
    { ...FACE_DOWN, curl: -10, nod: 0, hands: toward(-1, 0.02, 0.3) },
    { hands: toward(1, 0.06, 0.4) },
  ),
  'dumbbell-bent-over-row': repeated(SIDE, HINGE, { hands: ROWED }, dumbbells('hammer')),
  'dumbbell-curl': repeated(
    [38, 10],
    { ...STAND, hands: toward(0.2, -1, 0.16) },
    { hands: CURLED },
    dumbbells('across'),
  ),
  'hammer-curl': repeated(
    [20, 10],
    { ...STAND, hands: ARMS_LONG },
    { hands: CURLED },
    dumbbells('hammer'),
  ),
  'dumbbell-reverse-fly': repeated(
    [56, 14],
    HINGE,
    { hands: off(0, -7, 54, { bend: [0, 1, 0] }) },
    dumbbells([1, 0, 0]),
  ),
  'one-arm-dumbbell-row': repeated(
    SIDE,
    {
      hips: [0, 89, 0],
      lean: 73,
      hands: [toward(0, -1, 0.06), palm(52, 14, SEAT_HEIGHT)],
      feet: [foot(-6, 20), kneeling(12, 11, SEAT_HEIGHT)],
    },
    { hands: [ROWED, palm(52, 14, SEAT_HEIGHT)] },
    bench([-44, 68], [-27, 3]),
    rightDumbbell,
  ),
  'dumbbell-pullover': repeated(
    LOW,
    { ...ON_BENCH, hands: off(2, 54, -13, { bend: [1, 0, 0.6] }) },
    { hands: off(-52, 13, -13, { bend: [0, 1, 0.6] }) },
    bench([-78, 18]),
    cuppedDumbbell,
  ),
  'band-pull-apart': repeated(
    [66, 12],
    { ...STAND, hands: toward(1, -0.1, 0) },
    { hands: toward(0.28, -0.1, 1) },
    band(),
  ),
  'band-seated-row': repeated([22, 16], LONG_SIT, { hands: AT_WAIST }, bandUnderFeet),
  'band-curl': repeated(CORNER, { ...STAND, hands: ARMS_LONG }, { hands: CURLED }, bandUnderFeet),
  'band-pulldown': repeated(
    FRONT,
    { ...STAND, hands: toward(0.2, 1, 0.14) },
    { hands: off(15, -1, 30, { bend: [-0.2, -1, 0.2] }) },
    band(),
  ),
  'kettlebell-row': repeated(
    SIDE,
    {
      hips: [-20, 80, 0],
      lean: 56,
      hands: [toward(0, -1, 0.04), at(8, 63, 11, { bend: [-0.3, 0, 1] })],
      feet: [foot(-55, 13), foot(16)],
    },
    { hands: [ROWED, at(8, 63, 11, { bend: [-0.3, 0, 1] })] },
    kettlebell('right'),
  ),
  'dead-hang': held(
    [62, 6],
    { hips: [0, BAR_HEIGHT - 104.4, 0], hands: at(0, BAR_HEIGHT, 25), feet: off(-8, -82, -2) },
    pullUpBar,
  ),
  'chin-up': onBar(18, [0.5, -1, 0.1]),
  'pull-up': onBar(36, [0.1, -1, 0.7]),
  'barbell-curl': repeated(
    [60, 10],
    { ...STAND, hands: toward(0.26, -1, 0.06) },
    { hands: CURLED },
    barbell(11),
  ),
  'lat-pulldown': repeated(
    [-38, 8],
    { ...SIT, lean: -3, hands: toward(0.26, 1, 0.34, { bend: [0, 0, 1] }) },
    { lean: -12, hands: off(17, -1, 18, { bend: [-0.2, -1, 0.3] }) },
    stool,
    thighPad,
    cableBar([14, 196, 0], 72, 52),
  ),
  'seated-cable-row': repeated(
    [-10, 10],
    { ...SIT, hands: toward(1, -0.4, -0.2), feet: at(72, 30, 12, { point: [0.4, 1, 0] }) },
    { hands: off(17, -28, -8, { bend: [-1, -0.3, 0.5] }) },
    stool,
    footPlate(100),
    cableBar([104, 70, 0], 116, 14),
  ),
};
