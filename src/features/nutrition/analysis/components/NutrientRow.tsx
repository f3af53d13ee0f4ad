/*
 * Draws one nutrient of an analysed meal as a row with its name, its amount and, where there is a
 * daily value, the percentage and a bar. Amount and percentage come from the same `MealAnalysis`,
 * with `valueText` and `percentDv` turning a raw value into what is shown. The row is a single
 * image to screen readers, so its label has to say everything that the eye sees.
 */
import { View } from 'react-native';
import { AppText, ProgressTrack } from '@/ui';
import { layout } from '../../components/layout';
import { type FoodText, useFoodText } from '../../components/useFoodText';
import { MINERALS, TRACE_ELEMENTS, type ValueKey, VITAMINS, valueUnit } from '../../foods/detail';
import { decimalText } from '../../format';
import { type MealAnalysis, percentDv } from '../engine';
import { ANALYSIS_PARAMS } from '../seed';

/**
 * `as const` keeps the names as literals, from which `GroupName` is derived; a new group extends
 * that type by itself.
 */
export const GROUPS = [
  { name: 'vitamins', keys: VITAMINS },
  { name: 'minerals', keys: MINERALS },
  { name: 'trace', keys: TRACE_ELEMENTS },
] as const;

export type GroupName = (typeof GROUPS)[number]['name'];

export const NutrientRow = ({
  valueKey: key,
  analysis,
}: {
  valueKey: ValueKey;
  analysis: MealAnalysis;
}) => {
  const text = useFoodText();
  const { t } = text;
  const name = t(`nutrition.analysis.values.${key}`);
  const amount = valueText(key, analysis, text);
  // Null leaves out the number, the bar and the spoken share alike; 0 is a real share and keeps
  // them.
  const percent = percentDv(key, analysis.values[key], ANALYSIS_PARAMS);
  // Some foods of the meal lack this value, so the sum covers only the others. The eye gets a
  // star, the spoken label a phrase.
  const isPartial = analysis.partial.has(key);
  const isMissing = analysis.values[key] === null;
  // Parts that do not apply are false and are filtered out before joining, so no separator is left
  // over.
  const spoken = [
    name,
    amount,
    percent !== null && t('nutrition.analysis.ofDv', { pct: Math.round(percent) }),
    isPartial && t('nutrition.analysis.partial'),
  ];
  return (
    <View
      role="img"
      aria-label={spoken.filter(Boolean).join(t('common.listSeparator'))}
      style={{ gap: 6 }}
    >
      <View style={[layout.row, layout.wrap, { rowGap: 0 }]}>
        <AppText variant="callout" style={{ flexGrow: 1, flexShrink: 1 }}>
          {name}
        </AppText>
        <View style={[layout.row, { marginStart: 'auto' }]}>
          <AppText variant="label" tone={isMissing ? 'muted' : 'default'}>
            {isPartial ? `${amount}*` : amount}
          </AppText>
          {percent !== null && (
            <View style={{ minWidth: 36, alignItems: 'flex-end' }}>
              <AppText variant="caption" tone="muted">
                {t('nutrition.analysis.percent', { value: Math.round(percent) })}
              </AppText>
            </View>
          )}
        </View>
      </View>
      {percent !== null && <Bar percent={percent} />}
    </View>
  );
};

/**
 * Nothing is capped here: 47 goes on as 0.47, and 150 as 1.5.
 */
export const Bar = ({ percent }: { percent: number }) => (
  <ProgressTrack compact fraction={percent / 100} minPercent={2} />
);

/** With about three digits that count. */
export const valueText = (
  key: ValueKey,
  { values }: MealAnalysis,
  { t, digits }: FoodText,
): string => {
  // Null means that no food has the value, which differs from an amount of 0.
  const amount = values[key];
  if (amount === null) return t('nutrition.analysis.noData');
  // Each limit above the amount adds a decimal: 250 gets none, 43.21 gets one and 3.456 gets two.
  const decimals = [100, 10].filter((limit) => amount < limit).length;
  return t(`nutrition.analysis.units.${valueUnit(key)}`, {
    value: decimalText(amount, decimals, digits),
  });
};
