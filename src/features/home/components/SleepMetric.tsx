import { usePreferences } from '@/app/services';
import { formatSleepDuration, useLastNightMinutes } from '@/features/sleep';
import { keepNumbers, useTranslator } from '@/i18n';
import { METRIC_COLORS } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Metric } from './Metric';

export const SleepMetric = () => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const navigation = useNavigation();
  const minutes = useLastNightMinutes();
  return (
    <Metric
      icon="sleep"
      color={METRIC_COLORS.sleep}
      fraction={null}
      label={t('home.glance.sleep')}
      value={
        minutes === null
          ? t('home.glance.none')
          : keepNumbers(formatSleepDuration(minutes, preferences, t))
      }
      note={t('home.glance.lastNight')}
      onPress={() => navigation.navigate('Sleep')}
      testID="open-sleep"
    />
  );
};
