import { useStore } from 'zustand';
import { useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { InfoNote } from '@/ui';

/**
 * Takes over once the same words above the screens are closed, and stays as long as they are true,
 * also for somebody who has signed in: not everything is backed up.
 */
export const StorageRiskNote = () => {
  const { t } = useTranslator();
  const { isThere, isClosed } = useStore(useServices().storageRisk.store);
  if (!isThere || !isClosed) return null;
  return <InfoNote testID="storage-risk-note">{t('account.storageRisk.text')}</InfoNote>;
};
