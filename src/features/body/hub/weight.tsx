import { progress } from '@native/gelto-core-rn';
import { View } from 'react-native';
import { keepNumbers } from '@/i18n';
import { AppText, Card, ProgressTrack, Touchable } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { Caption, SPREAD } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { useBodySettings, useLatestWeight, useWeightEntries } from '../hooks';
import { clamp } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { effectiveStartKg } from '../weights/chart';

export const LatestCard = () => {
  const { t, day, weight } = useBodyTexts();
  const latest = useLatestWeight();
  return (
    <Card style={{ gap: 4 }}>
      <Caption bold accessibilityRole="header">
        {t('body.latest.title')}
      </Caption>
      <View style={[SPREAD, { rowGap: 10 }]}>
        {latest ? (
          <AppText variant="hero" testID="body-latest-weight">
            {weight(latest.weightKg)}
          </AppText>
        ) : (
          <AppText tone="muted">{t('body.latest.empty')}</AppText>
        )}
        <WayButton
          to="WeightLog"
          label="body.latest.log"
          kind="primary"
          size="small"
          icon="plus"
          testID="body-log-weight"
        />
      </View>
      {latest && (
        <Caption>{keepNumbers(t('body.latest.date', { date: day(latest.localDate) }))}</Caption>
      )}
    </Card>
  );
};

export const ProgressCard = () => {
  const { t, weight } = useBodyTexts();
  const settings = useBodySettings();
  const entries = useWeightEntries();
  const { goalWeightKg: goalKg } = settings;
  if (goalKg === null) return <NoGoal />;
  const startKg = effectiveStartKg(settings, entries);
  if (!entries[0] || startKg === null) return null;
  const result = progress(startKg, entries[0].weightKg, goalKg);
  if (!result.ok) return null;
  const percent = Math.round(result.value.percent);
  const goal = weight(goalKg);
  return (
    <Card style={{ gap: 10 }}>
      <View style={SPREAD}>
        <Caption bold accessibilityRole="header">
          {t('body.progress.goal')}
        </Caption>
        <AppText variant="heading">{goal}</AppText>
      </View>
      <ProgressTrack
        fraction={clamp(result.value.percent / 100, 0, 1)}
        role="progressbar"
        aria-label={t('body.progress.a11y', { percent })}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={clamp(percent, 0, 100)}
        testID="body-progress-bar"
      />
      <AppText variant="callout" testID="body-progress-text">
        {t(`body.progress.${result.value.status}`, { percent, start: weight(startKg), goal })}
      </AppText>
    </Card>
  );
};

const NoGoal = () => {
  const { t } = useBodyTexts();
  const { navigate } = useNavigation();
  return (
    <Touchable
      label={t('body.progress.setGoal')}
      onPress={() => navigate('BodySettings')}
      testID="body-set-goal"
      style={(pressed) => pressed && { opacity: 0.85 }}
    >
      <Card style={{ gap: 4 }}>
        <AppText variant="callout" tone="muted" testID="body-progress-no-goal">
          {t('body.progress.noGoal')}
        </AppText>
        <AppText variant="label" tone="primary">
          {t('body.progress.setGoal')}
        </AppText>
      </Card>
    </Touchable>
  );
};
