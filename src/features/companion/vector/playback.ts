import {
  type BreathPhase,
  type ClipId,
  type CompanionPose,
  type CompanionRig,
  clamp01,
  createClip,
} from '@design/companion/core';
import type { CompanionMood } from '../moods';
import { TAP_REACTIONS } from '../reactions';

/** How the companion rests at the end of a clip. */
export const POSTURES = ['sitting', 'standing', 'asleep', 'cozy'] as const;

export type Posture = (typeof POSTURES)[number];

/** With `when`, the clip plays only if the program takes over in one of those postures. */
export type ProgramEntry = { readonly clip: ClipId; readonly when?: readonly Posture[] };

/** Some clips that play once, then some that repeat without end. */
export type ClipProgram = {
  readonly intro: readonly ProgramEntry[];
  readonly loop: readonly ProgramEntry[];
  /** Whether it waits for the end of the clip that is playing, or starts at once. */
  readonly handover: 'boundary' | 'cut';
  /** The posture to assume when nothing has played before. */
  readonly mountPosture: Posture;
};

export type ProgramOptions = { readonly variety: boolean };

export const BASE_CLIP: Record<CompanionMood, ClipId> = {
  idle: 'idle',
  happy: 'happy',
  sleepy: 'sleep',
  cozy: 'cozy',
};

export const MOUNT_POSTURE: Record<CompanionMood, Posture> = {
  idle: 'sitting',
  happy: 'sitting',
  sleepy: 'asleep',
  cozy: 'cozy',
};

/** What an animal does now and then, so that waiting does not look like one loop. */
export const IDLE_VARIETY: readonly (readonly ClipId[])[] = [
  ['stretch'],
  ['wave'],
  ['yawn'],
  ['stand_up', 'walk', 'walk', 'walk', 'sit'],
];

export const VARIETY_CLIPS: readonly ClipId[] = [...new Set(IDLE_VARIETY.flat())];

export const GUIDE_INHALE_FRAMES = 49;
export const GUIDE_HOLD_FRAMES = 40;

export const postureOf = (clip: ClipId): Posture => END_POSTURE[clip] ?? 'sitting';

export const hasVariety = (mood: CompanionMood): boolean => LOOPS[mood].between !== undefined;

export const moodProgram = (mood: CompanionMood, { variety }: ProgramOptions): ClipProgram => {
  const { plain, between } = LOOPS[mood];
  const loop = variety && between ? IDLE_VARIETY.flatMap((group) => [...between, ...group]) : plain;
  return {
    intro: [SIT_DOWN, mood === 'sleepy' ? FALL_ASLEEP : WAKE_UP],
    loop: loop.map(always),
    handover: 'boundary',
    mountPosture: MOUNT_POSTURE[mood],
  };
};

/** Starts at once from any posture, and finds its way back to the mood's loop. */
export const reactionProgram = (
  mood: CompanionMood,
  clip: ClipId,
  options: ProgramOptions,
): ClipProgram => ({
  ...moodProgram(mood, options),
  intro: [SIT_DOWN, WAKE_UP, ...[clip, ...(WAY_BACK[mood] ?? [])].map(always)],
  handover: 'cut',
});

export const programClips = ({ intro, loop }: ClipProgram): ClipId[] => [
  ...new Set([...intro, ...loop].map(({ clip }) => clip)),
];

export const stillClip = (mood: CompanionMood, override?: ClipId): ClipId =>
  override ?? BASE_CLIP[mood];

export const stillPose = (
  rig: CompanionRig,
  mood: CompanionMood,
  override?: ClipId,
): CompanionPose => createClip(rig, stillClip(mood, override)).still;

/** What a tap may ask for comes first. */
export const backgroundBakeSet = (mood: CompanionMood, extra: readonly ClipId[] = []): ClipId[] => [
  ...new Set<ClipId>([
    ...TAP_REACTIONS,
    ...extra,
    ...(mood === 'sleepy' ? [WAKE_UP.clip] : []),
    ...VARIETY_CLIPS,
  ]),
];

export const guideFramePhase = (index: number): BreathPhase =>
  index < GUIDE_INHALE_FRAMES
    ? { phase: 'inhale', progress: index / (GUIDE_INHALE_FRAMES - 1) }
    : { phase: 'hold', progress: (index - GUIDE_INHALE_FRAMES + 0.5) / GUIDE_HOLD_FRAMES };

/** Breathing out shows the pictures of breathing in, backwards. */
export const guideFrameIndex = ({ phase, progress }: BreathPhase): number => {
  const done = clamp01(progress);
  if (phase === 'hold')
    return (
      GUIDE_INHALE_FRAMES + Math.min(GUIDE_HOLD_FRAMES - 1, Math.floor(done * GUIDE_HOLD_FRAMES))
    );
  return Math.round((phase === 'inhale' ? done : 1 - done) * (GUIDE_INHALE_FRAMES - 1));
};

const END_POSTURE: Partial<Record<ClipId, Posture>> = {
  stand_up: 'standing',
  walk: 'standing',
  nap: 'asleep',
  sleep: 'asleep',
  cozy: 'cozy',
};

/** `between` plays before each group of the variety, in the moods that have any. */
const LOOPS: Record<CompanionMood, { plain: ClipId[]; between?: ClipId[] }> = {
  idle: { plain: ['idle'], between: ['idle', 'idle', 'idle'] },
  happy: { plain: ['idle', 'happy'], between: ['idle', 'happy', 'idle'] },
  sleepy: { plain: ['sleep'] },
  cozy: { plain: ['cozy'] },
};

const WAY_BACK: Partial<Record<CompanionMood, ClipId[]>> = {
  sleepy: ['idle', 'idle', 'nap'],
  cozy: ['idle'],
};

const SIT_DOWN: ProgramEntry = { clip: 'sit', when: ['standing'] };
const WAKE_UP: ProgramEntry = { clip: 'wake_up', when: ['asleep'] };
const FALL_ASLEEP: ProgramEntry = { clip: 'nap', when: ['sitting', 'standing', 'cozy'] };

const always = (clip: ClipId): ProgramEntry => ({ clip });
