/*
 * Draws the number of one day in the middle of a circle whose width grows with the font scale; the
 * look of a selected day goes before the border that marks today.
 */
import { StyleSheet, View } from 'react-native';
import { usePreferences } from '@/app/services';
import { AppText, radii, useFontScale, usePalette } from '@/ui';
import { formatDayNumber } from '../format';

type DayNumberProps = { date: Date; isSelected: boolean; isToday?: boolean };

/** A day's number in the person's calendar, on a round that is filled while the day is selected. */
export const DayNumber = ({ date, isSelected, isToday = false }: DayNumberProps) => {
  const { bg, ink, primary } = usePalette();
  return (
    <View
      style={[
        styles.round,
        { width: 38 * useFontScale() },
        isSelected
          ? { backgroundColor: ink }
          : isToday && { borderWidth: 1.5, borderColor: primary },
      ]}
    >
      <AppText variant="callout" bold={isSelected || isToday} style={isSelected && { color: bg }}>
        {formatDayNumber(date, usePreferences())}
      </AppText>
    </View>
  );
};

/**
 * The height follows from the width through `aspectRatio`, so where a column is too narrow for the
 * round, `maxWidth` shrinks both and it stays a circle.
 */
const styles = StyleSheet.create({
  round: {
    alignItems: 'center',
    justifyContent: 'center',
    maxWidth: '100%',
    aspectRatio: 1,
    borderRadius: radii.pill,
  },
});
