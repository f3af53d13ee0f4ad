/*
 * Lets a site be chosen on a flat picture of the figure. A canvas over the picture shows the areas
 * and takes no touches; touch targets without a look of their own lie above it, placed from the
 * shapes of the art. The parent owns the choice: a tap only calls onSelect, and the new selected
 * value then redraws the canvas, makes the figure hop, scrolls to the target and changes the
 * caption. Later children lie over earlier ones, so the navel takes the taps that would otherwise
 * reach the abdomen.
 */
import { useEffect, useId, useMemo, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { ZIZU_SITES } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { AppText, elementOf, Picture, radii, sizes, spacing, Touchable, usePalette } from '@/ui';
import { Canvas } from '@/ui/canvas';
import type { InjectionSite } from '../../records';
import { AREA_COLOR, CHOSEN_AREA_COLOR } from './area-colors';
import { Hopping } from './Hopping';
import { drawRegions, LAST_SITE_COLOR } from './regions';
import { ABDOMEN_SHAPE, ART, ART_SCALE, LIMB_SHAPES, LIMB_SITES, NAVEL } from './shapes';

export type ZizuSitePickerProps = {
  selected: InjectionSite | null;
  last: InjectionSite | null;
  /** Null when the chosen site was tapped again. */
  onSelect: (site: InjectionSite | null) => void;
  onNavel: () => void;
  label: (site: InjectionSite) => string;
};

/** Zizu facing the viewer, with the areas to tap on him. */
export const ZizuSitePicker = ({
  selected,
  last,
  onSelect,
  onNavel,
  label,
}: ZizuSitePickerProps) => {
  const { t } = useTranslator();
  // Part of the frame's input: the areas are drawn anew once the picture has loaded.
  const [hasPicture, setHasPicture] = useState(false);
  const frame = useMemo(
    () => drawRegions(selected, last, hasPicture),
    [selected, last, hasPicture],
  );
  const lastId = useId();
  const panel = useRef<View>(null);
  // On a short phone the card that confirms a choice would cover the place that was chosen.
  useEffect(() => {
    // With nothing selected the query looks for site-null, finds no element and nothing scrolls. A
    // place that is already in full view does not move either.
    const element = elementOf(panel);
    element?.querySelector(`[data-testid=site-${selected}]`)?.scrollIntoView({ block: 'nearest' });
  }, [selected]);
  // Tapping the chosen site again gives null, which clears the choice. The hint about the last
  // site is left out once that same site is chosen.
  const target = (site: InjectionSite, area: Area) => (
    <Touchable
      key={site}
      label={label(site)}
      selected={site === selected}
      describedBy={site === last && site !== selected ? lastId : undefined}
      onPress={() => onSelect(site === selected ? null : site)}
      testID={`site-${site}`}
      style={[boxOf(area), { borderRadius: radii.md }]}
    />
  );
  // The abdomen is split down its middle. With x 300 and w 200 the right half has its centre at
  // 250 and covers 200 to 300, the left one 300 to 400. His right is on the viewer's left, as he
  // faces the viewer.
  const { x, y, w, h } = ABDOMEN_SHAPE;
  return (
    <View ref={panel} style={{ gap: spacing.md }} testID="site-picker">
      {/* His left and right are the same in every language. */}
      <View {...{ dir: 'ltr' }} style={[PANEL, { backgroundColor: usePalette().primarySoft }]}>
        <Hopping to={selected} style={FIGURE}>
          <Picture
            source={ZIZU_SITES}
            width={WIDTH}
            height={HEIGHT}
            onLoad={() => setHasPicture(true)}
          />
          <View style={OVER}>
            <Canvas width={WIDTH} height={HEIGHT} frame={frame} />
          </View>
          {target('abdomen_right', { x: x - w / 4, y, w: w / 2, h })}
          {target('abdomen_left', { x: x + w / 4, y, w: w / 2, h })}
          <View
            aria-hidden
            testID="site-navel"
            style={[
              boxOf({ x: NAVEL.x, y: NAVEL.y, w: 2 * NAVEL.clear, h: 2 * NAVEL.clear }),
              { borderRadius: radii.pill },
            ]}
            {...{ onClick: onNavel }}
          />
          {LIMB_SITES.map((site) => {
            const limb = LIMB_SHAPES[site];
            // The smallest touch size, brought back into units of the art because boxOf scales it
            // again: 48 at a scale of 0.5 is 96 here and 48 on the screen. A narrow limb grows
            // evenly to both sides, since its centre stays.
            const least = sizes.touch / ART_SCALE;
            return target(site, {
              ...limb,
              w: Math.max(limb.w, least),
              h: Math.max(limb.h, least),
            });
          })}
        </Hopping>
      </View>
      <AppText id={lastId} style={{ display: 'none' }}>
        {t('medication.log.sitePicker.lastA11y')}
      </AppText>
      <AppText bold aria-live="polite" style={{ textAlign: 'center' }} testID="site-caption">
        {selected ? label(selected) : t('medication.log.sitePicker.prompt')}
      </AppText>
      <View aria-hidden style={LEGEND}>
        <Patch color={CHOSEN_AREA_COLOR} text={t('medication.log.sitePicker.selected')} />
        {last && <Patch color={LAST_SITE_COLOR} text={t('medication.log.sitePicker.last')} />}
        <Patch color={AREA_COLOR} text={t('medication.log.sitePicker.available')} />
      </View>
    </View>
  );
};

const Patch = ({ color, text }: { color: string; text: string }) => (
  <View style={{ flexDirection: 'row', alignItems: 'center', gap: 6 }}>
    <View
      style={{
        width: 16,
        height: 12,
        borderWidth: 2,
        borderRadius: 4,
        borderColor: usePalette().lineStrong,
        backgroundColor: color,
      }}
    />
    <AppText variant="caption" tone="muted">
      {text}
    </AppText>
  </View>
);

/**
 * In units of the art; x and y are the centre, not a corner.
 */
type Area = { x: number; y: number; w: number; h: number };

/**
 * Goes from the centre to the corner, then scales: x 100 and w 40 at a scale of 0.5 start at 40
 * and are 20 wide. The start edge is the left one here, because the panel is fixed to
 * left-to-right.
 */
const boxOf = ({ x, y, w, h }: Area): ViewStyle => ({
  position: 'absolute',
  start: (x - w / 2) * ART_SCALE,
  top: (y - h / 2) * ART_SCALE,
  width: w * ART_SCALE,
  height: h * ART_SCALE,
});

const WIDTH = ART.width * ART_SCALE;
const HEIGHT = ART.height * ART_SCALE;

/**
 * Exactly as large as the picture, so that the boxes placed inside it fall on the right spots.
 */
const FIGURE: ViewStyle = { width: WIDTH, height: HEIGHT };

const PANEL: ViewStyle = {
  alignItems: 'center',
  paddingVertical: spacing.md,
  borderRadius: radii.lg,
};

const OVER: ViewStyle = { position: 'absolute', top: 0, start: 0, pointerEvents: 'none' };

const LEGEND: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  columnGap: spacing.md,
  rowGap: 6,
};
