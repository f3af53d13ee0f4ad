import {
  brandInArabicLetters,
  type CatalogRecord,
  findRecord,
  foldForSearch,
  type MedicationCatalog,
} from './catalog';
import type { Medication } from './records';

type Product = Pick<Medication, 'catalogId' | 'customName' | 'form'>;

/** Their doses may differ: a dose changes in the course of one treatment. */
export const isSameMedication = (a: Product, b: Product, catalog: MedicationCatalog): boolean => {
  if (a.catalogId !== null && b.catalogId !== null) return a.catalogId === b.catalogId;
  return a.form === b.form && brandOf(a, catalog) === brandOf(b, catalog);
};

/**
 * Whether one can come in the other's place. All products of the list are of one kind, of which nobody takes
 * two, and many add their own medication again when its dose is raised.
 */
export const canReplace = (
  one: Medication,
  other: Medication,
  catalog: MedicationCatalog,
): boolean =>
  one.id !== other.id &&
  ((one.catalogId !== null && other.catalogId !== null) || isSameMedication(one, other, catalog));

/** In English, of a product that the catalog knows; else the name as it was typed. */
const brandOf = ({ catalogId, customName }: Product, catalog: MedicationCatalog): string => {
  const typed = foldForSearch(customName ?? '');
  // Many also type what it is, or how strong: "Ozempic pen 0.5 mg".
  const words = [typed, ...typed.split(' ')].flatMap((word) => [word, brandInArabicLetters(word)]);
  const isTyped = (record: CatalogRecord) =>
    Object.values(record.names).some((name) => words.includes(brandIn(name, record)));
  const record = findRecord(catalog, catalogId) ?? catalog.records.find(isTyped);
  return record ? brandIn(record.names.en, record) : typed;
};

/** Without what tells products of one brand apart: "Rybelsus (round tablet)", "Wegovy tablet". */
const brandIn = (name: string, { presentations }: CatalogRecord): string => {
  const kinds = presentations.flatMap(({ names }) => Object.values(names).map(foldForSearch));
  const words = foldForSearch(name.replace(/\(.*\)/, '')).split(' ');
  return words.filter((word) => !kinds.includes(word)).join(' ');
};
