// All that the application may use. Only the folder `display-list` is also imported by itself.

export * from './badges';
export * from './breathing/guide';
export {
  BREATH_446,
  BREATH_PHASES,
  BREATHE_GUIDE_STILL,
  type BreathPattern,
  type BreathPhase,
  breathLevel,
  breathPhaseAt,
  cycleMs,
} from './breathing/pattern';
export * from './clips';
export { ACCESSORIES, type Accessory } from './composer/accessories';
export * from './composer/compose';
export {
  PUFF_RADIUS,
  propAnchorPoint,
  puffCircle,
  worldMatrices,
  zzzPositions,
} from './composer/placement';
export {
  applyPoint,
  CALM_FACE,
  type DisplayList,
  type DrawOp,
  IDENTITY,
  IDENTITY_MATRIX,
  multiply,
  NO_EXTRAS,
  PROP_KINDS,
  parseHex,
  rotated,
  scaled,
  transform,
  translated,
} from './display-list';
export { blendPose } from './motion/blend';
export * from './motion/easing';
export { BLINK, BLINK_MS, blinkOpen } from './motion/moves';
export type { CompanionPose } from './motion/pose';
export * from './motion/springs';
export * from './rigs';
export { type Box, partBox, shapeBox } from './rigs/boxes';
export { validateRig } from './rigs/checks';
export {
  type CompanionRig,
  channelOf,
  RIG_FORMAT_VERSION,
  type RigPart,
  type RigPersonality,
} from './rigs/format';
export { type RigMetrics, rigMetrics } from './rigs/metrics';
export * from './rigs/mirror';
export * from './room/compose';
export * from './room/layout';
export * from './share';
export * from './themes/animals';
export { contrast, luminance, mixHex, type Scheme } from './themes/colors';
export {
  lampStrength,
  type RoomTint,
  roomTint,
  roomWallAt,
  SKIES,
  type Sky,
  TIMES_OF_DAY,
  type TimeOfDay,
  timeOfDayAt,
} from './themes/daylight';
export * from './themes/props';
