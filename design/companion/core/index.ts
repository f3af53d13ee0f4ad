export * from './badges';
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
export * from './motion/easing';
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
