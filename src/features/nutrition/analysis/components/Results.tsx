/*
 * Shows a finished meal analysis: total energy and weight first, then six tiles, the grouped
 * values and a written summary. The meal is compared with the saved targets once, and that one
 * result serves the energy card, the protein tile and the summary, so a null moves all three to
 * their fallback together. Percentages pass through shareOf, which hands on a missing one as null,
 * and a null share means neither caption nor bar.
 */
import { Fragment } from 'react';
import { View } from 'react-native';
import { AppText, Card, Chip, InfoNote, Row, SectionLabel, useFontScale } from '@/ui';
import { Later } from '@/ui/navigation';
import { Caption, EstimateChip } from '../../components/lines';
import { type FoodText, useFoodText } from '../../components/useFoodText';
import type { ValueKey } from '../../foods/detail';
import { useSavedTargets } from '../../targets/hooks';
import { fatEnergyPct, highSources, type MealAnalysis, percentDv, targetShares } from '../engine';
import { ANALYSIS_PARAMS } from '../seed';
import { Bar, GROUPS, NutrientRow, valueText } from './NutrientRow';

export const Results = ({ analysis }: { analysis: MealAnalysis }) => {
  const text = useFoodText();
  const { t, shape } = text;
  // Null without saved targets, without an energy or protein total, or when a target is not above
  // 0.
  const shares = targetShares(analysis, useSavedTargets());
  // Gives null when the meal lacks the value or there is no daily amount for it; 7 g of fibre
  // against 28 g gives 25 percent.
  const ofDv = (key: ValueKey) =>
    shareOf('ofDv', percentDv(key, analysis.values[key], ANALYSIS_PARAMS), text);
  const energy = shareOf('ofTarget', shares?.energyPct ?? null, text);
  // Protein is held against the personal target if there is one, otherwise against the daily
  // value. Fat shows its part of the meal's own energy. Sugar has no entry among the daily values,
  // so its tile stands without a share.
  const tiles: [ValueKey, Share | null][] = [
    ['proteinG', shares ? shareOf('ofTarget', shares.proteinPct, text) : ofDv('proteinG')],
    ['fatG', shareOf('ofEnergy', fatEnergyPct(analysis, ANALYSIS_PARAMS), text)],
    ['sugarG', null],
    ['carbsG', ofDv('carbsG')],
    ['fiberG', ofDv('fiberG')],
    ['cholesterolMg', ofDv('cholesterolMg')],
  ];
  return (
    <>
      <EstimateChip />
      <Card style={{ gap: 8 }} testID="analysis-energy">
        <Caption>{t('nutrition.analysis.energy')}</Caption>
        <AppText variant="hero">{text.energy(analysis.values.energyKcal ?? 0)}</AppText>
        <Row>
          <Chip tone="soft" label={t(`nutrition.analysis.styles.${analysis.style}`)} />
          <Chip
            tone="neutral"
            label={shape(
              t('nutrition.analysis.weight', { value: String(Math.round(analysis.weightG)) }),
            )}
          />
        </Row>
        {energy && <ShareLine {...energy} />}
      </Card>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
        {tiles.map(([key, share]) => (
          <MacroTile key={key} valueKey={key} analysis={analysis} share={share} />
        ))}
      </View>
      <Later>
        {GROUPS.map(({ name, keys }) => (
          <Fragment key={name}>
            <SectionLabel>{t(`nutrition.analysis.groups.${name}`)}</SectionLabel>
            <Card>
              {keys.map((key) => (
                <NutrientRow key={key} valueKey={key} analysis={analysis} />
              ))}
            </Card>
          </Fragment>
        ))}
        {analysis.partial.size > 0 && <InfoNote>{t('nutrition.analysis.partialNote')}</InfoNote>}
        <SectionLabel>{t('nutrition.analysis.summary')}</SectionLabel>
        <Card>
          <AppText testID="analysis-summary">{summaryOf(analysis, shares, text)}</AppText>
        </Card>
        <InfoNote>{t('nutrition.analysis.disclaimer')}</InfoNote>
      </Later>
    </>
  );
};

/**
 * The percentage is unrounded and can pass 100: 2500 kcal against a target of 2000 gives 125, and
 * Bar receives it like that.
 */
type Share = { percent: number; caption: string };

/**
 * Only null drops the share, so 0 percent still gets its caption and bar. Rounding touches the
 * caption alone: 33.6 reads as 34 while the bar keeps 33.6.
 */
const shareOf = (
  of: 'ofDv' | 'ofTarget' | 'ofEnergy',
  percent: number | null,
  { t }: FoodText,
): Share | null =>
  percent === null
    ? null
    : { percent, caption: t(`nutrition.analysis.${of}`, { pct: Math.round(percent) }) };

/**
 * Grows to fill a tile that is stretched to the height of its neighbour, which pushes the bar down
 * to the bottom edge.
 */
const ShareLine = ({ percent, caption }: Share) => (
  <View style={{ flexGrow: 1, justifyContent: 'space-between', gap: 6 }}>
    <Caption>{caption}</Caption>
    <Bar percent={percent} />
  </View>
);

/**
 * A basis of 46% puts two tiles in a row and leaves room for the gap; above a font scale of 1.3
 * each tile takes a full row.
 */
const MacroTile = ({
  valueKey: key,
  analysis,
  share,
}: {
  valueKey: ValueKey;
  analysis: MealAnalysis;
  share: Share | null;
}) => {
  const text = useFoodText();
  const label = text.t(`nutrition.analysis.values.${key}`);
  const amount = valueText(key, analysis, text);
  const isPartial = analysis.partial.has(key);
  // The tile is read out as one image, so the asterisk of a partial total is put into words here.
  // A missing share or a complete total leaves undefined or false, which the filter drops before
  // joining.
  const spoken = [label, amount, share?.caption, isPartial && text.t('nutrition.analysis.partial')];
  return (
    <View
      role="img"
      aria-label={spoken.filter(Boolean).join(text.t('common.listSeparator'))}
      style={{ flexGrow: 1, flexShrink: 1, flexBasis: useFontScale() > 1.3 ? '100%' : '46%' }}
    >
      <Card style={{ flexGrow: 1, padding: 16, gap: 2 }}>
        <Caption>{label}</Caption>
        <AppText variant="heading">{isPartial ? `${amount}*` : amount}</AppText>
        {share && <ShareLine {...share} />}
      </Card>
    </View>
  );
};

const summaryOf = (
  analysis: MealAnalysis,
  shares: ReturnType<typeof targetShares>,
  { t, shape, energy }: FoodText,
): string => {
  const { energyKcal, proteinG } = analysis.values;
  // Shares of the targets where they exist, otherwise plain amounts, in which a missing total
  // counts as 0.
  const lines = [
    shares
      ? t('nutrition.analysis.summaryShares', {
          energy: Math.round(shares.energyPct),
          protein: Math.round(shares.proteinPct),
        })
      : t('nutrition.analysis.summaryAmounts', {
          energy: energy(energyKcal ?? 0),
          protein: Math.round(proteinG ?? 0),
        }),
  ];
  // Undefined when the daily values were rejected; the summary then ends after its first line.
  const pct = ANALYSIS_PARAMS.dailyValues?.highSourcePct;
  if (pct !== undefined) {
    // At most three names, the default limit of highSources, with the largest share first.
    const names = highSources(
      analysis,
      ANALYSIS_PARAMS,
      GROUPS.flatMap(({ keys }) => [...keys]),
    )
      .map((key) => t(`nutrition.analysis.values.${key}`))
      .join(t('common.listSeparator'));
    // The digit in a name such as B12 stays as it is.
    const values = { names, pct: shape(pct) };
    // An empty list of names joins to an empty string, which selects the sentence for no high
    // source.
    const high = t(`nutrition.analysis.${names ? 'summaryHigh' : 'summaryNoHigh'}`, values);
    return [...lines.map(shape), high].join('\n');
  }
  return shape(lines.join('\n'));
};
