import { useEffect, useMemo, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useServices } from '@/app/services';
import { ZizuArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { realTimers } from '@/platform/time';
import {
  AppText,
  type Palette,
  palettes,
  spacing,
  usePalette,
  useReducedMotion,
  useScreenFocused,
} from '@/ui';
import { type QualityLevel, readSceneQuality, writeSceneQuality } from '@/ui/scene3d';
import type { InjectionSite } from '../../records';
import { Pill } from '../flat/Pill';
import { LAST_SITE_COLOR } from '../flat/regions';
import { areaOfSite } from '../places';
import { SITE_READY_TIMEOUT_MS } from './engine';
import {
  type SiteSceneColors,
  type SiteSceneEvent,
  type SiteSceneState,
  siteSceneColors,
} from './messages';
import { type Site3DHandle, Site3DView } from './Site3DView';

type SiteStageProps = {
  site: InjectionSite | null;
  last: InjectionSite | null;
  /** Null: back to the whole figure. */
  onSelect: (site: InjectionSite | null) => void;
  onNavel: () => void;
  /** The page does not run here, or not in time. */
  onGiveUp: () => void;
};

/** Zizu in 3D, with a stand-in until he is ready. It fills its parent. */
export const SiteStage = ({ site, last, onSelect, onNavel, onGiveUp }: SiteStageProps) => {
  const { t } = useTranslator();
  const { bg } = usePalette();
  const page = useRef<Site3DHandle>(null);
  const [isReady, setReady] = useState(false);
  const [quality, keepQuality] = useQuality();

  const giveUp = useRef(onGiveUp);
  giveUp.current = onGiveUp;
  useEffect(() => {
    if (isReady) return;
    const timer = realTimers.set(() => giveUp.current(), SITE_READY_TIMEOUT_MS);
    return () => realTimers.clear(timer);
  }, [isReady]);

  // In this order: a page that is paused first would draw its first state only later.
  const state = useSceneState(site, last);
  useEffect(() => {
    if (isReady) page.current?.send(state);
  }, [isReady, state]);
  const paused = !useScreenFocused();
  useEffect(() => {
    if (isReady) page.current?.send({ type: 'pause', paused });
  }, [isReady, paused]);

  const hear = (event: SiteSceneEvent) => {
    if (event.type === 'ready') setReady(true);
    else if (event.type === 'area') onSelect(event.site);
    else if (event.type === 'back') onSelect(null);
    else if (event.type === 'navel') onNavel();
    else onGiveUp();
  };

  return (
    <View style={FILL} testID="site-stage">
      <Site3DView ref={page} quality={quality} onQuality={keepQuality} onMessage={hear} />
      {!isReady && (
        <View style={[OVERLAY, { backgroundColor: bg }]} testID="site-loading">
          <ZizuArt pose="wave" width={120} height={160} animate={false} />
          <AppText tone="muted">{t('medication.site3d.loading')}</AppText>
        </View>
      )}
      {isReady && site && (
        <View style={CORNER}>
          <Pill
            label={t('medication.site3d.allAreas')}
            onPress={() => onSelect(null)}
            testID="site-all-areas"
          />
        </View>
      )}
    </View>
  );
};

const useSceneState = (site: InjectionSite | null, last: InjectionSite | null): SiteSceneState => {
  const palette = usePalette();
  const reduced = useReducedMotion();
  return useMemo(
    () => ({
      type: 'state',
      colors: siteSceneColors(colorsOf(palette, LAST_SITE_COLOR), LIGHT),
      reduced,
      last: last && { area: areaOfSite(last), site: last },
      area: site && areaOfSite(site),
    }),
    [palette, reduced, last, site],
  );
};

const useQuality = () => {
  const { localTexts, clock } = useServices();
  const [start] = useState(() => readSceneQuality(localTexts, 'site', clock()));
  const keep = (level: QualityLevel) => writeSceneQuality(localTexts, 'site', level, clock());
  return [start, keep] as const;
};

const colorsOf = (
  { bg, primarySoft, surface, primary }: Palette,
  muted: string,
): SiteSceneColors => ({ bg, soft: primarySoft, surface, primary, muted });

const LIGHT = colorsOf(palettes.light, palettes.light.inkMuted);

const FILL: ViewStyle = { flex: 1 };

const OVERLAY: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  start: 0,
  end: 0,
  alignItems: 'center',
  justifyContent: 'center',
  gap: spacing.sm,
};

const CORNER: ViewStyle = { position: 'absolute', top: spacing.sm, start: 20 };
