import { useReading, useServices } from '@/app/services';
import { findRecord, useCatalog, useMedications } from '@/features/medication';
import { offersCalvora, readCalvoraMakers } from './offer';

export const useOffersCalvora = (): boolean => {
  const catalog = useCatalog();
  return offersCalvora(
    useMedications(),
    (id) => findRecord(catalog, id)?.manufacturer?.en ?? null,
    useReading(useServices().careCallOffer, readCalvoraMakers),
  );
};
