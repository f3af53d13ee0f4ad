/*
 * Charts mood and energy over a run of days, as a week with faces and a description for each day,
 * or as a longer span with bars only and one summary for the whole. Two rows lie under each other,
 * bars above and labels with dose dots below. Both use the same line and column styles, which is
 * what keeps a label under its bar.
 */
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { shapeDigits, type Translator, useTranslator } from '@/i18n';
import { weekdayOf } from '@/platform/time';
import { AppText, BarColumn, ChartLegend, chartMetrics, usePalette } from '@/ui';
import type { MoodDay } from '../../days';
import { formatDayNumber, moodName } from '../../format';
import { SCORE_MAX } from '../../scores';
import { MoodFace } from '../MoodFace';

type MoodChartProps = { days: readonly MoodDay[]; week: boolean; summary: string };

/** A column a day: its height is the energy, the face above it the mood. */
export const MoodChart = ({ days, week, summary }: MoodChartProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { accent, primary, primarySoft } = usePalette();
  // Outside the week, every fifth day has a number, counted back from the last so that the newest
  // is always labelled: of 30 days, those at index 29, 24, 19, 14, 9 and 4.
  const labelOf = ({ date }: MoodDay, index: number) => {
    if (week) return t(`calendar.weekdaysNarrow.${weekdayOf(date)}`);
    return (days.length - 1 - index) % 5 === 0 ? formatDayNumber(date, preferences) : null;
  };
  // Either the row or its columns are spoken, never both: as a single image with the summary, or
  // as an image for each day of the week.
  return (
    <View style={{ gap: 8 }} testID="mood-chart">
      <View {...(!week && spoken(summary))} style={[LINE, { minHeight: PLOT + FACE }]}>
        {days.map((day) => (
          <View
            key={day.key}
            {...(week && spoken(shapeDigits(describe(day, t), preferences.digits)))}
            style={COLUMN}
          >
            {week && day.mood && <MoodFace mood={day.mood} size={FACE} />}
            <BarColumn
              plot={PLOT}
              width={week ? chartMetrics.barWeek : chartMetrics.barMonth}
              color={primary}
              fill={day.energy === null ? null : STUB + ((PLOT - STUB) * day.energy) / SCORE_MAX}
              outlined={
                day.logged && day.energy === null
                  ? { height: STUB, ground: primarySoft }
                  : undefined
              }
            />
          </View>
        ))}
      </View>
      <View aria-hidden style={LINE}>
        {days.map((day, index) => {
          const label = labelOf(day, index);
          return (
            <View key={day.key} style={COLUMN}>
              {label && (
                <AppText variant="micro" tone="muted" style={LABEL}>
                  {label}
                </AppText>
              )}
              <View style={[DOT, day.dose && { backgroundColor: accent }]} />
            </View>
          );
        })}
      </View>
      <ChartLegend
        items={[
          { key: 'energy', swatch: 'bar', color: primary, label: t('symptoms.chart.legendEnergy') },
          { key: 'dose', swatch: 'dot', color: accent, label: t('symptoms.chart.doseDay') },
        ]}
      />
    </View>
  );
};

const spoken = (label: string) => ({ role: 'img' as const, 'aria-label': label });

/**
 * The filter drops what was not logged. Energy is compared with null so that a value of 0 is still
 * told. If no part remains, the text for "nothing" stands in.
 */
const describe = ({ date, mood, energy, dose }: MoodDay, t: Translator): string => {
  const parts = [
    mood && moodName(mood, t),
    energy !== null && t('symptoms.chart.energyValue', { value: energy }),
    dose && t('symptoms.chart.doseDay'),
  ].filter(Boolean);
  return t('symptoms.chart.day', {
    day: t(`calendar.weekdays.${weekdayOf(date)}`),
    what: parts.join(t('symptoms.chart.join')) || t('symptoms.chart.nothing'),
  });
};

const PLOT = 120;
/**
 * The height of a bar at energy 0, so that it differs from a missing one. The rest scales over
 * 110: half the maximum gives 10 + 55 = 65, the maximum 120. A logged day without energy gets an
 * outline of this height.
 */
const STUB = 10;
/**
 * Added to the plot as the row's minimum height, 160, with or without faces.
 */
const FACE = 40;

const LINE: ViewStyle = { flexDirection: 'row', alignItems: 'flex-end', gap: 2 };

/**
 * Without the zero minimum, a label of 48 could widen its column and shift it from its bar.
 */
const COLUMN: ViewStyle = { flex: 1, minWidth: 0, alignItems: 'center' };

// Wider than a column of the month, over the empty cells beside it.
const LABEL = { width: 48, textAlign: 'center' } as const;

/**
 * Drawn for each day and coloured only for a dose, so that the labels stay on one level.
 */
const DOT: ViewStyle = { width: 6, height: 6, marginTop: 4, borderRadius: 3 };
