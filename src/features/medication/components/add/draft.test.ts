/*
 * Checks how a draft passes from start through a choice to what is validated and stored.
 */
import { expect, test } from 'vitest';
import { BUNDLED_CATALOG, findRecord } from '../../catalog';
import { PEN } from '../../test-medication';
import { chooseRecord, missingIn, startDraft, toMedicationDraft } from './draft';

/**
 * The tests need this record to exist in the bundled catalog.
 */
const record = findRecord(BUNDLED_CATALOG, PEN.catalogId);
const saved = { ...PEN, id: 'm1' };

test('the dose of one product is never kept for the next', () => {
  // Even choosing the same product again empties the dose; the unit goes unmentioned because a
  // catalog id is set.
  const draft = chooseRecord(startDraft(saved), record);
  expect(missingIn(toMedicationDraft(draft, record, null))).toEqual(['medication.errors.dose']);
});

test('a medication that left the catalog takes a name, and keeps it when the catalog is back', () => {
  // The null record below stands for the catalog's gap, so the typed name is taken.
  const named = { ...startDraft(saved), customName: 'My pen' };
  const stored = toMedicationDraft(named, null, saved);
  expect(stored).toMatchObject({ catalogId: PEN.catalogId, customName: 'My pen' });
  const again = { ...saved, customName: 'My pen' };
  expect(toMedicationDraft(startDraft(again), record, again)).toEqual(stored);
});

test('a name from the welcome journey still asks for its form', () => {
  // Without a catalog id the unit is asked for too.
  const draft = startDraft(null, { customName: 'Metformin' });
  expect(missingIn(toMedicationDraft(draft, null, null))).toEqual([
    'medication.errors.form',
    'medication.errors.dose',
    'medication.errors.unit',
  ]);
});
