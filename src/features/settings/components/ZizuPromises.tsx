import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Card, Icon, usePalette, VemuIcon } from '@/ui';

const PROMISES = ['dose', 'diagnose', 'share', 'compare'] as const;

export const ZizuPromises = () => {
  const { t } = useTranslator();
  const { primary } = usePalette();
  return (
    <Card tone="soft" testID="zizu-promises">
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
        <VemuIcon name="shield" size={36} />
        <AppText variant="heading" accessibilityRole="header" style={{ flex: 1 }}>
          {t('settings.promises.title')}
        </AppText>
      </View>
      {PROMISES.map((promise) => (
        <View key={promise} style={{ flexDirection: 'row', gap: 10 }}>
          <Icon name="close" size={18} color={primary} />
          <AppText variant="caption" style={{ flex: 1 }}>
            {t(`settings.promises.${promise}`)}
          </AppText>
        </View>
      ))}
    </Card>
  );
};
