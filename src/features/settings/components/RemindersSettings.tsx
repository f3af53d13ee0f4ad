import { HintSettingsSection } from '@/features/hints/components';
import { NudgeSettingsSection } from '@/features/nudges/components';
import { PushSettingsSection } from '@/features/push';
import { ReminderSettingsSection } from '@/features/reminders';
import { Later, useNavigation } from '@/ui/navigation';

export const RemindersSettings = () => {
  const navigation = useNavigation();
  return (
    <>
      <ReminderSettingsSection onOpenSchedule={() => navigation.navigate('MedicationList')} />
      <Later>
        <NudgeSettingsSection />
        <HintSettingsSection onOpen={() => navigation.navigate('HintConsent')} />
        <PushSettingsSection />
      </Later>
    </>
  );
};
