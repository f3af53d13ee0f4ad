import { useEffect, useMemo, useState } from 'react';
import { usePreferences } from '@/app/services';
import { useCompanionMood } from '@/features/care';
import { rigFor, ZIZU_POSES } from '@/features/companion';
import { badgeName, useBadgeList, useStreakSummary } from '@/features/gamification';
import { directionOf, useLanguage, useTranslator } from '@/i18n';
import { loadFontFaces } from '@/platform/appearance';
import { useResolvedColorScheme, useRetriedImage } from '@/ui';
import { loadImage } from '@/ui/canvas';
import {
  buildShareCardOptions,
  composeShareCard,
  SHARE_CAPTIONS,
  type ShareChoices,
  type ShareExtras,
} from './card';
import { recordShareCard, SHARE_FONT_FAMILY } from './picture';

export const useShareExtras = (): ShareExtras => {
  const language = useLanguage();
  const streak = useStreakSummary()?.current || null;
  const { earned } = useBadgeList();
  return useMemo(
    () => ({
      streak,
      badges: earned.map(({ definition, awardedOn }) => ({
        id: definition.id,
        name: badgeName(definition, language),
        art: definition.art,
        criterion: definition.criterion.raw,
        awardedOn,
      })),
    }),
    [streak, earned, language],
  );
};

/** The card of these choices. There is no picture until the caption's letters have been loaded. */
export const useShareCard = (choices: ShareChoices, extras: ShareExtras) => {
  const { t } = useTranslator();
  const { companion_animal: animal, companion_accessory: accessory, digits } = usePreferences();
  const isRtl = directionOf(useLanguage()) === 'rtl';
  const scheme = useResolvedColorScheme();
  const mood = useCompanionMood();
  const hasFonts = useShareFonts();
  const companion = useCompanionImage();
  const caption = t(`share.captions.${choices.caption}`);
  return useMemo(() => {
    const rig = rigFor(animal);
    const look = { animal, rig, mood, accessory, scheme, isRtl, digits };
    const request = buildShareCardOptions(look, choices, extras);
    const layout = composeShareCard(rig, { ...request, companion: 'none' });
    const picture = hasFonts ? recordShareCard(layout, caption, companion) : null;
    return { caption, stickers: request.options, layout, picture };
  }, [
    animal,
    mood,
    accessory,
    scheme,
    isRtl,
    digits,
    choices,
    extras,
    hasFonts,
    caption,
    companion,
  ]);
};

/** A canvas does not wait for fonts. The letters of all captions come at once, so a choice is prompt. */
const useShareFonts = (): boolean => {
  const { t } = useTranslator();
  const letters = SHARE_CAPTIONS.map((caption) => t(`share.captions.${caption}`)).join('…');
  const [loaded, setLoaded] = useState('');
  useEffect(() => {
    void loadFontFaces([SHARE_FONT_FAMILY], letters, FONTS_DEADLINE_MS).then(() =>
      setLoaded(letters),
    );
  }, [letters]);
  return loaded === letters;
};

const FONTS_DEADLINE_MS = 20_000;

const useCompanionImage = (): HTMLImageElement | null => {
  const [image, setImage] = useState<HTMLImageElement | null>(null);
  const { src, onError } = useRetriedImage(ZIZU_POSES.cheer);
  useEffect(() => {
    if (src) loadImage(src).then(setImage, onError);
  }, [src, onError]);
  return image;
};
