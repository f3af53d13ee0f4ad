import type { PkParams } from '@native/gelto-core-rn';
import { isOneOf, isPositiveAmount } from '@/data/values';
import { DOSE_UNITS, FORMS, isCatalogId, RECURRENCE_KINDS } from '../records';
import {
  type CatalogRecord,
  type DoseOption,
  type LocalizedText,
  localizedText,
  type MedicationCatalog,
  type Presentation,
} from './model';

export const EMPTY_CATALOG: MedicationCatalog = { version: 1, records: [] };

/** Keeps what is released and complete. A record that is not must not reach somebody's treatment. */
export const parseCatalog = (document: unknown): MedicationCatalog => {
  const { version, records } = fieldsOf(document);
  if (!Array.isArray(records)) return EMPTY_CATALOG;
  return {
    version: typeof version === 'number' ? version : 1,
    records: records.flatMap((entry) => parseRecord(fieldsOf(entry)) ?? []),
  };
};

type Fields = Readonly<Record<string, unknown>>;

const parseRecord = (entry: Fields): CatalogRecord | null => {
  const { id, form, source_url, source_date, reviewed_by, reviewed_at } = entry;
  const names = readLocalized(entry.names);
  // No medication could carry another kind of id.
  if (!isCatalogId(id) || !names || !isOneOf(FORMS, form) || entry.released !== true) return null;
  if (!Array.isArray(entry.dose_options) || !Array.isArray(entry.allowed_recurrences)) return null;
  if (!isText(source_url) || !isText(source_date)) return null;
  if (!isText(reviewed_by) || !isText(reviewed_at)) return null;
  return {
    id,
    names,
    form,
    ingredient: readLocalized(entry.ingredient),
    manufacturer: readLocalized(entry.manufacturer),
    brandColor: readColor(entry.brand_color),
    presentations: readPresentations(entry.presentations),
    doseOptions: entry.dose_options.flatMap((option) => readDose(fieldsOf(option)) ?? []),
    allowedRecurrences: entry.allowed_recurrences.filter((kind) => isOneOf(RECURRENCE_KINDS, kind)),
    pk: readPk(fieldsOf(entry.pk)),
    sourceUrl: source_url,
    sourceDate: source_date,
    reviewedBy: reviewed_by,
    reviewedAt: reviewed_at,
  };
};

const fieldsOf = (value: unknown): Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as Fields) : {};

/** Whoever writes records marks what is still to be checked. */
const isText = (value: unknown): value is string =>
  typeof value === 'string' && value.trim() !== '' && !value.includes('TODO');

const readLocalized = (value: unknown): LocalizedText | null => {
  const { en, fa } = fieldsOf(value);
  return isText(en) && isText(fa) ? localizedText(en, fa) : null;
};

const readColor = (value: unknown): string | null =>
  typeof value === 'string' && /^#[0-9a-f]{6}$/i.test(value) ? value.toUpperCase() : null;

const readPresentations = (value: unknown): Presentation[] => {
  const kept = new Map<string, Presentation>();
  for (const entry of Array.isArray(value) ? value : []) {
    const { id, names: given } = fieldsOf(entry);
    const names = readLocalized(given);
    if (isCatalogId(id) && names && !kept.has(id)) kept.set(id, { id, names });
  }
  return [...kept.values()];
};

const readDose = ({ amount, unit }: Fields): DoseOption | null =>
  isPositiveAmount(amount) && isOneOf(DOSE_UNITS, unit) ? { amount, unit } : null;

const readPk = (fields: Fields): PkParams | null => {
  const { absorption_half_life_h: absorption, elimination_half_life_h: elimination } = fields;
  const isKnown = absorption === 0 || isPositiveAmount(absorption);
  return isKnown && isPositiveAmount(elimination)
    ? { absorptionHalfLifeH: absorption, eliminationHalfLifeH: elimination }
    : null;
};
