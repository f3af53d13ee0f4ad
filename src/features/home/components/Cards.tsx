/*
 * Lays out the cards of the home screen in one fixed order, from the sign-in row and the storage
 * warning down to the celebration. None of them is given props here, so the order in the fragment
 * is all that this component decides. The day's figures are grouped under a heading of their own
 * in a wrapping row.
 */
import { View } from 'react-native';
import { WeightGlance } from '@/features/body/components';
import { ZizuHintCard } from '@/features/hints/components';
import { HomeWorkoutCard } from '@/features/workouts/components';
import { useTranslator } from '@/i18n';
import { AppText } from '@/ui';
import { MealsMetric, ProteinMetric } from './FoodMetrics';
import { MoodCard } from './MoodCard';
import { NextDoseCard } from './NextDoseCard';
import { Celebration, FirstSteps, Week } from './rewards';
import { SignedOutRow } from './SignedOutRow';
import { SleepMetric } from './SleepMetric';
import { StorageRiskCard } from './StorageRiskCard';
import { WaterMetric } from './WaterMetric';

/** What home shows below the companion. */
export const Cards = () => (
  <>
    <SignedOutRow />
    <StorageRiskCard />
    <ZizuHintCard />
    <FirstSteps />
    <HomeWorkoutCard />
    <Glance />
    <NextDoseCard />
    <MoodCard />
    <Week />
    <WeightGlance />
    <Celebration />
  </>
);

/** The figures of the day, two in a row, each a `Metric`. */
const Glance = () => {
  // The translator serves the heading only; each metric is placed without props, and the row wraps
  // when they do not fit side by side.
  const { t } = useTranslator();
  return (
    <View style={{ gap: 12 }}>
      <AppText variant="heading" accessibilityRole="header">
        {t('home.glance.title')}
      </AppText>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
        <WaterMetric />
        <ProteinMetric />
        <SleepMetric />
        <MealsMetric />
      </View>
    </View>
  );
};
