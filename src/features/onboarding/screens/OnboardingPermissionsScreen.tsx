import { View } from 'react-native';
import { useReading, useServices } from '@/app/services';
import { listReminded } from '@/features/medication';
import { useAsksForReminders, useReminderPermission } from '@/features/reminders';
import { useHealthImport } from '@/features/sleep';
import { useTranslator } from '@/i18n';
import { AppText, Button, Switch, VemuIcon } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { ZizuHeading } from '../components/Heading';
import { IconCard } from '../components/IconCard';
import { StepScreen } from '../components/StepScreen';

export const OnboardingPermissionsScreen = ({
  navigation,
}: RouteProps<'OnboardingPermissions'>) => {
  const { t } = useTranslator();
  const { status } = useReminderPermission();
  const reminded = useReading(useServices().medication, listReminded);
  const signIn = () => navigation.navigate('OnboardingAccount');
  const goOn = () => {
    // A second press can come before this screen has gone.
    if (!navigation.isFocused()) return;
    signIn();
    // Whoever has set a dose expects to hear of it, and can have missed the switch.
    if (status === 'undetermined' && reminded.length > 0) navigation.navigate('ReminderPermission');
  };
  return (
    <StepScreen
      testID="onboarding-permissions"
      onward={
        <>
          <Button label={t('common.continue')} onPress={goOn} testID="permissions-continue" />
          <Button kind="ghost" label={t('onboarding.permissions.later')} onPress={signIn} />
        </>
      }
    >
      <ZizuHeading
        pose="calm"
        title={t('onboarding.permissions.title')}
        // In an iPhone's tab there is nothing to change.
        lead={status === 'homeScreen' ? undefined : t('onboarding.permissions.lead')}
      />
      <NotificationCard />
      <HealthCard />
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: 10 }}>
        <VemuIcon name="shield" size={24} />
        <AppText variant="caption" tone="muted" style={{ flex: 1 }}>
          {t('onboarding.permissions.note')} {t('reminders.permission.serverKnows')}
        </AppText>
      </View>
    </StepScreen>
  );
};

const NotificationCard = () => {
  const { t } = useTranslator();
  const { status, isUnanswered, request } = useReminderPermission();
  useAsksForReminders();
  const title = t('onboarding.permissions.notifications.title');
  if (status === 'homeScreen') {
    return <IconCard icon="reminder" title={title} body={t('reminders.permission.homeScreen')} />;
  }
  return (
    <IconCard
      icon="reminder"
      title={title}
      body={t(
        `onboarding.permissions.notifications.${status === 'denied' || isUnanswered ? 'denied' : 'body'}`,
      )}
      trailing={
        <Switch
          label={title}
          value={status === 'granted'}
          // Only the phone's settings take a permission back.
          onValueChange={(isOn) => isOn && request()}
          thumbColor="#FFFFFF"
          testID="notifications-switch"
        />
      }
    />
  );
};

const HealthCard = () => {
  const { t } = useTranslator();
  const { available, enabled, connect, disconnect } = useHealthImport();
  const title = t('onboarding.permissions.health.title');
  if (!available) return null;
  return (
    <IconCard
      icon="activity"
      title={title}
      body={t('onboarding.permissions.health.body')}
      trailing={
        <Switch
          label={title}
          value={enabled}
          onValueChange={(isOn) => (isOn ? connect() : disconnect())}
          thumbColor="#FFFFFF"
          testID="health-switch"
        />
      }
    />
  );
};
