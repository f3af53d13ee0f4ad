import { isQualityLevel, type QualityLevel } from './protocol';

export type SceneName = 'site' | 'garden';

type QualityKey = `scene3d.quality.${SceneName}`;

/** The small texts that the device keeps under a key. */
export type LocalTexts = {
  get: (key: QualityKey) => string | null;
  set: (key: QualityKey, value: string) => void;
};

type SceneQuality = { level: QualityLevel; at: string };

const VALID_MS = 86_400_000;

/** The level at which a scene ran well within the last day; null lets it find one. */
export const readSceneQuality = (
  texts: LocalTexts,
  scene: SceneName,
  now: Date,
): QualityLevel | null => {
  const stored = parse(texts, scene);
  if (!isQualityLevel(stored?.level) || typeof stored?.at !== 'string') return null;
  const age = now.getTime() - Date.parse(stored.at);
  return age >= 0 && age < VALID_MS ? stored.level : null;
};

export const writeSceneQuality = (
  texts: LocalTexts,
  scene: SceneName,
  level: QualityLevel,
  now: Date,
): void => {
  if (!isQualityLevel(level)) return;
  const quality: SceneQuality = { level, at: now.toISOString() };
  try {
    texts.set(keyOf(scene), JSON.stringify(quality));
  } catch {
    // Without it the next visit finds its level again; the scene itself must go on.
  }
};

const keyOf = (scene: SceneName): QualityKey => `scene3d.quality.${scene}`;

const parse = (texts: LocalTexts, scene: SceneName): Partial<SceneQuality> | null => {
  try {
    const value: unknown = JSON.parse(texts.get(keyOf(scene)) ?? 'null');
    return typeof value === 'object' ? value : null;
  } catch {
    return null;
  }
};
