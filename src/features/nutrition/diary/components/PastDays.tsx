/*
 * Lists up to seven logged days outside the strip's week, each a row that selects its day. It
 * takes the same props as the strip and works out the same week from the same selected day, so
 * choosing a row moves that day into the strip and out of this list.
 */
import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, edgeLine, Icon, MIN_TOUCH, Section, Touchable, usePalette } from '@/ui';
import { layout } from '../../components/layout';
import { weekKeys } from '../dates';
import { type DayChoice, useLongDate } from './DayStrip';

/** The latest days with a log that the strip does not show. */
export const PastDays = ({ selected, today, logged, onSelect }: DayChoice) => {
  const { t } = useTranslator();
  const { inkMuted, line, surfaceSunken } = usePalette();
  const longDate = useLongDate();
  const week = weekKeys(selected, usePreferences().calendar);
  // Keeps the order it is given, so the seven are the latest as long as logged runs from newest to
  // oldest. Future days are dropped before the cut and do not use up places.
  const days = logged.filter((day) => day <= today && !week.includes(day)).slice(0, 7);
  if (days.length === 0) return null;
  return (
    <Section title={t('nutrition.diary.pastDays')}>
      <View>
        {days.map((day) => (
          <Touchable
            key={day}
            label={longDate(day)}
            onPress={() => onSelect(day)}
            style={(pressed) => [
              layout.row,
              { minHeight: MIN_TOUCH },
              edgeLine('top', line),
              pressed && { backgroundColor: surfaceSunken },
            ]}
          >
            <AppText style={layout.grow}>{longDate(day)}</AppText>
            <Icon name="chevronForward" size={18} color={inkMuted} />
          </Touchable>
        ))}
      </View>
    </Section>
  );
};
