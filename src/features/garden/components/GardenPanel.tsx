import { useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDigits } from '@/app/services';
import { useWaterGlance } from '@/features/hydration';
import { useNextDose } from '@/features/medication';
import { shapeDigits, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  createStyles,
  elementOf,
  ProgressTrack,
  radii,
  Spoken,
  STAYS,
  shadows,
  spacing,
} from '@/ui';
import { type Destination, useNavigation } from '@/ui/navigation';
import { gardenWords, placeWords } from '../format';
import type { Garden } from '../use-garden';
import type { GardenKind } from '../vocabulary';

/** Room for two lines and a button, so that the garden keeps its size when a place is selected. */
export const PANEL_HEIGHT = 180;

/** How far the panel lies over the stage. */
export const PANEL_OVERLAP = radii.lg;

type Props = { garden: Garden; selected: GardenKind | null; is3D: boolean; onDrink: () => void };

/** Explains the selected place and offers its log, or tells how far the next gift is. */
export const GardenPanel = ({ garden, selected, is3D, onDrink }: Props) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const content = useRef<View>(null);
  // It grows for longer words but never shrinks: the garden above would change its size each time.
  // The flat stage begins anew, since its hint needs less room.
  const [tallest, setTallest] = useState({ is3D, height: 0 });
  const minHeight = Math.max(PANEL_HEIGHT + bottom, tallest.is3D === is3D ? tallest.height : 0);
  const keepHeight = (height = 0) => setTallest({ is3D, height: Math.max(minHeight, height) });
  // No layout is told of where the stage changes and the height does not.
  // biome-ignore lint/correctness/useExhaustiveDependencies: every other height comes by its layout
  useLayoutEffect(() => keepHeight(elementOf(content)?.offsetHeight), [is3D]);
  const { title, body } = selected
    ? placeWords(selected, garden.dayCounts[selected], garden.view.wilt[selected], t)
    : gardenWords(garden, is3D, t);
  return (
    <ScrollView testID="garden-panel" style={styles.panel}>
      <View
        ref={content}
        onLayout={({ nativeEvent }) => keepHeight(nativeEvent.layout.height)}
        style={[styles.content, { minHeight, paddingBottom: spacing.md + bottom }]}
      >
        <View aria-live="polite" aria-atomic style={styles.words}>
          <AppText variant="heading" accessibilityRole="header" testID="garden-title">
            {shapeDigits(title, digits)}
          </AppText>
          <AppText tone="muted" testID="garden-body">
            {shapeDigits(body, digits)}
          </AppText>
        </View>
        {selected === 'water' && <DrinkButton onDrink={onDrink} />}
        {selected && selected !== 'water' && <LogButton kind={selected} />}
        {!selected && <GiftLine {...garden} />}
      </View>
    </ScrollView>
  );
};

/** A second glass changes no word of the panel, so the ear is told that it counted. */
const DrinkButton = ({ onDrink }: { onDrink: () => void }) => {
  const { t } = useTranslator();
  const { glasses } = useWaterGlance();
  const [hasDrunk, setDrunk] = useState(false);
  const drink = () => {
    onDrink();
    setDrunk(true);
  };
  const told = t('home.zizu.drank.body', { count: glasses });
  return (
    <View {...STAYS}>
      <Button label={t('garden.places.water.cta')} onPress={drink} testID="garden-action" />
      <Spoken text={hasDrunk ? told : null} />
    </View>
  );
};

const LogButton = ({ kind }: { kind: Exclude<GardenKind, 'water'> }) => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const next = useNextDose();
  const doseLog = (): Destination => {
    if (!next) return ['MedicationList'];
    const { medicationId, logScheduledFor: scheduledFor } = next;
    return ['DoseLog', { medicationId, ...(scheduledFor && { scheduledFor }) }];
  };
  const log = () => navigation.navigate(...(kind === 'dose' ? doseLog() : LOGS[kind]));
  return <Button label={t(`garden.places.${kind}.cta`)} onPress={log} testID="garden-action" />;
};

const GiftLine = ({ total, nextGift }: Garden) => {
  const { t } = useTranslator();
  const styles = useStyles();
  if (!nextGift)
    return (
      <AppText variant="caption" tone="muted" style={styles.gift}>
        {t('garden.allGifts')}
      </AppText>
    );
  const { id, leaves } = nextGift;
  return (
    <View testID="garden-gift" style={styles.gift}>
      <View style={styles.giftWords}>
        <AppText variant="label" bold>
          {t('garden.nextGift', { gift: t(`garden.gifts.${id}`) })}
        </AppText>
        <AppText variant="caption" tone="muted">
          {t('garden.giftProgress', { have: total, need: leaves })}
        </AppText>
      </View>
      <ProgressTrack aria-hidden fraction={total / leaves} testID="garden-gift-track" />
    </View>
  );
};

const LOGS: Record<Exclude<GardenKind, 'water' | 'dose'>, Destination> = {
  food: ['NutritionDiary'],
  checkin: ['Checkin'],
  sleep: ['SleepEntry'],
  workout: ['WorkoutHome'],
  weight: ['WeightLog'],
};

const useStyles = createStyles(({ surface }) => ({
  panel: {
    borderTopStartRadius: PANEL_OVERLAP,
    borderTopEndRadius: PANEL_OVERLAP,
    backgroundColor: surface,
    ...shadows.md,
  },
  content: { justifyContent: 'space-between', gap: 12, paddingHorizontal: 20, paddingTop: 18 },
  words: { gap: 2 },
  gift: { gap: spacing.sm, paddingBottom: spacing.sm },
  giftWords: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: spacing.sm,
  },
}));
