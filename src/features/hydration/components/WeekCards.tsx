/*
 * Turns the diary into four views of recent time: the calendar week as rings, the last seven days
 * as bars, the mix of drinks in those days, and five calendar weeks as a heat map. Each view picks
 * its first day, and all but the mix turn the entries into one total per day through a shared
 * helper. They read nothing from the store, so the entries passed in must reach back far enough
 * for the longest view.
 */
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { weekStart } from '@/i18n';
import { addDays, type DayKey, dateOfKey, daysFrom, weekdayOf } from '@/platform/time';
import {
  AppText,
  Card,
  DottedLine,
  FitLine,
  Icon,
  radii,
  Section,
  useFontScale,
  usePalette,
} from '@/ui';
import { goalShare, reachesGoal } from '../amounts';
import { HeatWeeks, TrendBars, WeekRings } from '../charts/days';
import { DrinkDot } from '../charts/drinks';
import type { ChartDay } from '../charts/geometry';
import { DrinkDonut } from '../charts/rings';
import type { WaterEntry } from '../records';
import type { WaterUnit } from '../settings';
import { averageOfLoggedDays, drinkTotals, sumMl, totalForDay } from '../totals';
import { useWaterTexts } from './useWaterTexts';

export type DiaryProps = {
  /** Those of the last five weeks at least, newest first. */
  entries: readonly WaterEntry[];
  today: DayKey;
  /**
   * Null means that no goal is set; the views then show amounts where they would show percentages,
   * or leave the goal out.
   */
  goalMl: number | null;
  unit: WaterUnit;
};

/** The week of the calendar, with the days still to come. */
export const ThisWeek = ({ entries, today, goalMl, unit }: DiaryProps) => {
  const { t, amount, bareAmount, percent } = useWaterTexts(unit);
  // If the week starts on Monday and today is Wednesday 2026-06-03, this gives 2026-06-01 to
  // 2026-06-07, and the days from Thursday on have no drinks yet.
  const days = chartDays(entries, weekStart(today, usePreferences().calendar), 7);
  const title = t('hydration.week.title');
  // With a goal both callers get a percentage. Without one each brings its own wording: the spoken
  // list keeps the unit, while the small captions under the rings show the bare number.
  const captionOf = (ml: number, withoutGoal: (ml: number) => string) =>
    goalMl === null ? withoutGoal(ml) : percent(goalShare(ml, goalMl));
  const spoken = days.map(({ localDate, totalMl }) =>
    t('hydration.history.row', {
      date: t(`calendar.weekdays.${weekdayOf(dateOfKey(localDate))}`),
      amount: captionOf(totalMl, amount),
    }),
  );
  return (
    <Section title={title}>
      <WeekRings
        days={days}
        goalMl={goalMl}
        today={today}
        caption={({ totalMl }) => captionOf(totalMl, bareAmount)}
        label={[title, ...spoken].join('. ')}
      />
    </Section>
  );
};

export const Trend = ({ entries, today, goalMl, unit }: DiaryProps) => {
  const { t, shape, amount } = useWaterTexts(unit);
  // Six days back plus today makes seven, so this window slides with the day and ignores where the
  // calendar week starts.
  const days = chartDays(entries, addDays(today, -6), 7);
  // Days without a drink do not pull the average down: 0, 500, 0 and 1000 mL average 750, not 375.
  const average = amount(averageOfLoggedDays(days.map(({ totalMl }) => totalMl)));
  return (
    <Card>
      <View style={{ gap: 2 }}>
        <View style={HEAD}>
          <AppText variant="heading" accessibilityRole="header">
            {t('hydration.trend.title')}
          </AppText>
          {goalMl !== null && (
            <AppText variant="caption" tone="accent" bold>
              {shape(
                t('hydration.trend.goalDays', {
                  count: days.filter(({ totalMl }) => reachesGoal(totalMl, goalMl)).length,
                }),
              )}
            </AppText>
          )}
        </View>
        <AppText variant="caption" tone="muted">
          {t('hydration.trend.average', { amount: average })}
        </AppText>
      </View>
      <TrendBars
        days={days}
        goalMl={goalMl}
        today={today}
        label={t('hydration.trend.a11y', { average })}
      />
    </Card>
  );
};

export const DrinkMix = ({ entries, today, unit }: DiaryProps) => {
  const { t, shape, amount, percent } = useWaterTexts(unit);
  const { primary, surfaceSunken } = usePalette();
  const fontScale = useFontScale();
  const first = addDays(today, -6);
  // The entries reach back at least five weeks, so they are cut to the last seven days first. The
  // sum in the middle of the donut uses the same cut, which keeps it in step with the shares
  // around it.
  const recent = entries.filter(({ localDate }) => localDate >= first);
  // Largest first, with each share as a part of 1: 500 mL of water, 500 of tea and 250 of coffee
  // give 0.4, 0.4 and 0.2.
  const totals = drinkTotals(recent);
  return (
    <Section title={t('hydration.mix.title')}>
      {totals.length === 0 ? (
        <AppText tone="muted">{t('hydration.mix.empty')}</AppText>
      ) : (
        <>
          <View style={{ alignItems: 'center' }}>
            <DrinkDonut totals={totals}>
              <Icon name="droplet" size={20} color={primary} />
              <FitLine>
                <AppText variant="heading">{amount(sumMl(recent))}</AppText>
              </FitLine>
              <AppText variant="caption" tone="muted" style={{ textAlign: 'center' }}>
                {t('hydration.mix.total')}
              </AppText>
            </DrinkDonut>
          </View>
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
            {totals.map(({ drink, totalMl, share }) => {
              const name = t(`hydration.drinks.${drink}`);
              // The tile is read out as one picture, so its label repeats the name, amount and
              // percentage shown inside. Here the number alone is passed on, as the translated
              // sentence supplies the words around it.
              const label = t('hydration.mix.a11y', {
                drink: name,
                amount: amount(totalMl),
                percent: shape(Math.round(share * 100)),
              });
              return (
                <View
                  key={drink}
                  role="img"
                  aria-label={label}
                  style={[TILE, { flexBasis: 130 * fontScale, backgroundColor: surfaceSunken }]}
                >
                  <DrinkDot drink={drink} size={28} />
                  <View style={{ flex: 1 }}>
                    <AppText variant="label">{name}</AppText>
                    <DottedLine tone="muted">
                      {[amount(totalMl), percent(share)].join(t('medication.metaSeparator'))}
                    </DottedLine>
                  </View>
                </View>
              );
            })}
          </View>
        </>
      )}
      <AppText variant="caption" tone="muted">
        {t('hydration.mix.note')}
      </AppText>
    </Section>
  );
};

export const FiveWeeks = ({ entries, today, goalMl, unit }: DiaryProps) => {
  const { t } = useWaterTexts(unit);
  // Four full weeks before the current one, then 35 days in all, so each row is a whole week. For
  // Wednesday 2026-06-03 with weeks from Monday that is 2026-05-04 to 2026-06-07. The first day is
  // at most 34 days before today, which is why the entries must cover five weeks.
  const first = addDays(weekStart(today, usePreferences().calendar), -28);
  return (
    <Section title={t('hydration.heat.title')}>
      <HeatWeeks
        days={chartDays(entries, first, 35)}
        goalMl={goalMl}
        today={today}
        label={t('hydration.heat.a11y')}
      />
      <AppText variant="caption" tone="muted">
        {t(goalMl === null ? 'hydration.heat.note' : 'hydration.heat.noteGoal')}
      </AppText>
    </Section>
  );
};

/**
 * Gives exactly one item per day in date order, also for days without drinks, so the charts never
 * have to fill gaps. Days that the entries do not cover look the same as days without a drink.
 */
const chartDays = (entries: readonly WaterEntry[], first: DayKey, count: number): ChartDay[] =>
  daysFrom(first, count).map((day) => ({ localDate: day, totalMl: totalForDay(entries, day) }));

const HEAD: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'baseline',
  justifyContent: 'space-between',
  columnGap: 12,
};

const TILE: ViewStyle = {
  flexGrow: 1,
  flexDirection: 'row',
  alignItems: 'center',
  gap: 8,
  padding: 8,
  borderRadius: radii.md,
};
