/*
 * Describes the exercises for the middle of the body as data: a view, one or two poses, and the
 * things that are drawn with them. A held exercise has a single full pose. A repeated one has a
 * full first pose and a second that states only what changes, so whatever the second leaves out
 * stays where it was. Lengths are in centimetres, with x to the front, y up and z to the side.
 */
import {
  at,
  CORNER,
  type Drawing,
  FRONT,
  foot,
  HANGING,
  held,
  kneeling,
  LOW,
  ON_BACK,
  ON_HIPS,
  off,
  on,
  palm,
  repeated,
  SIDE,
  SIT,
  STAND,
  straight,
  toward,
} from '../places';
import type { Pose } from '../skeleton';
import {
  BAR_HEIGHT,
  bench,
  chair,
  crossDumbbell,
  kettlebell,
  pullUpBar,
  rightDumbbell,
  SEAT_HEIGHT,
} from '../things';

const BY_EARS = on('head', [-3, -2, 13], [0, 0.3, 1]);
/**
 * Has no hips, hands or feet, so both crunches keep those of their own first pose. Lean counts
 * forward from upright, which makes -93 lie on the back.
 */
const CRUNCH: Partial<Pose> = { lean: -93, curl: 46, nod: 10 };
/**
 * Measured from the hip, 41 to the front and 42 up, so the thigh stands while the shin lies level.
 * The feet therefore follow when the hips move.
 */
const TABLETOP = off(41, 42, 0);
const ARM_UP = toward(0, 1, 0);
/**
 * The hands have a fixed place on the bar, while the feet are measured from the hips. For the knee
 * raise it is enough to change the feet.
 */
const HANG: Pose = {
  hips: [0, BAR_HEIGHT - 104.4, 0],
  hands: at(0, BAR_HEIGHT, 25),
  feet: off(0, -82.5, -2),
};
/**
 * The first hand hangs at the side for the weight and the second rests on the hip. In a pair, the
 * first limb is the right one, as rightDumbbell needs.
 */
const CARRYING: Pose = { ...STAND, hands: [toward(0, -1, 0.2), ON_HIPS] };
/** The forearms lie on the floor, with the elbows at `x`. */
const forearms = (x: number) => palm(x + 29, 14, 0, [-1, -1, 0.1]);

/**
 * The z of a place counts outward on the limb's own side. One value thus serves both limbs as
 * mirror images, and in side-plank the 79 and -76.8 of the feet put both on the same side of the
 * middle.
 */
export const CORE: Record<string, Drawing> = {
  crunches: repeated(
    [14, 26],
    { ...ON_BACK, hands: on('head', [-2, -2, 13], [0.1, 0.15, 1]) },
    CRUNCH,
  ),
  'reverse-crunch': repeated(
    LOW,
    { ...ON_BACK, feet: TABLETOP },
    { hips: [-3, 21, 0], lean: -122, curl: 44, nod: -10, feet: off(2, 56, 0) },
  ),
  'dead-bug': repeated(
    [20, 18],
    { ...ON_BACK, hands: ARM_UP, feet: TABLETOP },
    { hands: [toward(-1, 0.12, 0.06), ARM_UP], feet: [TABLETOP, toward(1, 0.13, 0)] },
  ),
  'standing-side-crunch': repeated(
    [84, 8],
    { ...STAND, hands: BY_EARS },
    {
      sway: 34,
      hands: [on('head', [-1, -2, 13], [0.1, -0.7, 1]), BY_EARS],
      feet: [off(10, -38, 30, { bend: [0.3, 0.8, 1] }), foot(0)],
    },
  ),
  'knee-plank': held(LOW, {
    ...straight('knees', 6.2, 17),
    hands: forearms(86),
    feet: kneeling(0),
  }),
  'incline-plank': held(
    [-10, 10],
    { ...straight('ankles', 17.7, 39), hands: palm(120, 17, SEAT_HEIGHT), feet: foot(0, 10, -50) },
    chair(134, -1),
  ),
  plank: held(LOW, { ...straight('ankles', 19, 6), hands: forearms(130), feet: foot(0, 9, -76) }),
  'boat-hold': held(LOW, {
    hips: [0, 10.5, 0],
    lean: -36,
    nod: 22,
    hands: toward(1, -0.04, 0.04),
    feet: off(70, 31, 0),
  }),
  'side-plank': held([62, 20], {
    hips: [0, 37, 0],
    tilt: -73,
    hands: [on('pelvis', [3, 10, 18], [0, 1, 0]), at(29, 3.8, 51, { bend: [-1, -1, 0] })],
    feet: [at(0, 15, 79), at(0, 5, -76.8)],
  }),
  'dumbbell-side-bend': repeated(
    FRONT,
    CARRYING,
    { sway: 32, hands: [toward(0, -1, 0.03), ON_HIPS] },
    rightDumbbell,
  ),
  'dumbbell-suitcase-march': repeated(
    CORNER,
    { ...CARRYING, feet: [off(40, -43, 0), foot(0)] },
    { feet: [foot(0), off(40, -43, 0)] },
    rightDumbbell,
  ),
  'dumbbell-crunch': repeated(
    [22, 20],
    { ...ON_BACK, hands: on('chest', [19, -12, 15.5], [1, -0.3, 0.7]) },
    CRUNCH,
    crossDumbbell,
  ),
  'bench-knee-tuck': repeated(
    SIDE,
    { ...SIT, lean: -26, nod: 18, hands: at(-24, 48.5, 16), feet: foot(66, 9, 35) },
    { feet: off(48, 2, 0) },
    bench([-84, 12]),
  ),
  'kettlebell-suitcase-hold': held(
    [62, 8],
    { ...CARRYING, hands: [toward(0, -1, 0.24), HANGING] },
    kettlebell('right'),
  ),
  'hanging-knee-raise': repeated([42, 6], HANG, { feet: off(42, -38, -2) }, pullUpBar),
};
