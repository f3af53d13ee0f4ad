import type { ViewStyle } from 'react-native';
import { useStore } from 'zustand';
import { useReading, useServices } from '@/app/services';
import type { Database } from '@/data/database';
import { getLocal } from '@/data/local-keys';
import { useTranslator } from '@/i18n';
import { AppText, Card, Icon, IconButton, usePalette } from '@/ui';
import { useChangedElsewhere } from '../changed-elsewhere';

/** Says that the browser may delete what is nowhere else, until it is closed for good. */
export const StorageRiskCard = () => {
  const { t } = useTranslator();
  const { warning, warningSoft } = usePalette();
  const { localTexts, storageRisk } = useServices();
  const shown = useChangedElsewhere(useStore(storageRisk).atRisk);
  const isClosed = useReading(localTexts, readClosed);
  if (!shown || isClosed) return null;
  return (
    <Card tone="warm" style={[CARD, { backgroundColor: warningSoft }]} testID="storage-risk">
      <Icon name="info" size={20} color={warning} />
      <AppText variant="caption" style={{ flex: 1 }}>
        {t(`account.storageRisk.${shown}`)}
      </AppText>
      <IconButton
        icon="close"
        kind="plain"
        size="small"
        accessibilityLabel={t('account.storageRisk.close')}
        onPress={() => localTexts.set(CLOSED_KEY, '1')}
        testID="close-storage-risk"
      />
    </Card>
  );
};

const CARD: ViewStyle = {
  flexDirection: 'row',
  gap: 10,
  paddingHorizontal: 16,
  paddingVertical: 14,
};

const CLOSED_KEY = 'storage.risk_closed';

const readClosed = (db: Database) => getLocal(db, CLOSED_KEY) !== null;
