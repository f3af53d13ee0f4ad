export type { BreathPhase, ClipId } from '@design/companion/core';
export { useScreenFocused } from '@/ui';
export { recordPicture } from '@/ui/canvas';
export {
  ZIZU_ANIMATIONS,
  ZIZU_HEAD,
  ZIZU_POSE_ASPECT,
  ZIZU_POSES,
  ZIZU_SITES,
  ZIZU_WELCOME,
  type ZizuPoseName,
} from './art';
export type { Breath } from './breath';
export { CareMoment } from './components/CareMoment';
export { Companion, type CompanionProps } from './components/Companion';
export { EmptyState, type EmptyStateProps } from './components/EmptyState';
export { ZizuArt, type ZizuArtProps } from './components/ZizuArt';
export { ZizuCompanionRenderer, zizuPose } from './components/ZizuCompanionRenderer';
export { ZizuSceneArt, type ZizuSceneArtProps } from './components/ZizuSceneArt';
export { ZizuShapeArt, type ZizuShapeArtProps } from './components/ZizuShapeArt';
export { MOMENT_MS, MOMENTS } from './moments';
export { COMPANION_MOODS, type CompanionAnimal, type CompanionMood } from './moods';
export { POSE_FOR_MOOD, poseForClip } from './poses';
export {
  CELEBRATE_REACTION,
  REACTION_FOR_CARE,
  reactionMs,
  TAP_REACTIONS,
  tapReaction,
} from './reactions';
export type { CompanionRenderer, Feeling } from './renderer';
export { hasOwnRig, rigFor } from './rigs';
export { ZIZU_SCENES, type ZizuSceneName } from './scenes';
export { ZIZU_SHAPE } from './shape';
export { clearBakedCompanions, prepareBreatheGuide, releaseOtherAnimals } from './vector/bake';
export { CompanionPicker, type CompanionPickerProps, gridFor } from './vector/CompanionPicker';
export { CompanionPortrait, type CompanionPortraitProps } from './vector/CompanionPortrait';
export { RoomBackdrop, type RoomBackdropProps } from './vector/RoomBackdrop';
export { SkiaCompanionRenderer } from './vector/SkiaCompanionRenderer';
