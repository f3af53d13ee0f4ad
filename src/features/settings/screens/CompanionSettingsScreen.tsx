import { View } from 'react-native';
import { ZizuPose } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { AppText, InfoNote, Screen, ScreenHeader } from '@/ui';

export const CompanionSettingsScreen = () => {
  const { t } = useTranslator();
  return (
    <Screen testID="companion-settings">
      <ScreenHeader title={t('settings.companion.title')} />
      <View style={{ alignItems: 'center' }}>
        <ZizuPose name="wave" size={220} />
      </View>
      <AppText variant="heading" accessibilityRole="header">
        {t('companion.zizu.name')}
      </AppText>
      <AppText tone="muted">{t('settings.companion.body')}</AppText>
      <InfoNote>{t('settings.companion.note')}</InfoNote>
    </Screen>
  );
};
