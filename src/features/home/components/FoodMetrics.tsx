/*
 * Shows today's protein and number of meals as two metrics that both open the nutrition diary.
 * Each builds its own translated value and passes it to a shared wrapper, which shapes the numbers
 * in the chosen digits and adds the navigation.
 */
import { useDigits } from '@/app/services';
import { displayGrams, useFoodToday } from '@/features/nutrition';
import { shapeNumbers, useTranslator } from '@/i18n';
import { METRIC_COLORS } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Metric, type MetricProps } from './Metric';

export const ProteinMetric = () => {
  const { t } = useTranslator();
  // The hook inside the props runs on each render like any other, so it must not be moved behind a
  // condition.
  return (
    <DiaryMetric
      icon="protein"
      color={METRIC_COLORS.protein}
      label={t('home.glance.protein')}
      value={t('home.glance.grams', { grams: displayGrams(useFoodToday().proteinG) })}
      note={t('home.glance.eaten')}
      testID="open-food"
    />
  );
};

export const MealsMetric = () => {
  const { t } = useTranslator();
  return (
    <DiaryMetric
      icon="meal"
      color={METRIC_COLORS.meals}
      label={t('home.glance.food')}
      value={t('home.glance.mealCount', { count: useFoodToday().meals })}
      note={t('home.glance.today')}
      testID="open-meals"
    />
  );
};

const DiaryMetric = ({
  value,
  ...metric
}: Pick<MetricProps, 'icon' | 'color' | 'label' | 'value' | 'note' | 'testID'>) => {
  const navigation = useNavigation();
  // The value is set after the spread and shaped on the way. The fraction is null because neither
  // figure is measured against a goal here.
  return (
    <Metric
      {...metric}
      value={shapeNumbers(value, useDigits())}
      fraction={null}
      onPress={() => navigation.navigate('NutritionDiary')}
    />
  );
};
