// Every frame is recorded ahead. The pictures are drawing steps and no pixels: as bitmaps, those
// of one animal would take gigabytes.
import {
  type Accessory,
  type AnimalTheme,
  breatheGuidePose,
  type ClipId,
  type CompanionPose,
  type CompanionRig,
  composeCompanion,
  composeRoom,
  createClip,
  type RoomItemState,
  type Scheme,
  sampleClip,
  type TimeOfDay,
} from '@design/companion/core';
import { realTimers } from '@/platform/time';
import { type Picture, recordPicture } from '@/ui/canvas/picture';
import type { CompanionAnimal } from '../moods';
import { rigFor } from '../rigs';
import { GUIDE_HOLD_FRAMES, GUIDE_INHALE_FRAMES, guideFramePhase } from './playback';

/** All that a picture of the companion depends on, beside its pose. */
export type Look = Readonly<{
  animal: CompanionAnimal;
  size: number;
  room: Scheme;
  accessory: Accessory | null;
}>;

export type BakedClip = Readonly<{
  clip: ClipId;
  loop: boolean;
  frameMs: number;
  pictures: readonly Picture[];
}>;

/** Runs a step once, later; the answer calls it off. */
export type Scheduler = (step: () => void) => () => void;

export const BACKGROUND_GAP_MS = 32;

/** Pictures a second: the quick clips need more than the others. */
export const BAKE_FPS: Partial<Record<ClipId, number>> & { others: number } = {
  happy: 60,
  celebrate: 60,
  tap_wiggle: 60,
  tap_giggle: 60,
  others: 30,
};

export const picturePose = (
  rig: CompanionRig,
  pose: CompanionPose,
  { size, room, accessory }: Omit<Look, 'animal'>,
): Picture =>
  recordPicture(composeCompanion(rig, pose, { size, room, accessory, background: false }), size);

export const bakeClip = (look: Look, id: ClipId): BakedClip => {
  releaseOtherLooks(look);
  return cached(clips, keyOf(look, id), () => {
    const rig = rigFor(look.animal);
    const clip = createClip(rig, id);
    const { frameMs, poses } = sampleClip(clip, BAKE_FPS[id] ?? BAKE_FPS.others);
    return {
      clip: id,
      loop: clip.spec.loop,
      frameMs,
      pictures: poses.map((pose) => picturePose(rig, pose, look)),
    };
  });
};

export const bakeBreatheGuide = (look: Look): readonly Picture[] => {
  releaseOtherLooks(look);
  const rig = rigFor(look.animal);
  return cached(guides, keyOf(look), () =>
    Array.from({ length: GUIDE_INHALE_FRAMES + GUIDE_HOLD_FRAMES }, (_, index) =>
      picturePose(rig, breatheGuidePose(rig, guideFramePhase(index)), look),
    ),
  );
};

export const prepareBreatheGuide = (
  animal: CompanionAnimal,
  size: number,
  room: Scheme,
  accessory: Accessory | null = null,
): void => {
  bakeBreatheGuide({ animal, size, room, accessory });
};

export const roomPicture = (
  animal: CompanionAnimal,
  theme: AnimalTheme,
  timeOfDay: TimeOfDay,
  size: number,
  props: readonly RoomItemState[] = [],
): Picture => {
  releaseOtherAnimals(animal);
  const key = [animal, theme.scheme, timeOfDay, size, JSON.stringify(props)].join('|');
  return cached(rooms, key, () =>
    recordPicture(composeRoom(theme, { timeOfDay, size, props }), size),
  );
};

export const timeoutScheduler: Scheduler = (step) => {
  const timer = realTimers.set(step, BACKGROUND_GAP_MS);
  return () => realTimers.clear(timer);
};

/** Bakes one clip a step, with room for frames and taps between them; the answer calls it off. */
export const bakeInBackground = (
  look: Look,
  ids: readonly ClipId[],
  onDone?: () => void,
  schedule = timeoutScheduler,
): (() => void) => {
  const left = ids.filter((id) => !isBaked(look, id));
  let isCancelled = false;
  const step = () => {
    if (isCancelled) return;
    const id = left.shift();
    if (!id) return onDone?.();
    bakeClip(look, id);
    cancelStep = schedule(step);
  };
  let cancelStep = schedule(step);
  return () => {
    isCancelled = true;
    cancelStep();
  };
};

export const isBaked = (look: Look, id: ClipId): boolean => clips.has(keyOf(look, id));

export const bakedClipCount = (animal?: CompanionAnimal): number =>
  animal === undefined || animal === current.animal ? clips.size : 0;

/** The caches hold one animal at a time. */
export const releaseOtherAnimals = (animal: CompanionAnimal): void => {
  if (animal !== current.animal) clearBakedCompanions();
  current.animal = animal;
};

export const clearBakedCompanions = (): void => {
  for (const cache of [clips, guides, rooms]) cache.clear();
  current.animal = null;
  current.accessory = null;
};

const clips = new Map<string, BakedClip>();
const guides = new Map<string, readonly Picture[]>();
const rooms = new Map<string, Picture>();
const current: { animal: CompanionAnimal | null; accessory: Accessory | null } = {
  animal: null,
  accessory: null,
};

/** Of that animal they hold one accessory at a time, which rooms do not show. */
const releaseOtherLooks = ({ animal, accessory }: Look) => {
  releaseOtherAnimals(animal);
  if (accessory === current.accessory) return;
  clips.clear();
  guides.clear();
  current.accessory = accessory;
};

export const keyOf = ({ animal, accessory, size, room }: Look, id?: ClipId): string =>
  [animal, accessory ?? 'none', id, size, room].join('|');

const cached = <Value>(cache: Map<string, Value>, key: string, make: () => Value): Value => {
  const value = cache.get(key) ?? make();
  cache.set(key, value);
  return value;
};
