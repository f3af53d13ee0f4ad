/*
 * Maps names of pushing exercises to drawings: a camera view, then a start and a peak pose or one
 * held pose, then the things around the body. Joints are not solved here. Places are functions
 * that the skeleton resolves for each side, and things are functions of the finished skeleton, so
 * weights and bands follow the hands. Spots given with `at`, `palm` or `foot` stay put in the
 * room, while `off` and `toward` count from the shoulder or hip and move with the trunk.
 */
import { cableBar, pressLevers, seat, weightStack } from '../machines';
import {
  at,
  BEHIND,
  type Drawing,
  FINGERS_UP,
  FRONT,
  foot,
  GOALPOST,
  HINGE,
  held,
  kneeling,
  LOW,
  ON_BACK,
  ON_BENCH,
  OVER_SHOULDER,
  off,
  on,
  palm,
  repeated,
  SIDE,
  SIT,
  STAND,
  STAND_WIDE,
  straight,
  toward,
  WIDE,
} from '../places';
import { within } from '../skeleton';
import {
  band,
  bandUnderFeet,
  barbell,
  bench,
  COUNTER_HEIGHT,
  chair,
  counter,
  cuppedDumbbell,
  dumbbells,
  effort,
  SEAT_HEIGHT,
  wall,
} from '../things';

/**
 * For palms on the floor: elbows towards the feet (-x), somewhat up and outwards. Only the
 * direction counts, as the skeleton projects it square to the arm and normalises it.
 */
const ELBOWS_BACK = [-1, 0.4, 0.6] as const;
/**
 * The z of 9 equals the half width of the hips, which keeps the legs parallel.
 */
const TOES = foot(0, 9, -72);
/**
 * The ankle height that `foot` gives TOES: 3.2 + 15 * 0.951 + 4.8 * 0.309 = 18.9. Change it with
 * that angle, or the line from `straight` no longer starts at the ankles.
 */
const TOES_HEIGHT = 18.9;
/**
 * `toward` stops 0.2 short of the arm's full 57, which still sets the elbow about 2.4 aside, here
 * outwards.
 */
const PRESSED_UP = toward(0.03, 1, 0.05, { bend: [0, 0, 1] });
/**
 * The hands rest just behind the front edge of the seat, which is at -15 for `chair(-36)` and at
 * -14 for the dip bench, so hands and furniture must move together.
 */
const BEHIND_ON_SEAT = at(-18, SEAT_HEIGHT + 3.7, 19, { point: [1, -0.6, 0], bend: [-1, 0, 0.1] });
/**
 * In ON_BENCH the head centres at x = -69 (48 + 7 + 14 from the hips), so the pad runs 15 past it.
 * The feet at 42 stand beyond the other end.
 */
const LONG_BENCH = bench([-84, 16]);

/**
 * A peak replaces whole fields of its start: new `hands` without a `bend` lose the old one, and
 * the elbow bends its own way. In 'push-up' the peak changes only `hips` and `lean`; the hips sink
 * from about 45 to 22 while palms and toes stay, and the skeleton bends the arms to fit.
 */
export const PUSH: Record<string, Drawing> = {
  'wall-push-up': repeated(
    BEHIND,
    {
      ...straight('ankles', 8, 81),
      hands: at(76, 130, 22, { ...FINGERS_UP, bend: [-0.3, -1, 0.5] }),
      feet: foot(0),
    },
    straight('ankles', 8, 68),
    wall(80),
  ),
  'incline-push-up': repeated(
    [-10, 8],
    {
      ...straight('ankles', 14, 62),
      hands: palm(101, 23, COUNTER_HEIGHT, [-1, -0.6, 0.5]),
      feet: foot(0, 10, -25),
    },
    straight('ankles', 14, 49),
    counter(96),
  ),
  'knee-push-up': repeated(
    LOW,
    { ...straight('knees', 6.2, 36), hands: palm(76, 24, 0, ELBOWS_BACK), feet: kneeling(0) },
    straight('knees', 6.2, 13),
  ),
  'palm-press': held(
    [86, 8],
    {
      ...STAND,
      hands: { ...on('chest', [24, -16, 2.8], [0, -0.3, 1]), ...FINGERS_UP },
    },
    effort(0, [0, 11, 24], [0, 11, 7]),
    effort(1, [0, 11, -24], [0, 11, -7]),
  ),
  'arm-hold': held(FRONT, { ...STAND, hands: WIDE }),
  'wall-slide': repeated(
    [68, 8],
    {
      ...STAND,
      feet: foot(6),
      hips: [0, 90.6, 0],
      hands: off(-7, 16, 26, { bend: [-0.2, -1, 0.6] }),
    },
    { hands: off(-7, 51, 17, { bend: [-0.2, -0.3, 1] }) },
    wall(-11, 66, 205),
  ),
  'push-up': repeated(
    LOW,
    { ...straight('ankles', TOES_HEIGHT, 18.4), hands: palm(121, 23, 0, ELBOWS_BACK), feet: TOES },
    straight('ankles', TOES_HEIGHT, 2),
  ),
  'pike-push-up': repeated(
    LOW,
    {
      hips: [45, 85.5, 0],
      lean: 131,
      hands: palm(109, 22, 0, [-1, 0, 0.4]),
      feet: foot(0, 10, -45),
    },
    { hips: [58, 75, 0], lean: 138, nod: -15 },
  ),
  'chair-dip': repeated(
    SIDE,
    { hips: [-2, 55, 0], lean: -8, hands: BEHIND_ON_SEAT, feet: foot(48) },
    { hips: [-1, 33, 0], lean: -2 },
    chair(-36),
  ),
  'dumbbell-shoulder-press': repeated(
    FRONT,
    { ...STAND, hands: GOALPOST },
    { hands: PRESSED_UP },
    dumbbells('across'),
  ),
  'dumbbell-floor-press': repeated(
    OVER_SHOULDER,
    { ...ON_BACK, hands: off(17, 23, 21, { bend: [0.5, -1, 0.6] }) },
    { hands: toward(0.05, 1, 0, { bend: [0.5, 0, 1] }) },
    dumbbells('across'),
  ),
  'dumbbell-lateral-raise': repeated(
    [70, 8],
    { ...STAND, hands: toward(0.05, -1, 0.2) },
    { hands: off(8, -2, 55, { bend: [-1, 0, 0] }) },
    dumbbells([1, 0, 0]),
  ),
  'dumbbell-triceps-kickback': repeated(
    SIDE,
    { ...HINGE, hands: off(-26, -36, 4, { bend: [-1, 1, 0] }) },
    { hands: toward(-1, -0.24, 0.08) },
    dumbbells('hammer'),
  ),
  'dumbbell-overhead-extension': repeated(
    [-48, 8],
    { ...STAND, nod: 8, hands: off(-30, 15, -13, { bend: [0.4, 1, 0.1] }) },
    { hands: toward(-0.1, 1, -0.24) },
    cuppedDumbbell,
  ),
  'dumbbell-bench-press': repeated(
    OVER_SHOULDER,
    { ...ON_BENCH, hands: off(12, 19, 23, { bend: [0.4, -1, 0.7] }) },
    { hands: toward(0.05, 1, 0, { bend: [0.5, 0, 1] }) },
    LONG_BENCH,
    dumbbells('across'),
  ),
  'dumbbell-fly': repeated(
    [-60, 26],
    { ...ON_BENCH, hands: off(3, 9, 53, { bend: [0, -1, 0] }) },
    { hands: off(3, 54, -9, { bend: [0, 0, 1] }) },
    LONG_BENCH,
    dumbbells([1, 0, 0]),
  ),
  'bench-dip': repeated(
    SIDE,
    { hips: [-2, 55, 0], lean: -8, hands: BEHIND_ON_SEAT, feet: foot(66, 10, 45) },
    { hips: [-2, 33, 0], lean: -2 },
    bench([-48, -14], [-45, 45]),
  ),
  'band-chest-press': repeated(
    [30, 12],
    {
      ...STAND,
      hips: [0, 89.5, 0],
      hands: off(17, -13, 6, { bend: [-1, -0.6, 0.4] }),
      feet: [foot(-14), foot(14)],
    },
    { hands: toward(1, -0.1, 0) },
    band(({ chest }) =>
      (
        [
          [-4, -13, 19],
          [-12, -13, 10],
          [-12, -13, -10],
          [-4, -13, -19],
        ] as const
      ).map((point) => within(chest, point)),
    ),
  ),
  'band-overhead-press': repeated(
    [68, 8],
    { ...STAND_WIDE, hands: off(12, 8, 14, { bend: [0.2, -1, 0.4] }) },
    { hands: toward(0.14, 1, 0.16) },
    bandUnderFeet,
  ),
  'machine-chest-press': repeated(
    SIDE,
    { ...SIT, hands: off(20, -11, 9, { bend: [-1, -0.6, 0.5] }) },
    { hands: off(54, -8, 6) },
    seat,
    pressLevers,
    weightStack(-42, 150),
  ),
  'cable-pushdown': repeated(
    [-12, 8],
    { ...STAND, lean: 8, hands: off(26, -21, -4) },
    { hands: toward(0.26, -1, -0.07) },
    cableBar([44, 192, 0], 72, 24),
  ),
  'barbell-bench-press': repeated(
    OVER_SHOULDER,
    { ...ON_BENCH, hands: toward(0.05, 1, 0.24, { bend: [0.5, 0, 1] }) },
    { hands: off(12, 15, 14, { bend: [0.5, -1, 0.8] }) },
    LONG_BENCH,
    barbell(15),
  ),
};
