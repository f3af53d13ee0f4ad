/*
 * Describes the exercises for legs and hips, from free squats to machines, as poses and the things
 * around them. Stances that several exercises share stand at the top, and entries spread them and
 * then override single fields, so the order inside such an object matters. Most things are worked
 * out from the finished body: a roller finds the shins and a foot plate the soles. When a pose is
 * moved, these follow by themselves, but a chair, bench, wall or weight stack has its own numbers
 * that must be moved by hand.
 */
import { footPlate, roller, seat, thighPad, weightStack } from '../machines';
import {
  ALL_FOURS,
  at,
  BEHIND,
  CORNER,
  type Drawing,
  FRONT,
  foot,
  HANGING,
  HINGE,
  held,
  kneeling,
  LOW,
  ON_BACK,
  ON_HIPS,
  off,
  on,
  repeated,
  SIDE,
  SIT,
  SQUAT,
  STAND,
  STAND_WIDE,
  toward,
} from '../places';
import type { Pose } from '../skeleton';
import {
  bandUnderFeet,
  barbell,
  bench,
  chair,
  crossDumbbell,
  cuppedDumbbell,
  dumbbells,
  kettlebell,
  loop,
  SEAT_HEIGHT,
  wall,
} from '../things';

/**
 * Placed relative to the chest, so the hands lean along with the trunk. The low point of
 * goblet-squat raises them by 10, from -8 to 2, for its deeper lean.
 */
const AT_CHEST = on('chest', [27, -8, 5.5], [0, -1, 0.25]);
/**
 * A fixed place in the room, so the hands stay on the chair while calf-raise lifts the hips and
 * heels.
 */
const ON_CHAIR_BACK = at(33, 98, 15);
/**
 * The negative z takes each hand across the middle to the other side. The two differ in depth, 14
 * against 18, so that one forearm lies in front of the other instead of running through it.
 */
const FOLDED = [
  on('chest', [14, -7, -11], [0.4, -1, 0.5]),
  on('chest', [18, -9, -9], [0.5, -1, 0.5]),
] as const;
/** The shoulders stay where they lie on the floor. */
const BRIDGE: Partial<Pose> = { hips: [-5, 33, 0], lean: -116, nod: 34 };
/**
 * The right foot stands 84 behind the left on its toes, with the hips in between at -36. The split
 * squat starts from this too, but sets its own hips, hands and feet.
 */
const LUNGE: Pose = {
  hips: [-36, 53, 0],
  lean: 5,
  hands: ON_HIPS,
  feet: [foot(-84, 11, -65), foot(0)],
};
/**
 * The start of loop-side-step. From here the right foot goes from 13 to 43 and the hips move 15 to
 * that side, half of the step, so the weight stays between the feet.
 */
const CROUCH: Pose = { hips: [-10, 85, 0], lean: 18, nod: -12, hands: ON_HIPS, feet: foot(0, 13) };
/**
 * Turns the toes up and slightly back toward the body, so that the soles face the plate of the leg
 * press.
 */
const FEET_UP = { point: [-0.35, 1, 0] } as const;
/**
 * The low end of leg-extension. The seated curl ends a little further out, at 42, with a place of
 * its own.
 */
const SHINS_DOWN = at(38, 14, 10);
/**
 * The end of leg-extension and the start of seated-leg-curl, which run in opposite directions.
 * Accordingly, the roller lies on the shins in the first and behind them in the second.
 */
const SHINS_OUT = toward(1, 0.02, 0);

/**
 * The hips and the feet have to agree, as each leg has a fixed length: hips set too high or too
 * far away leave a foot short of its place, which the test reports as a miss. In bench-step-up the
 * hips rise from 90.5 to 135.9, about the height of the seat that the feet then stand on. In
 * leg-press the hips stay and the feet move from 54 to 79, taking the plate with them.
 */
export const LEGS: Record<string, Drawing> = {
  'bodyweight-squat': repeated([32, 10], STAND_WIDE, SQUAT),
  'chair-stand': repeated(
    SIDE,
    { hips: [-35, 55, 0], lean: 18, nod: -10, hands: FOLDED, feet: foot(0, 13) },
    { hips: STAND.hips, lean: 0, nod: 0 },
    chair(-46),
  ),
  'calf-raise': repeated(
    BEHIND,
    { ...STAND, hands: ON_CHAIR_BACK },
    { hips: [5, 99.4, 0], feet: foot(5, 11, -40) },
    chair(52),
  ),
  'glute-bridge': repeated(LOW, ON_BACK, BRIDGE),
  'side-leg-raise': repeated(
    FRONT,
    { ...STAND, hands: [ON_HIPS, at(8, 98, 44)] },
    { feet: [toward(0, -1, 0.65), foot(0)] },
    chair(27, 1, -58),
  ),
  'donkey-kick': repeated(LOW, ALL_FOURS, {
    feet: [off(-43, 44, 0, { bend: [-1, -1, 0] }), kneeling(0)],
  }),
  'reverse-lunge': repeated(SIDE, { ...STAND, hands: ON_HIPS }, LUNGE),
  'single-leg-bridge': repeated(
    LOW,
    { ...ON_BACK, feet: [toward(0.62, 0.78, 0), foot(48)] },
    { ...BRIDGE, feet: [toward(1, 0.42, 0), foot(48)] },
  ),
  'wall-sit': held(
    [28, 10],
    { hips: [-41, 52, 0], hands: at(-15, 63, 13), feet: foot(1, 12) },
    wall(-52, 50, 150),
  ),
  'goblet-squat': repeated(
    [30, 10],
    { ...STAND_WIDE, hands: AT_CHEST },
    { ...SQUAT, lean: 28, hands: on('chest', [28, 2, 5.5], [0, -1, 0.25]) },
    cuppedDumbbell,
  ),
  'dumbbell-romanian-deadlift': repeated(
    [26, 10],
    { ...STAND, hands: toward(0.26, -1, 0) },
    { ...HINGE, lean: 72, hands: toward(-0.1, -1, 0) },
    dumbbells('across'),
  ),
  'dumbbell-glute-bridge': repeated(
    [24, 20],
    { ...ON_BACK, hands: on('pelvis', [17.5, 2, 15.5], [0, -0.3, 1]) },
    BRIDGE,
    crossDumbbell,
  ),
  'dumbbell-split-squat': repeated(
    SIDE,
    { ...LUNGE, hips: [-33, 82, 0], hands: HANGING, feet: [foot(-80, 11, -45), foot(0)] },
    { hips: [-35, 54, 0], feet: [foot(-77, 11, -62), foot(0)] },
    dumbbells('hammer'),
  ),
  'bench-step-up': repeated(
    SIDE,
    { hips: [6, 90.5, 0], lean: 14, hands: ON_HIPS, feet: [foot(42, 11, 0, SEAT_HEIGHT), foot(0)] },
    { hips: [42, 135.9, 0], lean: 0, feet: foot(42, 11, 0, SEAT_HEIGHT) },
    bench([31, 65], [-45, 45]),
  ),
  'bench-hip-thrust': repeated(
    SIDE,
    { hips: [-6, 23, 0], lean: -42, nod: 10, hands: ON_HIPS, feet: foot(43, 13) },
    { hips: [1, 53, 0], lean: -86, nod: 35 },
    bench([-72, -38], [-45, 45]),
  ),
  'band-deadlift': repeated(
    [32, 10],
    { ...HINGE, hips: [-24, 79, 0], hands: toward(-0.1, -1, 0.03), feet: foot(0, 13) },
    { ...STAND, lean: 0, nod: 0, hands: toward(0.12, -1, 0.1), feet: foot(0, 13) },
    bandUnderFeet,
  ),
  'loop-side-step': repeated(
    FRONT,
    CROUCH,
    {
      hips: [-12, 80, 15],
      feet: [
        { ...foot(0, 43), bend: [1, 0, 0.3] },
        { ...foot(0, 13), bend: [1, 0, 0.3] },
      ],
    },
    loop('knees'),
  ),
  'loop-clamshell': repeated(
    [112, 26],
    {
      hips: [0, 16.7, 0],
      tilt: -79,
      headTilt: -24,
      hands: [at(30, 4, -32, { bend: [0, 1, 1] }), at(5, 4.5, 106, { bend: [1, 0, 0] })],
      feet: [at(4, 16, 60, { bend: [1, 0, 0] }), at(4, 5.5, -60, { bend: [1, 0, 0] })],
    },
    { feet: [at(4, 15, 60, { bend: [0.6, 1, 0] }), at(4, 5.5, -60, { bend: [1, 0, 0] })] },
    loop('knees'),
  ),
  'loop-kickback': repeated(
    BEHIND,
    { ...STAND, lean: 6, hands: at(35, 98, 15) },
    { lean: 12, feet: [toward(-0.55, -1, 0.03), foot(0)] },
    chair(54),
    loop('ankles'),
  ),
  'loop-squat': repeated([52, 10], STAND_WIDE, SQUAT, loop('knees')),
  'kettlebell-deadlift': repeated(
    [38, 10],
    { ...SQUAT, hips: [-31, 66, 0], lean: 68, hands: at(10, 29, 4) },
    { ...STAND_WIDE, lean: 0, nod: 0, hands: at(17, 86, 4) },
    kettlebell('both'),
  ),
  'kettlebell-goblet-squat': repeated(
    CORNER,
    { ...STAND_WIDE, hands: on('chest', [23, -8, 8], [0, -1, 0.25]) },
    { ...SQUAT, lean: 28, hands: on('chest', [23, 3, 8], [0, -1, 0.25]) },
    kettlebell('both'),
  ),
  'kettlebell-swing': repeated(
    [58, 8],
    { ...HINGE, hips: [-24, 80, 0], hands: toward(-0.34, -1, -0.28), feet: foot(0, 22) },
    { hips: [0, 89.8, 0], lean: 0, nod: 0, hands: toward(1, -0.1, -0.25) },
    kettlebell('swung'),
  ),
  'leg-press': repeated(
    [-8, 10],
    { ...SIT, lean: -28, nod: 18, hands: at(8, 52, 23), feet: at(54, 68, 13, FEET_UP) },
    { feet: at(79, 74, 13, FEET_UP) },
    seat,
    footPlate(118),
    weightStack(126, 110),
  ),
  'leg-extension': repeated(
    SIDE,
    { ...SIT, lean: -8, hands: at(6, 49, 23), feet: SHINS_DOWN },
    { feet: SHINS_OUT },
    seat,
    roller(1),
    weightStack(-48, 110),
  ),
  'seated-leg-curl': repeated(
    SIDE,
    { ...SIT, lean: -8, hands: at(6, 49, 23), feet: SHINS_OUT },
    { feet: at(42, 15, 10) },
    seat,
    thighPad,
    roller(-1),
    weightStack(-48, 110),
  ),
  'barbell-back-squat': repeated(
    [52, 10],
    { ...STAND_WIDE, hands: on('chest', [-9, 4, 38], [-0.4, -1, 0]) },
    { ...SQUAT, hands: on('chest', [-9, 4, 38], [-0.8, -1, 0]) },
    barbell(16),
  ),
};
