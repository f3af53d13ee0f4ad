import { useStore } from 'zustand';
import { useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { InfoNote } from '@/ui';

/** Stays as long as it is true, also once home's card with the same words is closed. */
export const StorageRiskNote = () => {
  const { t } = useTranslator();
  const { atRisk } = useStore(useServices().storageRisk);
  return (
    atRisk && <InfoNote testID="storage-risk-note">{t(`account.storageRisk.${atRisk}`)}</InfoNote>
  );
};
