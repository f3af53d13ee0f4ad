/*
 * Describes warm-ups as repeated moves between a start and a peak, without weights or furniture.
 * Several alternate sides by swapping the same two places between the right and left entries of a
 * pair, so both halves of the move stay mirror images.
 */
import {
  type Drawing,
  FRONT,
  foot,
  HINGE,
  ON_HIPS,
  OVERHEAD,
  off,
  on,
  repeated,
  SIDE,
  STAND,
  STAND_WIDE,
  toward,
  WIDE,
} from '../places';

/**
 * This places the ankle, not the knee. It is 60 from the hip while the leg measures 83, so the
 * knee folds to about 41 ahead of the hip and 7 below it.
 */
const KNEE_UP = off(36, -48, 0);
const SWUNG_FORWARD = off(34, -14, -2);
const SWUNG_BACK = off(-12, -46, 4);
/**
 * Also an ankle. The bend leaves the knee almost under the hip, about 5 ahead and 42 below.
 */
const HEEL_UP = off(-34, -28, 0);
const OVER_HEAD = off(3, 45, -30, { bend: [0, 0.5, 1] });
/**
 * Each hand crosses to the other side (z -9), the right one 6 above the left. Both hang on the
 * chest, so 'trunk-twist' carries them round by changing `twist` alone.
 */
const FOLDED = [
  on('chest', [25, -6, -9], [0.3, 0, 1]),
  on('chest', [25, -12, -9], [0.3, -0.2, 1]),
] as const;
const ELBOWS_BENT = off(26, -16, 0);

/**
 * What a peak leaves out keeps its start value. That is why 'dip-and-reach' sets `lean` to 0 to
 * stand up again: without it the trunk would stay at 28.
 */
export const WARM_UPS: Record<string, Drawing> = {
  'march-in-place': repeated(
    [30, 10],
    { ...STAND, hands: [SWUNG_BACK, SWUNG_FORWARD], feet: [KNEE_UP, foot(0)] },
    { hands: [SWUNG_FORWARD, SWUNG_BACK], feet: [foot(0), KNEE_UP] },
  ),
  'overhead-reach': repeated(
    FRONT,
    { ...STAND, hands: toward(0.03, -1, 0.5) },
    { hands: OVERHEAD },
  ),
  'arm-swings': repeated(
    FRONT,
    { ...STAND_WIDE, hands: WIDE },
    {
      hands: [
        on('chest', [11, -1, -17], [1, -0.2, 0.2]),
        on('chest', [11, -11, -17], [1, -0.7, 0.2]),
      ],
    },
  ),
  'step-jack': repeated(FRONT, STAND, {
    hips: [0, 86.5, 15],
    hands: toward(0.03, 1, 0.6),
    feet: [foot(0, 48), foot(0)],
  }),
  'heel-kicks': repeated(
    SIDE,
    { ...STAND, hands: ON_HIPS, feet: [HEEL_UP, foot(0)] },
    { feet: [foot(0), HEEL_UP] },
  ),
  'trunk-twist': repeated([88, 12], { ...STAND_WIDE, twist: 55, hands: FOLDED }, { twist: -55 }),
  'side-reach': repeated(
    [84, 8],
    { ...STAND_WIDE, sway: -26, hands: [OVER_HEAD, ON_HIPS] },
    { sway: 26, hands: [ON_HIPS, OVER_HEAD] },
  ),
  'hip-hinge': repeated(
    SIDE,
    { ...STAND, hands: ON_HIPS },
    { ...HINGE, hands: on('pelvis', [3, 10, 18], [-0.3, 0.6, 1]) },
  ),
  'dip-and-reach': repeated(
    SIDE,
    { ...STAND, hips: [-16, 76, 0], lean: 28, nod: -16, hands: toward(-0.7, -1, 0.12) },
    { hips: STAND.hips, lean: 0, nod: -6, hands: toward(0.35, 1, 0.06) },
  ),
  'heel-digs': repeated(
    SIDE,
    { hips: [-4, 86, 0], lean: 4, hands: ELBOWS_BENT, feet: [foot(26, 11, 32), foot(-6)] },
    { feet: [foot(-6), foot(26, 11, 32)] },
  ),
};
