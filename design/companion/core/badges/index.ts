export {
  assertBadgeArt,
  type BadgeArtSpec,
  type BadgeRequest,
  type BadgeWords,
  composeBadge,
} from './compose';
export { BADGE_ICONS, type BadgeIcon } from './icons';
export { BADGE_BOX, BADGE_SHAPES, type BadgeShape } from './shapes';
export { BADGE_TONES, type BadgeColors, type BadgeTone, badgeColors } from './tones';
