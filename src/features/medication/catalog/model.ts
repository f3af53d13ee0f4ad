import type { PkParams } from '@native/gelto-core-rn';
import type { Language } from '@/i18n';
import type { DoseUnit, MedicationForm, RecurrenceKind } from '../records';

export type LocalizedText = Readonly<Record<Language, string>>;

/** One packaging of a product: a single-dose pen, a vial. */
export type Presentation = { readonly id: string; readonly names: LocalizedText };

export type DoseOption = { readonly amount: number; readonly unit: DoseUnit };

export type CatalogRecord = {
  readonly id: string;
  readonly names: LocalizedText;
  readonly form: MedicationForm;
  readonly ingredient: LocalizedText | null;
  readonly manufacturer: LocalizedText | null;
  /** #RRGGBB in capitals. */
  readonly brandColor: string | null;
  readonly presentations: readonly Presentation[];
  readonly doseOptions: readonly DoseOption[];
  readonly allowedRecurrences: readonly RecurrenceKind[];
  /** For the estimated level; most records have none. */
  readonly pk: PkParams | null;
  readonly sourceUrl: string;
  readonly sourceDate: string;
  readonly reviewedBy: string;
  readonly reviewedAt: string;
};

export type MedicationCatalog = {
  readonly version: number;
  readonly records: readonly CatalogRecord[];
};

/** The catalog is written in English and Persian. */
export const localizedText = (en: string, fa: string): LocalizedText => ({
  en,
  fa,
  ar: en,
  tr: en,
});
