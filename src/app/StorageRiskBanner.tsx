import { View } from 'react-native';
import { useStore } from 'zustand';
import { useTranslator } from '@/i18n';
import { AppText, Button, usePalette } from '@/ui';
import { banner } from './banner';
import { useServices } from './services';

/** Says once above every screen that the browser may delete what is nowhere else. */
export const StorageRiskBanner = () => {
  const { t } = useTranslator();
  const { warningSoft } = usePalette();
  const { storageRisk } = useServices();
  const { atRisk, isClosed } = useStore(storageRisk.store);
  if (!atRisk || isClosed) return null;
  return (
    <View role="status" testID="storage-risk" style={banner(warningSoft)}>
      <AppText variant="caption">{t(`account.storageRisk.${atRisk}`)}</AppText>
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
