/*
 * Describes stretches as single held poses, so an entry has one `main` pose and no peak. Lopsided
 * ones give `hands` or `feet` as a pair, the right limb first. The trunk is worked out before the
 * limbs, so a hand placed with `on` follows the bent chest or tilted head, while `at` and `palm`
 * name fixed spots that have to be adjusted when the hips or the furniture move.
 */
import { type Drawing, SIDE, BEHIND, LOW, at, off, toward, on, foot, palm, kneeling, ON_HIPS, STAND, STAND_WIDE, HINGE, SIT, ON_BACK, FACE_DOWN, ALL_FOURS, held } from '../places';
import { COUNTER_HEIGHT, chair, counter, wall } from '../things';

/**
 * Fingers up, leaning slightly towards the wall. The hands that use it stay 4 short of the wall: x
 * = 48 for `wall(52)`, 62 for `wall(66)`. `as const` keeps the three numbers a `Triple` instead of
 * a `number[]`.
 */
const ON_WALL = { point: [0.15, 1, 0] } as const;

/**
 * z counts outwards on each side, so a negative value crosses the body: in 'lying-twist' the left
 * foot's -18 becomes +18, and both feet lie to the right. `curl` is shared among the six parts of
 * the spine and adds to `lean`: in 'childs-pose' 78 + 42 turns the chest 120 degrees forward.
 */
export const STRETCHES: Record<string, Drawing> = {
  'childs-pose': held(LOW, { hips: [-32, 31, 0], lean: 78, curl: 42, nod: 0, hands: palm(69, 17), feet: { ...kneeling(1, 7), bend: [1, -0.4, 0.35] } }),
  sphinx: held(LOW, { ...FACE_DOWN, lean: 84, curl: -50, nod: -4, hands: palm(72, 17, 0, [-1, -1, 0]) }),
  'cat-stretch': held(LOW, { ...ALL_FOURS, lean: 44, curl: 76, nod: 26, hands: palm(46, 19) }),
  'knees-to-chest': held(LOW, { ...ON_BACK, hips: [0, 13, 0], lean: -100, curl: 16, nod: -4, hands: at(-12, 46, 15, { bend: [0.3, -0.4, 1] }), feet: off(17, 27, 0) }),
  'butterfly-stretch': held([72, 22], { hips: [0, 10.3, 0], lean: 14, nod: -8, hands: at(31, 13, 9, { bend: [0, 0, 1] }), feet: at(33, 6, 7, { bend: [0, 0.4, 1] }) }),
  'seated-forward-fold': held(LOW, { hips: [0, 10.5, 0], lean: 22, curl: 26, hands: at(63, 18, 14), feet: foot(81, 9, 72) }),
  'chest-opener': held([-16, 8], { ...STAND, curl: -8, nod: -4, hands: toward(-0.6, -1, -0.31) }),
  'overhead-stretch': held([66, 8], { ...STAND, hands: toward(0.05, 1, -0.28, { bend: [0, 0, 1] }) }),
  'upper-back-stretch': held(SIDE, { ...STAND, hips: [-4, 88.5, 0], lean: -10, curl: 36, nod: 24, hands: toward(1, -0.05, -0.28) }),
  'counter-back-stretch': held([-10, 8], { ...HINGE, hips: [-6, 89.5, 0], lean: 88, nod: 4, hands: palm(98, 19, COUNTER_HEIGHT) }, counter(92)),
  'quad-stretch': held([-12, 8], { ...STAND, hands: [at(-24, 89, 13), at(48, 134, 18, ON_WALL)], feet: [off(-25, -8, 1, { bend: [0, -1, 0], point: [-0.7, 0.7, 0] }), foot(0)] }, wall(52)),
  'calf-stretch': held(BEHIND, { hips: [-6, 81, 0], lean: 24, nod: -14, hands: at(62, 128, 19, ON_WALL), feet: [foot(-45), foot(24)] }, wall(66)),
  'hamstring-stretch': held(SIDE, { hips: [-20, 76, 0], lean: 48, nod: -12, hands: [at(4, 64, -3), at(2, 65, 14)], feet: [foot(28.5, 11, 42), foot(-8)] }),
  'hip-flexor-stretch': held(SIDE, { hips: [14, 45.8, 0], lean: -2, hands: ON_HIPS, feet: [kneeling(0), foot(56)] }),
  'figure-four-stretch': held([62, 14], { ...SIT, lean: 16, nod: -6, hands: [at(28, 69, 32), at(36, 70, 6)], feet: [at(36, 65, -13, { bend: [0.4, 0.05, 1] }), foot(42, 10)] }, chair(0)),
  'lying-twist': held([62, 44], { ...ON_BACK, hands: at(-48, 4, 74), feet: [at(50, 6, 22, { bend: [-0.3, 0, 1] }), at(48, 16, -18, { bend: [-0.3, 0.12, -1] })] }),
  'cross-body-stretch': held([84, 8], { ...STAND, hands: [toward(0.42, -0.06, -1), on('chest', [16, -3, -1], [0.5, -1, 0.3])] }),
  'triceps-stretch': held([-62, 8], { ...STAND, nod: 8, hands: [on('chest', [-12, 2, 4], [0, 1, 0.1]), on('chest', [-4, 33, -12], [0, 0.6, 1])] }),
  'neck-stretch': held([84, 8], { ...STAND, headTilt: 30, hands: [on('head', [0, 13, -2], [0, 0.3, 1]), toward(0, -1, 0.25)] }),
  'side-stretch': held([84, 8], { ...STAND_WIDE, sway: -32, hands: [toward(0.03, 1, -0.75), toward(0.05, -1, -0.1)] }),
};
