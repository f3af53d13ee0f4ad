import {
  ANIMAL_THEMES,
  assertBadgeArt,
  type CompanionRig,
  composeShareCard as composeArt,
  createClip,
  SHARE_SIZES,
  type ShareCardLayout,
  type ShareCardOptions,
  type ShareFormat,
} from '@design/companion/core';
import type { CareMood } from '@native/gelto-core-rn';
import type { CompanionAnimal } from '@/features/companion';
import { type BadgeArtSpec, someText } from '@/features/gamification';
import type { DigitStyle } from '@/i18n';
import { quietly } from '@/platform/quietly';
import type { DayKey } from '@/platform/time';
import type { ShareToggles } from './service';

export const SHARE_CAPTIONS = [
  'oneStep',
  'kindToMe',
  'cozyDay',
  'sayHi',
  'smallHabits',
  'together',
  'goodVibes',
  'littleHelp',
] as const;

export type ShareChoices = ShareToggles & {
  format: ShareFormat;
  caption: (typeof SHARE_CAPTIONS)[number];
  badgeId: string | null;
};

export const DEFAULT_SHARE_CHOICES: ShareChoices = {
  format: 'portrait',
  caption: 'oneStep',
  showStreak: false,
  showBadge: false,
  badgeId: null,
};

export type ShareBadge = {
  id: string;
  name: string;
  art: BadgeArtSpec;
  /** As the catalog sent it. */
  criterion: unknown;
  awardedOn: DayKey;
};

/** What a card may show besides Zizu. The badges come newest first. */
export type ShareExtras = { streak: number | null; badges: readonly ShareBadge[] };

/** No card tells of medication. */
export const isShareableBadge = ({ art, criterion }: ShareBadge): boolean =>
  art.icon !== 'pill' && !someText(criterion, (text) => text === 'dose');

export const shareableBadges = (badges: readonly ShareBadge[]): ShareBadge[] =>
  badges.filter(isShareableBadge);

export const chosenBadge = ({ badgeId }: ShareChoices, extras: ShareExtras): ShareBadge | null => {
  const badges = shareableBadges(extras.badges);
  return badges.find(({ id }) => id === badgeId) ?? badges[0] ?? null;
};

export type ShareLook = Pick<ShareCardOptions, 'accessory' | 'scheme'> & {
  animal: CompanionAnimal;
  rig: CompanionRig;
  mood: CareMood;
  isRtl: boolean;
  digits: DigitStyle;
};

export const buildShareCardOptions = (
  { animal, rig, mood, accessory, scheme, isRtl, digits }: ShareLook,
  choices: ShareChoices,
  extras: ShareExtras,
): ShareCardOptions => ({
  pose: createClip(rig, CLIP_FOR_MOOD[mood]).still,
  theme: ANIMAL_THEMES[animal],
  accessory,
  scheme,
  caption: { direction: isRtl ? 'rtl' : 'ltr', lines: 2 },
  options: {
    streak: (choices.showStreak && extras.streak) || undefined,
    badge: choices.showBadge ? chosenBadge(choices, extras)?.art : undefined,
    digits,
  },
  format: choices.format,
  size: SHARE_SIZES[choices.format].width,
});

export const isDrawable = (art: BadgeArtSpec | undefined): boolean =>
  art !== undefined &&
  quietly(() => {
    assertBadgeArt(art);
    return true;
  }) === true;

/** A badge that this version cannot draw is left off. */
export const composeShareCard = (rig: CompanionRig, request: ShareCardOptions): ShareCardLayout => {
  const { badge, ...others } = request.options;
  return composeArt(rig, isDrawable(badge) ? request : { ...request, options: others });
};

const CLIP_FOR_MOOD = { idle: 'idle', happy: 'happy', sleepy: 'sleep', cozy: 'cozy' } as const;
