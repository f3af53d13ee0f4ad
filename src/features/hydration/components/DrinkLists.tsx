/*
 * Draws the two diary lists of the water screen: today's drinks one by one, and one total for each
 * earlier day. Both take the same entries, pick their days by comparing day keys, and hand
 * finished sentences to a shared row. Neither reads the store itself; only the notice for an empty
 * history does, to tell whether older days exist outside the window.
 */
import { memo } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences, useReading } from '@/app/services';
import { EmptyState } from '@/features/companion';
import { formatLongDate, formatTime, useTranslator } from '@/i18n';
import { addDays, type DayKey, dateOfKey } from '@/platform/time';
import { AppText, RowBlock, RowGroup, SettingsGroup, VemuIcon } from '@/ui';
import { DrinkDot } from '../charts/drinks';
import { useHydrationService } from '../hooks';
import type { Drink } from '../records';
import { readWaterDays } from '../store';
import { dailyTotals } from '../totals';
import { useWaterTexts } from './useWaterTexts';
import type { DiaryProps } from './WeekCards';

const HISTORY_DAYS = 30;

export const TodaysEntries = ({ entries, today, unit }: DiaryProps) => {
  const { t, amount } = useWaterTexts(unit);
  const preferences = usePreferences();
  // The filter keeps the order of the entries, so the list is newest first without sorting.
  const ofToday = entries.filter(({ localDate }) => localDate === today);
  return (
    <SettingsGroup label={t('hydration.entries.title')}>
      <RowGroup testID="water-entries">
        {ofToday.map(({ id, loggedAt, amountMl, drink }) => (
          <Row
            key={id}
            drink={drink}
            text={t(drink === 'water' ? 'hydration.entries.row' : 'hydration.entries.rowDrink', {
              time: formatTime(new Date(loggedAt), preferences),
              drink: t(`hydration.drinks.${drink}`),
              amount: amount(amountMl),
            })}
          />
        ))}
        {ofToday.length === 0 && (
          <RowBlock>
            <EmptyState text={t('hydration.entries.empty')} pose="water" />
          </RowBlock>
        )}
      </RowGroup>
    </SettingsGroup>
  );
};

export const ByDay = ({ entries, today, unit }: DiaryProps) => {
  const { t, amount } = useWaterTexts(unit);
  const { calendar, digits } = usePreferences();
  // Day keys are padded as year, month, day, so comparing them as text also orders them by time.
  // With today 2026-07-01 the window runs from 2026-06-01 to 2026-06-30; today is left out because
  // it has its own list.
  const first = addDays(today, -HISTORY_DAYS);
  const days = dailyTotals(entries).filter(
    ({ localDate }) => localDate >= first && localDate < today,
  );
  return (
    <SettingsGroup label={t('hydration.history.title')}>
      <RowGroup testID="water-history">
        {days.map(({ localDate, totalMl }) => (
          <Row
            key={localDate}
            text={t('hydration.history.row', {
              date: formatLongDate(dateOfKey(localDate), calendar, digits, t),
              amount: amount(totalMl),
            })}
          />
        ))}
        {days.length === 0 && <NoDays since={first} />}
      </RowGroup>
    </SettingsGroup>
  );
};

/** After a long pause nobody should think that their drinks are lost. */
const NoDays = ({ since }: { since: DayKey }) => {
  const { t } = useTranslator();
  // The start is left open and the end is the day before the window, so no day is asked about
  // twice.
  const earlier = useReading(useHydrationService(), readWaterDays, undefined, addDays(since, -1));
  return (
    <RowBlock>
      <AppText tone="muted">
        {t(earlier.length > 0 ? 'hydration.history.onlyEarlier' : 'hydration.history.empty')}
      </AppText>
    </RowBlock>
  );
};

/**
 * Both props are plain strings, so memo can skip rows whose text is unchanged. A history row
 * passes no drink and gets no picture; where there is one, it is hidden from screen readers, which
 * read the text.
 */
const Row = memo(({ drink, text }: { drink?: Drink; text: string }) => (
  <RowBlock style={ROW}>
    {drink && (
      <View aria-hidden>
        {drink === 'water' ? (
          <VemuIcon name="water" size={28} />
        ) : (
          <DrinkDot drink={drink} size={28} />
        )}
      </View>
    )}
    <AppText variant="callout" style={{ flex: 1 }}>
      {text}
    </AppText>
  </RowBlock>
));

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', paddingVertical: 12 };
