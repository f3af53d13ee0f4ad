export { openChannel, type SceneChannel } from './channel';
export { watchHand } from './fingers';
export { packSkin, unpackSkin } from './packed';
export { plainly } from './plain';
export { controlQuality, DEFAULT_LEVEL, QUALITY_LEVELS, type QualitySettings } from './quality';
export { pull, type Spring, spring } from './spring';
export { openStage, type Stage } from './stage';
export { createTurntable, shorterWay } from './turntable';
