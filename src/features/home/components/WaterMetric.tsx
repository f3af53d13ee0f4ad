import { useDrinkGlass, useWaterGlance } from '@/features/hydration';
import { useTranslator } from '@/i18n';
import { METRIC_COLORS } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Metric } from './Metric';

export const WaterMetric = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { glasses, goalGlasses: goal, fraction } = useWaterGlance();
  return (
    <Metric
      icon="water"
      color={METRIC_COLORS.water}
      fraction={fraction}
      label={t('home.glance.water')}
      value={t('home.glance.glasses', { count: glasses })}
      note={goal === null ? t('home.glance.noGoal') : t('home.glance.of', { goal })}
      onPress={() => navigation.navigate('Water')}
      onAdd={useDrinkGlass()}
      addLabel={t('zizuTab.addGlass')}
      testID="open-water"
    />
  );
};
