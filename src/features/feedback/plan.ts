import { COMPANION_ANIMALS, type Preferences } from '@/data/preferences';
import { quietly } from '@/platform/quietly';

export const FEEDBACK_KINDS = ['tap', 'care', 'celebrate', 'swap'] as const;

export type FeedbackKind = (typeof FEEDBACK_KINDS)[number];

export const FEEDBACK_ANIMALS = COMPANION_ANIMALS;

export type FeedbackAnimal = (typeof FEEDBACK_ANIMALS)[number];

export type Haptic = 'light' | 'medium' | 'success';

export type FeedbackDevice = {
  haptic: (haptic: Haptic) => void;
  sound: (kind: FeedbackKind, animal: FeedbackAnimal) => void;
};

export const HAPTIC_FOR_KIND = {
  tap: 'light',
  care: 'medium',
  celebrate: 'success',
  swap: 'medium',
} as const satisfies Record<FeedbackKind, Haptic>;

export type FeedbackSettings = Pick<Preferences, 'haptics' | 'sound'>;

/** What one moment plays. */
export type FeedbackPlan = {
  haptic: Haptic | null;
  sound: { kind: FeedbackKind; animal: FeedbackAnimal } | null;
};

export const isFeedbackKind = (value: unknown): value is FeedbackKind =>
  (FEEDBACK_KINDS as readonly unknown[]).includes(value);

export const isFeedbackAnimal = (value: unknown): value is FeedbackAnimal =>
  (FEEDBACK_ANIMALS as readonly unknown[]).includes(value);

export const toFeedbackAnimal = (value: unknown): FeedbackAnimal =>
  isFeedbackAnimal(value) ? value : 'panda';

export const planFeedback = (
  kind: FeedbackKind,
  animal: FeedbackAnimal,
  { haptics, sound }: FeedbackSettings,
): FeedbackPlan => ({
  haptic: haptics ? HAPTIC_FOR_KIND[kind] : null,
  sound: sound ? { kind, animal } : null,
});

/** Names the sound of a kind in an animal's voice. */
export const soundId = (kind: FeedbackKind, animal: FeedbackAnimal) => `${kind}_${animal}` as const;

export type Feedback = {
  /**
   * Anything may be handed in: an unknown kind plays nothing, an unknown animal the panda. What has a
   * switch of its own says so in `own`, which goes before the settings.
   */
  play: (kind: unknown, animal: unknown, own?: Partial<FeedbackSettings>) => void;
};

type FeedbackOptions = { device: FeedbackDevice; settings: () => FeedbackSettings };

/** Plays the small moments as the preferences allow just now. It never fails its caller. */
export const createFeedback = ({ device, settings }: FeedbackOptions): Feedback => ({
  play: (kind, animal, own) => {
    if (!isFeedbackKind(kind)) return;
    const wishes = { ...settings(), ...own };
    const { haptic, sound } = planFeedback(kind, toFeedbackAnimal(animal), wishes);
    if (haptic) quietly(() => device.haptic(haptic));
    if (sound) quietly(() => device.sound(sound.kind, sound.animal));
  },
});

export const noopFeedback: Feedback = { play: () => {} };

export const noopFeedbackDevice: FeedbackDevice = { haptic: () => {}, sound: () => {} };
