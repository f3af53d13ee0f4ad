/*
 * Breaks the day's energy down by meal: the total, a drawn bar, a scale beneath it and a legend
 * with a figure for each meal. The bar needs its width in pixels, so the card first lays out an
 * empty holder, measures it and then draws. The scale is hidden from screen readers, and the
 * legend gives the meals' figures as text.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { AppText, edgeLine, useFontScale } from '@/ui';
import { Drawing } from '../../charts/Drawing';
import { DepthCard, useDepthPalette } from '../../charts/depth';
import { drawMealBar } from '../../charts/depth-drawings';
import { MEAL_GLOW } from '../../charts/palette';
import { Dot, Figure } from '../../components/Figure';
import { layout } from '../../components/layout';
import { Caption } from '../../components/lines';
import { useFoodText } from '../../components/useFoodText';
import { mealLabel } from '../../format';
import { type DayDiary, displayEnergy } from '../day';

export const MealBarCard = ({ diary: { meals, totals } }: { diary: DayDiary }) => {
  const { t, energy, shape, unit } = useFoodText();
  const palette = useDepthPalette();
  // Stays 0 until the first layout, and nothing is drawn before that. The holder already has its
  // full height, so the card does not jump when the bar appears.
  const [width, setWidth] = useState(0);
  // Large text leaves room for fewer numbers, so the ticks at 0.25 and 0.75 lose theirs. A day of
  // 2000 kcal then shows 0, 1000 and 2000 and not also 500 and 1500.
  const isLargeText = useFontScale() > 1.2;
  // Has to come after the hooks, which must run in the same order on each render, also when a day
  // goes from empty to logged.
  if (totals.energyKcal <= 0) return null;
  return (
    <DepthCard testID="diary-meal-bar">
      <View>
        <AppText variant="display">{energy(totals.energyKcal)}</AppText>
        <AppText variant="callout" bold tone="muted" accessibilityRole="header">
          {t('nutrition.diary.byMeal')}
        </AppText>
      </View>
      <View
        style={{ height: BAR_HEIGHT }}
        onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width))}
      >
        {width > 0 && (
          <Drawing
            width={width}
            height={BAR_HEIGHT}
            draw={drawMealBar}
            inputs={[width, meals, palette]}
            followsReading
          />
        )}
      </View>
      <View
        aria-hidden
        style={[
          { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 4 },
          edgeLine('top', palette.line),
        ]}
      >
        {SCALE.map(([share, alignItems]) => (
          // As narrow as its tick, so that the ticks stand evenly whatever their numbers measure.
          <View key={share} style={{ width: 2, alignItems, gap: 2 }}>
            <View style={{ width: 2, height: 6, backgroundColor: palette.line }} />
            {(!isLargeText || share % 0.5 === 0) && (
              <AppText variant="micro" weight="medium" tone="muted">
                {shape(displayEnergy(totals.energyKcal * share, unit))}
              </AppText>
            )}
          </View>
        ))}
      </View>
      <View style={[layout.row, layout.wrap, { columnGap: 16, rowGap: 4 }]}>
        {meals.map(({ meal, totals: { energyKcal } }) => (
          <Figure
            key={meal}
            label={mealLabel(meal, t)}
            value={energy(energyKcal)}
            style={[layout.row, layout.wrap, layout.shrink, { gap: 6 }]}
          >
            <Dot size={10} color={MEAL_GLOW[meal].to} />
            <Caption>{mealLabel(meal, t)}</Caption>
            <AppText variant="caption" bold>
              {energy(energyKcal)}
            </AppText>
          </Figure>
        ))}
      </View>
    </DepthCard>
  );
};

/**
 * Used for both the holder and the drawing, which have to agree or the bar would be cut off or
 * leave a gap.
 */
const BAR_HEIGHT = 46;

/**
 * Each share of the total with the side its number leans to. The first and last numbers grow
 * inwards from their ticks, so they stay within the bar's ends. These fractions are exact in
 * binary, which the remainder test for large text relies on.
 */
const SCALE = [
  [0, 'flex-start'],
  [0.25, 'center'],
  [0.5, 'center'],
  [0.75, 'center'],
  [1, 'flex-end'],
] as const;
