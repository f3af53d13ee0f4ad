import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import { Companion } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { AppText, InfoNote, Screen, ScreenHeader } from '@/ui';

export const CompanionSettingsScreen = () => {
  const { t } = useTranslator();
  const { companion_animal } = usePreferences();
  return (
    <Screen testID="companion-settings">
      <ScreenHeader title={t('settings.companion.title')} />
      <View style={{ alignItems: 'center' }}>
        <Companion animal={companion_animal} state="idle" size={220} />
      </View>
      <AppText variant="heading" accessibilityRole="header">
        {t('companion.zizu.name')}
      </AppText>
      <AppText tone="muted">{t('settings.companion.body')}</AppText>
      <InfoNote>{t('settings.companion.note')}</InfoNote>
    </Screen>
  );
};
