import type { TextKey } from '@/i18n';
import type { CatalogRecord } from '../../catalog';
import {
  type Medication,
  type MedicationDraft,
  type MedicationForm,
  type Unchecked,
  validateMedication,
} from '../../records';
import { nearestColor } from '../swatch';

/** A medication as far as it has been entered. */
export type EditDraft = Unchecked<MedicationDraft> & {
  customName: string;
  color: MedicationDraft['color'];
  active: boolean;
};

export const startDraft = (
  medication: Medication | null,
  given: { form?: MedicationForm; customName?: string } = {},
): EditDraft => {
  if (medication) return { ...medication, customName: medication.customName ?? '' };
  const { form, customName } = given;
  return {
    catalogId: null,
    customName: customName ?? '',
    form: (customName !== undefined && form) || null,
    doseAmount: null,
    doseUnit: null,
    active: true,
    color: nearestColor(null),
  };
};

/** Null for a medication that the list lacks. The dose of another product is no dose of this one. */
export const chooseRecord = (draft: EditDraft, record: CatalogRecord | null): EditDraft => ({
  ...draft,
  catalogId: record?.id ?? null,
  form: record?.form ?? null,
  color: nearestColor(record?.brandColor),
  doseAmount: null,
  doseUnit: null,
});

/** What is checked and stored. A typed name stays out of sight while the catalog knows a better one. */
export const toMedicationDraft = (
  draft: EditDraft,
  record: CatalogRecord | null,
  medication: Medication | null,
): Unchecked<MedicationDraft> => ({
  catalogId: draft.catalogId,
  customName: record ? (medication?.customName ?? null) : draft.customName,
  form: record?.form ?? draft.form,
  doseAmount: draft.doseAmount,
  doseUnit: draft.doseUnit,
  active: draft.active,
  color: draft.color,
});

/** What the form still asks for. The doses of a product come with their unit. */
export const missingIn = (draft: Unchecked<MedicationDraft>): TextKey[] =>
  validateMedication(draft).filter(
    (error) => draft.catalogId === null || error !== 'medication.errors.unit',
  );
