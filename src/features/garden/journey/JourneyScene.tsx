/*
 * Draws the journey in two layers: one canvas picture with land, road and ornaments, and above it
 * native views for the words, the station cards and Zizu. Both layers take their positions from
 * `roadPoint`, scaled by the same width and `SCENE_HEIGHT`, which keeps cards and signs on the
 * painted road. Mirroring is applied twice, once inside the painting and once in the offsets of
 * the views, so the two must change together. Goal and counts reach only the views.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDigits } from '@/app/services';
import { ZIZU_POSE_ASPECT, ZizuArt } from '@/features/companion';
import { directionOf, shapeDigits, useLanguage, useTranslator } from '@/i18n';
import { AppText, radii, shadows, useFontScale, VemuIcon } from '@/ui';
import { Canvas } from '@/ui/canvas';
import type { GardenKind } from '../vocabulary';
import { LAND, SCENE_HEIGHT } from './land';
import { paintJourney } from './painting';
import { type JourneyGoal, roadPoint, stations } from './road';

/**
 * `width` is in layout units, while `progress` is the share of the road walked, from 0 to 1, and
 * not a number of steps. A null `goal` still shows the sign, with words for no choice.
 */
type Props = {
  width: number;
  progress: number;
  goal: JourneyGoal | null;
  counts: Record<GardenKind, number>;
};

/**
 * The painted road with its signs, stations and Zizu. It stands in a box that runs left to right in
 * every language: the painting is mirrored, and what stands on it is only moved.
 */
export const JourneyScene = ({ width, progress, goal, counts }: Props) => {
  const { t } = useTranslator();
  const isMirrored = directionOf(useLanguage()) === 'rtl';
  // Goal and counts are left out of the dependencies because the painting does not use them; a new
  // count therefore does not repaint the whole scene.
  const frame = useMemo(
    () => [{ picture: paintJourney({ width, height: SCENE_HEIGHT, progress, isMirrored }) }],
    [width, progress, isMirrored],
  );
  /** Centres a box of this width on a place of the road, its top so far below it. */
  const on = (place: number, boxWidth: number, below: number) => {
    const { x, y } = roadPoint(place);
    // A negative `below` lifts the box above the road. The goal sign at place 1 has y = 0.2 * 1560
    // = 312, so -244 puts its top at 68; in a scene 400 wide its start is 200 - 96 = 104.
    return {
      position: 'absolute',
      width: boxWidth,
      start: Math.round((isMirrored ? 1 - x : x) * width - boxWidth / 2),
      top: Math.round(y * SCENE_HEIGHT + below),
    } as const;
  };
  // Later siblings lie over earlier ones, so Zizu comes last and covers the signs he passes.
  // Stations run from the bottom of the road upward and are reversed to put the topmost first in
  // the tree. Their cards keep 8 from either edge: at width 400 a card is 144 wide and starts at 8
  // or at 256 - 8 = 248, ending at 392.
  return (
    <>
      <Canvas width={width} height={SCENE_HEIGHT} frame={frame} />
      <AppText variant="heading" style={styles.title}>
        {t('journey.sceneTitle')}
      </AppText>
      <View testID="journey-sign" style={[on(1, 192, -244), styles.board, styles.goal]}>
        <AppText variant="micro" bold style={styles.sign}>
          {t('journey.goal.sign')}
        </AppText>
        <AppText variant="label" bold style={styles.sign}>
          {t(goal ? `journey.goal.options.${goal}` : 'journey.goal.none')}
        </AppText>
      </View>
      {stations()
        .reverse()
        .map(({ kind, t: place, side }) => (
          <Station
            key={kind}
            kind={kind}
            count={counts[kind]}
            box={{
              width: 0.36 * width,
              top: roadPoint(place).y * SCENE_HEIGHT - 62,
              start: (side === 'start') === isMirrored ? 0.64 * width - 8 : 8,
            }}
          />
        ))}
      <View style={[on(0, 192, 30), styles.centre]}>
        <View style={[styles.board, styles.start]}>
          <AppText bold style={[styles.sign, styles.fixed]}>
            {t('journey.start')}
          </AppText>
        </View>
      </View>
      <View
        role="img"
        aria-label={t('journey.zizuHere')}
        testID="journey-zizu"
        style={on(progress, ZIZU_WIDTH, -96)}
      >
        <ZizuArt pose="walk" animate={false} width={ZIZU_WIDTH} height={ZIZU_HEIGHT} />
      </View>
    </>
  );
};

type StationProps = {
  kind: GardenKind;
  count: number;
  box: { width: number; top: number; start: number };
};

const Station = ({ kind, count, box }: StationProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  // The bend is no taller for large text: picture and number make room for the words.
  const isLarge = useFontScale() > 1.15;
  const name = t(`journey.kinds.${kind}`);
  // The image role with one label lets a screen reader announce name and count together instead of
  // reading three separate texts.
  return (
    <View
      role="img"
      aria-label={t('journey.station', { kind: name, count })}
      style={[styles.station, box]}
    >
      <VemuIcon name={PICTURES[kind]} size={isLarge ? 36 : 56} />
      <AppText variant="display" style={[styles.count, isLarge && styles.fixedCount]}>
        {shapeDigits(String(count), digits)}
      </AppText>
      <AppText bold numberOfLines={2} style={styles.name}>
        {name}
      </AppText>
      <AppText
        variant={isLarge ? 'micro' : 'caption'}
        weight="regular"
        numberOfLines={2}
        style={styles.unit}
      >
        {t('journey.daysLogged', { count })}
      </AppText>
    </View>
  );
};

const ZIZU_HEIGHT = 112;
/**
 * Derived from the height, so that the pose keeps its proportions and `on` centres him by his real
 * width.
 */
const ZIZU_WIDTH = ZIZU_HEIGHT * ZIZU_POSE_ASPECT;

/**
 * `Station` looks up its icon here by kind, so a new garden kind needs an entry too.
 */
const PICTURES = {
  water: 'water',
  food: 'meal',
  dose: 'dose',
  checkin: 'mood',
  sleep: 'sleep',
  workout: 'activity',
  weight: 'weight',
} as const;

const styles = StyleSheet.create({
  // The title and the start sign have only so much sky and ground, whatever size texts have.
  title: {
    position: 'absolute',
    top: 24,
    start: 20,
    end: 20,
    fontSize: 20,
    lineHeight: 28,
    textAlign: 'center',
    color: LAND.ink,
  },
  fixed: { fontSize: 15, lineHeight: 22 },
  fixedCount: { fontSize: 28, lineHeight: 34 },
  board: {
    paddingHorizontal: 12,
    borderRadius: radii.sm,
    backgroundColor: LAND.wood,
    ...shadows.md,
  },
  goal: { justifyContent: 'center', minHeight: 72, paddingVertical: 8 },
  start: { minWidth: 80, paddingVertical: 4 },
  centre: { alignItems: 'center' },
  sign: { textAlign: 'center', color: LAND.signInk },
  station: { position: 'absolute', alignItems: 'center' },
  count: { textAlign: 'center', color: LAND.count },
  name: { textAlign: 'center', color: LAND.ink },
  unit: { textAlign: 'center', color: LAND.inkSoft },
});
