import { CATALOG_DOCUMENT } from '@/features/medication/catalog/products';

type HalfLives = { absorption_half_life_h: number; elimination_half_life_h: number };

/**
 * How long the body takes, from the same product information as the records. It gives the half-life
 * of elimination, and the range of hours in which a dose reaches its highest level; the absorption
 * is the one that puts this highest level in the middle of the range.
 *
 * Tablets have none: about one part in a hundred of what is swallowed reaches the blood, which the
 * estimate does not know, so that it would be a hundred times too high.
 */
const HALF_LIVES: Readonly<Record<string, HalfLives>> = {
  // Highest after 1 to 3 days; gone by half in a week.
  'Semaglutide injectable': { absorption_half_life_h: 12, elimination_half_life_h: 168 },
  // Highest after 8 to 72 hours; gone by half in 5 days.
  'Tirzepatide injectable': { absorption_half_life_h: 10, elimination_half_life_h: 120 },
  // Highest after 8 to 12 hours; gone by half in 13 hours.
  'Liraglutide injectable': { absorption_half_life_h: 4.2, elimination_half_life_h: 13 },
};

export const medicationCatalog = {
  ...CATALOG_DOCUMENT,
  records: CATALOG_DOCUMENT.records.map((record) => ({
    ...record,
    pk: HALF_LIVES[`${record.ingredient.en} ${record.form}`] ?? null,
  })),
};
