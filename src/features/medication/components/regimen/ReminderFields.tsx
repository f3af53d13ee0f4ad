/*
 * Sets when a regimen reminds, whether it does at all, and whether the reminder shows the name.
 * The values belong to the parent's form and change through onChange; the only state kept here is
 * whether somebody asked to change a time that is normally just told. The kind of recurrence and
 * the form of the medication decide between a hint, a picker, both or neither.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { OnlyWhileOpenNote } from '@/features/reminders';
import { useTranslator } from '@/i18n';
import { AppText, Group, Panel, SwitchRow, useFocusAfter } from '@/ui';
import type { MedicationForm } from '../../records';
import type { RegimenForm } from './form';
import { ReminderTimeHint } from './ReminderTimeHint';
import { TimeOfDay } from './TimeOfDay';

type ReminderFieldsProps = {
  form: RegimenForm;
  onChange: (change: Partial<RegimenForm>) => void;
  medicationForm: MedicationForm;
};

export const ReminderFields = ({ form, onChange, medicationForm }: ReminderFieldsProps) => {
  const { t } = useTranslator();
  // Only ever goes from false to true, so the picker does not fold away again while this section
  // stays mounted.
  const [wantsTime, setWantsTime] = useState(false);
  const time = useRef<View>(null);
  // Pressing the link removes it and brings up the picker, so focus follows to the picker's first
  // control.
  useFocusAfter(wantsTime, time, 'control');
  const { kind, timeOfDay } = form;
  // A weekly injectable starts with the hint alone, and gets the picker under it on request. A
  // weekly tablet has the picker at once. With custom times there is neither, since each of them
  // has its own time of day.
  const isTimeOptional = kind === 'weekly' && medicationForm === 'injectable';
  return (
    <Group label={t('medication.regimen.reminderSection')}>
      <Panel>
        {isTimeOptional && (
          <ReminderTimeHint
            time={timeOfDay}
            onChangeTime={wantsTime ? undefined : () => setWantsTime(true)}
          />
        )}
        {kind !== 'custom' && (!isTimeOptional || wantsTime) && (
          <View ref={time}>
            <TimeOfDay
              value={timeOfDay}
              onChange={(next) => onChange({ timeOfDay: next })}
              testID="regimen-time"
            />
          </View>
        )}
        <View>
          <SwitchRow
            label={t('medication.regimen.reminders')}
            value={form.remindersEnabled}
            onValueChange={(remindersEnabled) => onChange({ remindersEnabled })}
            testID="regimen-reminders"
          />
          {form.remindersEnabled ? (
            <OnlyWhileOpenNote />
          ) : (
            <AppText variant="caption" weight="semibold" testID="regimen-reminders-off">
              {t('medication.regimen.remindersOff')}
            </AppText>
          )}
        </View>
        <View>
          <SwitchRow
            label={t('medication.regimen.showName')}
            value={form.reminderShowsName}
            onValueChange={(reminderShowsName) => onChange({ reminderShowsName })}
            testID="regimen-show-name"
          />
          <AppText variant="caption" tone="muted">
            {t('medication.regimen.showNameHint')}
          </AppText>
        </View>
      </Panel>
    </Group>
  );
};
