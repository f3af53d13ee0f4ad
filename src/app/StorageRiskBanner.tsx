import { View } from 'react-native';
import { useStore } from 'zustand';
import { useTranslator } from '@/i18n';
import { AppText, Button, usePalette } from '@/ui';
import { banner } from './banner';
import { useServices } from './services';

/** Says once above every screen that the browser may delete what was entered. */
export const StorageRiskBanner = () => {
  const { t } = useTranslator();
  const { warningSoft } = usePalette();
  const { storageRisk } = useServices();
  const { isThere, isClosed } = useStore(storageRisk.store);
  if (!isThere || isClosed) return null;
  return (
    <View role="status" testID="storage-risk" style={banner(warningSoft)}>
      <AppText variant="caption">{t('account.storageRisk.text')}</AppText>
      <Button
        kind="outline"
        size="small"
        label={t('account.storageRisk.close')}
        onPress={storageRisk.close}
        testID="close-storage-risk"
      />
    </View>
  );
};
