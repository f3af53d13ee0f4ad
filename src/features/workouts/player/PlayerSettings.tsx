/*
 * Shows the player's settings in a sheet: sound, music and the length of rests. The values come
 * from hooks and changes go straight to the workout service, so the sheet holds no draft, and
 * confirm and cancel both merely close it. A new rest length is also handed to `onRest`, so that
 * the caller can act on it in the running workout.
 */
import { Group, OptionGroup, SwitchRow } from '@/ui';
import { ConfirmSheet } from '../components/sheets';
import { useWorkoutTexts } from '../format';
import { useMusic, usePlayerPrefs, useWorkoutService } from '../hooks';
import { REST_CHOICES, type RestChoice } from './prefs';

type Props = { visible: boolean; onClose: () => void; onRest: (choice: RestChoice) => void };

/** The workout goes on behind it. Every change is stored at once, for the next workout too. */
export const PlayerSettings = ({ visible, onClose, onRest }: Props) => {
  const { t } = useWorkoutTexts();
  const workouts = useWorkoutService();
  const prefs = usePlayerPrefs();
  const music = useMusic();
  // Options carry text, so a null choice, the plan's own rest, travels as 'null' and is matched
  // back by the same conversion. Text that matches no choice also ends as null.
  const chooseRest = (value: string) => {
    const restS = REST_CHOICES.find((choice) => String(choice) === value) ?? null;
    // The preferences are written as a whole; without the spread the sound setting would be lost.
    workouts.setPlayerPrefs({ ...prefs, restS });
    onRest(restS);
  };
  return (
    <ConfirmSheet
      visible={visible}
      title={t('workouts.player.settings')}
      confirmLabel={t('workouts.player.settingsDone')}
      cancelLabel={t('workouts.swap.cancel')}
      onConfirm={onClose}
      onCancel={onClose}
      testID="player-settings"
    >
      <SwitchRow
        label={t('workouts.player.sound')}
        value={prefs.sound}
        onValueChange={(sound) => workouts.setPlayerPrefs({ ...prefs, sound })}
      />
      <SwitchRow
        label={t('workouts.sheet.music')}
        value={music}
        onValueChange={workouts.setMusic}
      />
      <Group label={t('workouts.player.restLength')}>
        <OptionGroup
          label={t('workouts.player.restLength')}
          options={REST_CHOICES.map((count) => ({
            value: String(count),
            label: count ? t('workouts.day.seconds', { count }) : t('workouts.player.restPlan'),
          }))}
          selected={String(prefs.restS)}
          onSelect={chooseRest}
        />
      </Group>
    </ConfirmSheet>
  );
};
