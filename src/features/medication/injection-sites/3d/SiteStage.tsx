/*
 * Shows the 3D scene for choosing an injection site and turns what its page reports into the
 * callbacks of the parent. The chosen site is not kept here: a touch goes up through `onSelect`,
 * comes back as the `site` prop and reaches the page as part of a new scene state. Only readiness
 * is local; it takes away the cover and lets the button for all areas appear.
 */
import { useMemo, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useServices } from '@/app/services';
import { ZizuArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { type Palette, palettes, spacing, usePalette, useReducedMotion } from '@/ui';
import { SceneCover, useSceneFeed, useSceneQuality } from '@/ui/scene3d';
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
  const page = useRef<Site3DHandle>(null);
  const [isReady, setReady] = useState(false);
  const [quality, keepQuality] = useSceneQuality('site', useServices());
  const state = useSceneState(site, last);
  // The state goes to the page through its handle, and `onLate` shares `onGiveUp` with a reported
  // failure, so the parent has one way out for both.
  useSceneFeed({ page, state, isReady, patienceMs: SITE_READY_TIMEOUT_MS, onLate: onGiveUp });

  // The last branch takes `failed`, whether the page could not load or broke later, even after it
  // was ready.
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
        <SceneCover text={t('medication.site3d.loading')} testID="site-loading">
          <ZizuArt pose="wave" width={120} height={160} animate={false} />
        </SceneCover>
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

/**
 * Memoized, so the state stays the same object until the palette, the motion setting or a site
 * changes. The area is derived from the site, as `abdomen` from `abdomen_right`, so the two cannot
 * disagree; without a site both are null.
 */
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
      site,
    }),
    [palette, reduced, last, site],
  );
};

/**
 * `muted` comes separately because the stage marks the last site with `LAST_SITE_COLOR`, while the
 * fallback uses the palette's `inkMuted`.
 */
const colorsOf = (
  { bg, primarySoft, surface, primary }: Palette,
  muted: string,
): SiteSceneColors => ({ bg, soft: primarySoft, surface, primary, muted });

/**
 * Stands in, colour by colour, for whatever is not written as six hex digits, in a dark theme too.
 */
const LIGHT = colorsOf(palettes.light, palettes.light.inkMuted);

const FILL: ViewStyle = { flex: 1 };

const CORNER: ViewStyle = { position: 'absolute', top: spacing.sm, start: 20 };
