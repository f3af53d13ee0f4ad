import { View } from 'react-native';
import { useNow, usePreferences } from '@/app/services';
import { useScheduleWeek } from '@/features/medication';
import { formatDate, useTranslator } from '@/i18n';
import { AppText, radii, spacing, Touchable, usePalette, VemuIcon } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { greetingFor } from '../greeting';

/** The day and a greeting, beside the way to the settings. */
export const HomeHeader = () => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useNow();
  const week = useScheduleWeek();
  const date = formatDate(now, preferences, t);
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: spacing.md }}>
      <SettingsButton />
      <View style={{ flex: 1 }}>
        <AppText variant="caption" tone="muted" testID="home-date">
          {week === null ? date : t('home.dateWeek', { date, week })}
        </AppText>
        <AppText variant="title" accessibilityRole="header" testID="home-greeting">
          {t(`home.greetings.${greetingFor(now.getHours())}`)}
        </AppText>
      </View>
    </View>
  );
};

const SettingsButton = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { surface, line } = usePalette();
  return (
    <Touchable
      label={t('home.openSettings')}
      onPress={() => navigation.navigate('Settings')}
      testID="open-settings"
      style={(pressed) => ({
        alignItems: 'center',
        justifyContent: 'center',
        width: 48,
        height: 48,
        borderWidth: 1,
        borderRadius: radii.pill,
        borderColor: line,
        backgroundColor: surface,
        opacity: pressed ? 0.85 : 1,
      })}
    >
      <VemuIcon name="profile" size={34} />
    </Touchable>
  );
};
