/*
 * Lays out one day as a grid of two rows and two columns: the date, then a ring each for fat,
 * carbohydrate and protein. The day's totals are used twice, once as grams written inside the
 * rings and once as shares that set how far each ring is filled. The date is split into parts in
 * the person's own calendar and digits.
 */
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { formatDateParts } from '@/i18n';
import { dateOfKey } from '@/platform/time';
import { AppText, useFontScale } from '@/ui';
import { DepthCard, DepthRing, useDepthPalette } from '../../charts/depth';
import { type Macro, macroShares } from '../../charts/geometry';
import { layout } from '../../components/layout';
import { useFoodText } from '../../components/useFoodText';
import type { DayDiary } from '../day';

export const MacroRingsCard = ({
  diary: { localDate, totals },
  style,
}: {
  diary: DayDiary;
  style: ViewStyle;
}) => {
  const { t, grams, nutrientName } = useFoodText();
  const { calendar, digits } = usePreferences();
  const { macro, inkOf } = useDepthPalette();
  // Rings grow with the text inside them but do not shrink below 66. A font scale of 1.3 gives
  // 85.8, rounded to 86, while 0.9 still gives 66.
  const size = Math.round(66 * Math.max(1, useFontScale()));
  const { weekday, month, day } = formatDateParts(dateOfKey(localDate), calendar, digits, t);
  // The shares carry the same keys as the totals, so one key picks the fill, the grams, the glow
  // and the ink of a ring.
  const shares = macroShares(totals);
  // The card above has read out the same grams.
  const ring = (key: Macro) => (
    <View aria-hidden style={CELL}>
      <DepthRing size={size} thickness={8} fraction={shares[key]} glow={macro[key]}>
        <AppText variant="tab" bold>
          {grams(totals[key])}
        </AppText>
      </DepthRing>
      <AppText variant="tab" bold style={{ color: inkOf[key] }}>
        {nutrientName(key)}
      </AppText>
    </View>
  );
  return (
    <DepthCard
      style={[{ paddingVertical: 16, paddingHorizontal: 10, justifyContent: 'center' }, style]}
    >
      <View style={ROW}>
        <View style={[CELL, layout.centre]}>
          <AppText variant="caption" tone="muted">
            {weekday}
          </AppText>
          <AppText variant="title" tone="muted">
            {day}
          </AppText>
          <AppText variant="caption" tone="muted">
            {month}
          </AppText>
        </View>
        {ring('fatG')}
      </View>
      <View style={ROW}>
        {ring('carbsG')}
        {ring('proteinG')}
      </View>
    </DepthCard>
  );
};

const ROW: ViewStyle = { flexDirection: 'row', gap: 4 };
/**
 * Without minWidth: 0 a long nutrient name could widen its column and push the grid out of line.
 */
const CELL: ViewStyle = { flex: 1, minWidth: 0, alignItems: 'center' };
