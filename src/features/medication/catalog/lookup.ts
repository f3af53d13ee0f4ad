import type { PkParams } from '@native/gelto-core-rn';
import type { Language } from '@/i18n';
import { type Medication, RECURRENCE_KINDS, type RecurrenceKind } from '../records';
import type { CatalogRecord, LocalizedText, MedicationCatalog } from './model';

export const findRecord = (
  catalog: MedicationCatalog,
  catalogId: string | null,
): CatalogRecord | null => catalog.records.find(({ id }) => id === catalogId) ?? null;

/** What the estimated level is calculated from; null when the product has no estimate. */
export const chartParams = (
  catalogId: string | null,
  catalog: MedicationCatalog,
): PkParams | null => findRecord(catalog, catalogId)?.pk ?? null;

/** How a medication's schedule may repeat; a record that names nothing leaves every way open. */
export const allowedRecurrences = (record: CatalogRecord | null): readonly RecurrenceKind[] =>
  record && record.allowedRecurrences.length > 0 ? record.allowedRecurrences : RECURRENCE_KINDS;

/** How a new schedule repeats until the person says so: every week, where that is possible. */
export const firstRecurrence = (record: CatalogRecord | null): RecurrenceKind => {
  const allowed = allowedRecurrences(record);
  return allowed.includes('weekly') ? 'weekly' : (allowed[0] ?? 'weekly');
};

export const displayName = (
  { catalogId, customName }: Pick<Medication, 'catalogId' | 'customName'>,
  catalog: MedicationCatalog,
  language: Language,
): string => findRecord(catalog, catalogId)?.names[language] ?? customName ?? catalogId ?? '';

/** A folded text finds its own spelling with Persian or Arabic letters, joiners or none. */
export const foldForSearch = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[\u064A\u0649]/g, '\u06CC')
    .replace(/\u0643/g, '\u06A9')
    .replace(/[\u200B-\u200D\u2060\uFEFF]/g, '')
    .replace(/\s+/g, ' ')
    .trim();

export const matchesQuery = (record: CatalogRecord, query: string): boolean => {
  const wanted = foldForSearch(query);
  return [record.names, record.ingredient, record.manufacturer]
    .flatMap((text) => (text ? [text.en, text.fa] : []))
    .some((text) => foldForSearch(text).includes(wanted));
};

export type IngredientGroup = {
  readonly ingredient: LocalizedText | null;
  readonly records: readonly CatalogRecord[];
};

/** In order of first appearance; records without an ingredient come last. */
export const groupByIngredient = (records: readonly CatalogRecord[]): IngredientGroup[] => {
  const groups = new Map<string, CatalogRecord[]>();
  for (const record of records) {
    const key = record.ingredient?.en.trim().toLowerCase() ?? '';
    const group = groups.get(key);
    if (group) group.push(record);
    else groups.set(key, [record]);
  }
  const all = [...groups.values()].map((group) => ({
    ingredient: group[0]?.ingredient ?? null,
    records: group,
  }));
  return [...all.filter(({ ingredient }) => ingredient), ...all.filter((one) => !one.ingredient)];
};
