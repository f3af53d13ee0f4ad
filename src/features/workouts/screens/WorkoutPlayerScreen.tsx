import { useState } from 'react';
import { useTranslator } from '@/i18n';
import { AppText, Button, Screen } from '@/ui';
import { goBackOrHome, useNavigation, useSystemBack } from '@/ui/navigation';
import { ConfirmSheet } from '../components/sheets';
import { useActiveWorkout } from '../hooks';
import { currentItem, currentStep } from '../player/machine';
import { PlayerSettings } from '../player/PlayerSettings';
import { PlayerView } from '../player/PlayerView';
import { useRun } from '../player/useRun';
import type { ActiveWorkout } from '../service';

export const WorkoutPlayerScreen = () => {
  // The one that it was opened for: the screen is still seen while it slides out after the end.
  const [workout] = useState(useActiveWorkout());
  return workout ? <Player workout={workout} /> : <NoWorkout />;
};

const NoWorkout = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  return (
    <Screen topInset testID="no-workout">
      <AppText tone="muted">{t('workouts.player.none')}</AppText>
      <Button kind="outline" label={t('common.back')} onPress={() => goBackOrHome(navigation)} />
    </Screen>
  );
};

const Player = ({ workout }: { workout: ActiveWorkout }) => {
  const { t } = useTranslator();
  const { state, send, isUnsaved, end, leave, resume } = useRun(workout);
  const [sheet, setSheet] = useState<'end' | 'settings' | null>(null);
  const step = currentStep(state);
  const item = currentItem(state);

  const askToEnd = () => {
    if (isUnsaved) return;
    send({ type: 'pause', paused: true });
    setSheet('end');
  };
  const afterSheet = (act: () => void) => () => {
    setSheet(null);
    act();
  };
  useSystemBack(sheet ? null : askToEnd);

  if (isUnsaved) {
    return (
      <Screen topInset testID="player-unsaved">
        <AppText variant="heading" role="alert">
          {t('workouts.player.saveFailed')}
        </AppText>
        <Button label={t('workouts.today.retry')} onPress={end} />
        {step && <Button kind="outline" label={t('workouts.player.keepGoing')} onPress={resume} />}
        <Button kind="ghost" label={t('workouts.player.leaveUnsaved')} onPress={leave} />
      </Screen>
    );
  }
  if (!step || !item) return <Screen />;
  return (
    <>
      <PlayerView
        {...{ state, step, item, send }}
        music={workout.music}
        onClose={askToEnd}
        onSettings={() => setSheet('settings')}
      />
      <ConfirmSheet
        visible={sheet === 'end'}
        title={t('workouts.player.endTitle')}
        body={t('workouts.player.endBody')}
        confirmLabel={t('workouts.player.endEarly')}
        cancelLabel={t('workouts.player.keepGoing')}
        onConfirm={afterSheet(end)}
        onCancel={afterSheet(resume)}
        destructive
        testID="player-end"
      />
      <PlayerSettings
        visible={sheet === 'settings'}
        onClose={() => setSheet(null)}
        onRest={(choice) => send({ type: 'rest', choice })}
      />
    </>
  );
};
