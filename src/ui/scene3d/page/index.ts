export { openChannel, type SceneChannel } from './channel';
export { controlQuality, DEFAULT_LEVEL, QUALITY_LEVELS, type QualitySettings } from './quality';
export { openStage, type Stage } from './stage';
