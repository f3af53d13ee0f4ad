export type { SceneFailure } from './connection';
export { type QualityLevel, qualityOf, withQuality } from './protocol';
export {
  type LocalTexts,
  readSceneQuality,
  type SceneName,
  writeSceneQuality,
} from './quality-store';
export { type SceneHandle, SceneView, type SceneViewProps } from './SceneView';
