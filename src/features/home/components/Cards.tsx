import type { ComponentType } from 'react';
import { View } from 'react-native';
import { WeightGlance } from '@/features/body/components';
import { ZizuHintCard } from '@/features/hints/components';
import { HomeWorkoutCard } from '@/features/workouts/components';
import { useTranslator } from '@/i18n';
import { AppText } from '@/ui';
import { MealsMetric, ProteinMetric } from './components/FoodMetrics';
import { MoodCard } from './components/MoodCard';
import { NextDoseCard } from './components/NextDoseCard';
import { Celebration, FirstSteps, Week } from './components/rewards';
import { SleepMetric } from './components/SleepMetric';
import { WaterMetric } from './components/WaterMetric';

type Places<Name extends string> = Record<Name, ComponentType | null>;

/**
 * What home shows below the companion, from top to bottom. A feature puts its card in the place that
 * waits for it; the order stays.
 */
export const Cards = () => fill(CARDS);

/** The figures of the day, two in a row, each a `Metric`. */
const Glance = () => {
  const { t } = useTranslator();
  return (
    <View style={{ gap: 12 }}>
      <AppText variant="heading" accessibilityRole="header">
        {t('home.glance.title')}
      </AppText>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>{fill(METRICS)}</View>
    </View>
  );
};

const METRICS: Places<'water' | 'protein' | 'sleep' | 'food'> = {
  water: WaterMetric,
  protein: ProteinMetric,
  sleep: SleepMetric,
  food: MealsMetric,
};

const CARDS: Places<
  | 'hint'
  | 'firstSteps'
  | 'workout'
  | 'glance'
  | 'nextDose'
  | 'mood'
  | 'week'
  | 'weight'
  | 'celebration'
> = {
  hint: ZizuHintCard,
  firstSteps: FirstSteps,
  workout: HomeWorkoutCard,
  glance: Object.values(METRICS).some(Boolean) ? Glance : null,
  nextDose: NextDoseCard,
  mood: MoodCard,
  week: Week,
  weight: WeightGlance,
  celebration: Celebration,
};

export const HAS_CARDS = Object.values(CARDS).some(Boolean);

const fill = (places: Places<string>) =>
  Object.entries(places).map(([name, Card]) => Card && <Card key={name} />);
