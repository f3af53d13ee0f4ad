/*
 * Shows computed daily targets as cards: energy next to what was eaten, protein as a range, then
 * carbohydrates, fat and fibre as single amounts. Notes follow when the calculation raised the
 * energy to its floor or found the weekly change aggressive. The parts keep no state;
 * `TargetCards` formats the values and the smaller components lay them out.
 */
import type { NutritionTargets } from '@native/gelto-core-rn';
import { View } from 'react-native';
import { AppText, Card, InfoNote, radii, StatTile, useFontScale, usePalette } from '@/ui';
import { layout } from '../../components/layout';
import { Caption } from '../../components/lines';
import { NutrientBadge } from '../../components/NutrientBadge';
import { useFoodText } from '../../components/useFoodText';
import type { NutrientKey } from '../../records';

export const TargetCards = ({
  targets,
  eatenKcal,
}: {
  targets: NutritionTargets;
  /**
   * What was eaten so far, in kcal; it is only displayed and does not alter the target.
   */
  eatenKcal: number;
}) => {
  const { t, energy, grams } = useFoodText();
  // Protein alone has a lower and an upper bound, so it gets a card of its own and stays out of
  // the list of keys below.
  const { min, max } = targets.proteinG;
  // The two notes do not exclude each other: a fast loss can reach the floor and be aggressive
  // too. Only the second is an alert, to be announced when it appears.
  return (
    <View style={{ gap: 12 }} testID="targets">
      <Card style={{ padding: 16 }}>
        <View style={layout.wideRow}>
          <Name nutrient="energyKcal" />
        </View>
        <View style={{ flexDirection: 'row', gap: 8 }}>
          <StatTile label={t('nutrition.diary.eaten')} value={energy(eatenKcal)} />
          <StatTile
            label={t('nutrition.targets.target')}
            value={energy(targets.targetKcal)}
            testID="target-energy"
          />
        </View>
      </Card>
      <TargetCard
        nutrient="proteinG"
        value={t('nutrition.targets.range', { min: grams(min), max: grams(max) })}
      />
      {(['carbsG', 'fatG', 'fiberG'] as const).map((key) => (
        <TargetCard key={key} nutrient={key} value={grams(targets[key])} />
      ))}
      {targets.floorApplied && <InfoNote>{t('nutrition.targets.floorApplied')}</InfoNote>}
      {targets.aggressive && (
        <View role="alert">
          <InfoNote>{t('nutrition.targets.aggressive')}</InfoNote>
        </View>
      )}
    </View>
  );
};

/**
 * Takes finished text, since a value may be one amount or a range. The test id is built from the
 * key, as in `target-proteinG`, while energy uses `target-energy` on its tile.
 */
const TargetCard = ({ nutrient, value }: { nutrient: NutrientKey; value: string }) => (
  <Card style={[layout.wideRow, layout.wrap, { padding: 16 }]} testID={`target-${nutrient}`}>
    <Name nutrient={nutrient} />
    <View
      style={[
        layout.shrink,
        {
          paddingHorizontal: 12,
          paddingVertical: 8,
          borderRadius: radii.sm,
          backgroundColor: usePalette().surfaceSunken,
        },
      ]}
    >
      <AppText variant="label">{value}</AppText>
    </View>
  </Card>
);

/**
 * Returns a fragment, so the badge and the text become children of the caller's row and must be
 * placed in one. The base width grows with the font: 90 at scale 1, 180 at scale 2.
 */
const Name = ({ nutrient }: { nutrient: NutrientKey }) => {
  const { t, nutrientName } = useFoodText();
  return (
    <>
      <NutrientBadge nutrient={nutrient} />
      <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: 90 * useFontScale() }}>
        <AppText bold>{nutrientName(nutrient)}</AppText>
        <Caption>{t('nutrition.targets.dailyEstimate')}</Caption>
      </View>
    </>
  );
};
