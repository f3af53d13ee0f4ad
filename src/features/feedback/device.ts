import type { HapticPattern, ShortSound } from '@/platform/feedback';
import { quietly } from '@/platform/quietly';
import type { Monotonic } from '@/platform/time';
import {
  FEEDBACK_KINDS,
  type FeedbackAnimal,
  type FeedbackDevice,
  type FeedbackKind,
  type Haptic,
} from './plan';

/** What the device is built over. */
export type FeedbackLibs = {
  haptic: (pattern: HapticPattern) => void;
  configureAudio: () => void;
  /** `done` is told the error, or null once the sound is ready. */
  loadSound: (
    kind: FeedbackKind,
    animal: FeedbackAnimal,
    done: (error?: unknown) => void,
  ) => ShortSound;
  now: Monotonic;
};

export const SOUND_VOLUME = 0.8;

/** A sound that was asked for while it loaded is dropped when it would come later than this. */
export const LATE_SOUND_MS = 400;

const HAPTIC_TYPE: Record<Haptic, HapticPattern> = {
  light: 'impactLight',
  medium: 'impactMedium',
  success: 'notificationSuccess',
};

/** Holds the sounds of one animal at a time, from the first one asked for. Its calls never fail. */
export const createFeedbackDevice = (libs: FeedbackLibs): FeedbackDevice => {
  let isConfigured = false;
  let animalHeld: FeedbackAnimal | null = null;
  let held: Partial<Record<FeedbackKind, HeldSound>> = {};

  return {
    haptic: (haptic) => quietly(() => libs.haptic(HAPTIC_TYPE[haptic])),
    sound: (kind, animal) => {
      if (!isConfigured) {
        isConfigured = true;
        quietly(libs.configureAudio);
      }
      if (animal !== animalHeld) {
        for (const sound of Object.values(held)) sound.release();
        animalHeld = animal;
        held = {};
        for (const each of FEEDBACK_KINDS) held[each] = holdSound(libs, each, animal);
      }
      held[kind]?.ask();
    },
  };
};

type HeldSound = { ask: () => void; release: () => void };

const holdSound = (libs: FeedbackLibs, kind: FeedbackKind, animal: FeedbackAnimal): HeldSound => {
  let state: 'loading' | 'ready' | 'failed' | 'released' = 'loading';
  let sound: ShortSound | undefined;
  let askedAt: number | null = null;

  const onLoaded = (error?: unknown) => {
    const isGood = error === null || error === undefined;
    if (state === 'released') {
      if (isGood) quietly(() => sound?.release());
      return;
    }
    state = isGood ? 'ready' : 'failed';
    if (isGood) {
      quietly(() => sound?.setVolume(SOUND_VOLUME));
      if (askedAt !== null && libs.now() - askedAt <= LATE_SOUND_MS) quietly(() => sound?.play());
    }
    askedAt = null;
  };

  try {
    sound = libs.loadSound(kind, animal, onLoaded);
  } catch {
    state = 'failed';
  }

  return {
    ask: () => {
      if (state === 'ready') quietly(() => sound?.play());
      if (state === 'loading') askedAt = libs.now();
    },
    release: () => {
      if (state === 'ready') quietly(() => sound?.release());
      state = 'released';
    },
  };
};
