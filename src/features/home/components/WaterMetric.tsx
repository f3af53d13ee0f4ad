import { useDigits } from '@/app/services';
import { useDrinkGlass, useWaterGlance } from '@/features/hydration';
import { shapeDigits, useTranslator } from '@/i18n';
import { METRIC_COLORS } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Metric } from './Metric';

export const WaterMetric = () => {
  const { t } = useTranslator();
  const digits = useDigits();
  const navigation = useNavigation();
  const { glasses, goalGlasses: goal, fraction } = useWaterGlance();
  return (
    <Metric
      icon="water"
      color={METRIC_COLORS.water}
      fraction={fraction}
      label={t('home.glance.water')}
      value={shapeDigits(t('home.glance.glasses', { count: glasses }), digits)}
      note={
        goal === null ? t('home.glance.noGoal') : shapeDigits(t('home.glance.of', { goal }), digits)
      }
      onPress={() => navigation.navigate('Water')}
      onAdd={useDrinkGlass()}
      addLabel={t('zizuTab.addGlass')}
      testID="open-water"
    />
  );
};
