import { View, type ViewStyle } from 'react-native';
import type { PlainKey } from '@/i18n';
import { AppText, radii, SHARE, usePalette } from '@/ui';
import { useWorkoutTexts } from '../format';
import { CENTRED, WRAPPING_ROW } from './look';

type GymStatsProps = { minutes: number; moves: number; kcal: number | null; kcalLabel: PlainKey };

/** The figures of a session, before it and after. */
export const GymStats = ({ minutes, moves, kcal, kcalLabel }: GymStatsProps) => {
  const { t, number } = useWorkoutTexts();
  return (
    <View style={[WRAPPING_ROW, { alignItems: 'stretch' }]} testID="gym-stats">
      <GymStat value={number(minutes)} label={t('workouts.day.minutes', { count: minutes })} />
      <GymStat value={number(moves)} label={t('workouts.day.moves', { count: moves })} />
      {kcal !== null && (
        <GymStat value={t('workouts.sheet.kcalValue', { kcal })} label={t(kcalLabel)} />
      )}
    </View>
  );
};

const GymStat = ({ value, label }: { value: string; label: string }) => {
  const { line, surfaceSunken } = usePalette();
  return (
    <View
      role="img"
      aria-label={`${value} ${label}`}
      style={[TILE, { borderColor: line, backgroundColor: surfaceSunken }]}
    >
      <AppText variant="heading" style={CENTRED}>
        {value}
      </AppText>
      <AppText variant="micro" tone="muted" style={CENTRED}>
        {label}
      </AppText>
    </View>
  );
};

const TILE: ViewStyle = {
  ...SHARE,
  paddingHorizontal: 6,
  paddingVertical: 10,
  borderWidth: 1,
  borderRadius: radii.md,
};
