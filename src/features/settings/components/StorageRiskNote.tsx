import { useStore } from 'zustand';
import { useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { InfoNote } from '@/ui';

/** Stays as long as it is true, also for somebody who has signed in: not everything is backed up. */
export const StorageRiskNote = () => {
  const { t } = useTranslator();
  const { isThere } = useStore(useServices().storageRisk.store);
  return isThere && <InfoNote testID="storage-risk-note">{t('account.storageRisk.text')}</InfoNote>;
};
