import { useMutation } from '@tanstack/react-query';
import { useEffect } from 'react';
import { AppText, Button, Card, SwitchRow } from '@/ui';
import { AlertLine } from '../components/texts';
import { useWorkoutTexts } from '../format';
import { useCoachState, useWorkoutService } from '../hooks';

/** Its texts are what the person agrees to. Without a model it is there only to be turned off. */
export const CoachCard = () => {
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const { consent, sharing, isSignedIn, isOffered } = useCoachState();
  const turn = useMutation({
    mutationFn: (on: boolean) => (on ? workouts.grantCoachConsent : workouts.revokeCoachConsent)(),
  });
  useEffect(() => {
    if (isSignedIn) void workouts.refreshCoachConsent();
  }, [workouts, isSignedIn]);

  const isOn = isSignedIn && consent !== null;
  // A turn-off that the server has not heard of is told before the card goes.
  if (!isOffered && !isOn && !turn.isPending && !turn.isError) return null;
  return (
    <Card testID="coach-card">
      <AppText variant="heading" accessibilityRole="header">
        {t('workouts.coach.title')}
      </AppText>
      {!isSignedIn && <AppText tone="muted">{t('workouts.coach.signIn')}</AppText>}
      {!isOffered && <AppText tone="muted">{t('workouts.coach.unavailable')}</AppText>}
      {isSignedIn && isOffered && (
        <AppText tone={isOn ? 'accent' : 'default'} bold={isOn} aria-live="polite">
          {t(isOn ? 'workouts.coach.on' : 'workouts.coach.intro')}
        </AppText>
      )}
      {isSignedIn && (
        <>
          <AppText variant="caption" tone="muted">
            {t('workouts.coach.sends')}
          </AppText>
          {SWITCHES.map(([flag, label]) => (
            <SwitchRow
              key={flag}
              label={t(label)}
              value={sharing[flag]}
              onValueChange={(value) => workouts.setCoachSharing({ ...sharing, [flag]: value })}
              testID={`coach-share-${flag}`}
            />
          ))}
          <AppText variant="caption" tone="muted">
            {t('workouts.coach.recoverySends')}
          </AppText>
          {(isOn || isOffered) && (
            <Button
              kind={isOn ? 'ghost' : 'secondary'}
              icon={isOn ? undefined : 'sparkle'}
              label={t(isOn ? 'workouts.coach.turnOff' : 'workouts.coach.turnOn')}
              busy={turn.isPending}
              onPress={() => turn.mutate(!isOn)}
              testID="coach-turn"
            />
          )}
          {turn.isError && <AlertLine text="workouts.coach.failed" />}
        </>
      )}
    </Card>
  );
};

const SWITCHES = [
  ['bmi', 'workouts.coach.shareBmi'],
  ['bodyScan', 'workouts.coach.shareScan'],
  ['recovery', 'workouts.coach.shareRecovery'],
] as const;
