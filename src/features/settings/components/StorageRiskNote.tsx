import { useStore } from 'zustand';
import { useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { InfoNote } from '@/ui';

/** Takes over once the same words above the screens are closed, and stays as long as they are true. */
export const StorageRiskNote = () => {
  const { t } = useTranslator();
  const { atRisk, isClosed } = useStore(useServices().storageRisk.store);
  if (!atRisk || !isClosed) return null;
  return <InfoNote testID="storage-risk-note">{t(`account.storageRisk.${atRisk}`)}</InfoNote>;
};
