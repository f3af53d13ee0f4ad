/*
 * Chooses the title and body that describe either one place or the whole garden, with the first
 * matching case deciding the words.
 */
import type { Translator } from '@/i18n';
import { daysToNextStage, stageOf } from './rules';
import type { Garden } from './use-garden';
import { type GardenKind, MAX_STAGE, type WiltLevel } from './vocabulary';

export type PanelWords = { title: string; body: string };

/** What the panel says of one place. */
export const placeWords = (
  kind: GardenKind,
  days: number,
  wilt: WiltLevel,
  t: Translator,
): PanelWords => {
  const missing = daysToNextStage(days);
  const body = () => {
    // The order matters: wilting outranks growth, so a fully grown place that droops tells of its
    // wilt and not of its full size.
    if (days === 0) return t(`garden.places.${kind}.empty`);
    if (wilt > 0) return t(wilt === 1 ? 'garden.wilt.drooping' : 'garden.wilt.wilted');
    if (missing === null) return t('garden.grown', { days });
    return t('garden.growing', { days, stage: stageOf(days), stages: MAX_STAGE, missing });
  };
  return { title: t(`garden.places.${kind}.title`), body: body() };
};

/** What it says while no place is selected. */
export const gardenWords = ({ care, view }: Garden, is3D: boolean, t: Translator): PanelWords => {
  // Care outranks waiting leaves, and then neither the leaf count nor the hint for the flat or 3D
  // stage is shown.
  if (care.length > 0) {
    return { title: t('garden.thirsty', { count: care.length }), body: t('garden.thirstyHint') };
  }
  const count = view.waiting.length;
  return {
    title: count > 0 ? t('garden.leavesWaiting', { count }) : t('garden.hello'),
    body: t(is3D ? 'garden.hint3d' : 'garden.hint'),
  };
};
