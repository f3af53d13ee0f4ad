export type { SceneFailure } from './connection';
export { useSceneFeed, useScenePage, useSceneQuality } from './hooks';
export { type QualityLevel, qualityOf, withQuality } from './protocol';
export {
  type LocalTexts,
  readSceneQuality,
  type SceneName,
  writeSceneQuality,
} from './quality-store';
export { SceneCover } from './SceneCover';
export { type SceneHandle, SceneView, type SceneViewProps } from './SceneView';
