/*
 * Pins the limits of a meal, its exact stored form and how leniently it is read back. Drafts run
 * through `validateFoodLog`, and those without a fault must also survive `foodLogFields` and
 * `parseFoodLog`. The last test fixes the meal of each hour.
 */
import { expect, test } from 'vitest';
import {
  type FoodLogDraft,
  foodLogFields,
  itemToWire,
  mealForHour,
  parseFoodLog,
  validateFoodLog,
  ZERO_NUTRIENTS,
} from './records';
import { itemOf, logOf } from './test-nutrition';

const withItem = (fields: Parameters<typeof itemOf>[0]) => ({ items: [itemOf(fields)] });

// The values sit on the edges: 0.004 rounds to 0 but 0.005 to 0.01, and 1e308 becomes infinite
// when it is rounded. An apple emoji is two UTF-16 units, so 120 of them have a length of 240 and
// still fit.
test.each<[string, Partial<FoodLogDraft>, string[]]>([
  ['30 items', { items: Array(30).fill(itemOf()) }, []],
  ['31 items', { items: Array(31).fill(itemOf()) }, ['tooManyItems']],
  ['no item', { items: [] }, ['noItems']],
  ['120 wide letters', withItem({ name: ` ${'🍎'.repeat(120)} ` }), []],
  [
    'two blank names on no day',
    { localDate: '2026-02-29', items: [itemOf({ name: ' ' }), itemOf({ name: '' })] },
    ['date', 'name'],
  ],
  ['an amount that would be stored as 0', withItem({ amount: 0.004 }), ['amount']],
  ['the least amount', withItem({ amount: 0.005 }), []],
  ['no grams', withItem({ grams: 0 }), ['amount']],
  ['fat below 0', withItem({ perPortion: { ...ZERO_NUTRIENTS, fatG: -0.001 } }), ['nutrients']],
  [
    'fat that overflows',
    withItem({ perPortion: { ...ZERO_NUTRIENTS, fatG: 1e308 } }),
    ['nutrients'],
  ],
  ['a note too long by its blanks', { notes: `${'a'.repeat(499)}  ` }, ['notes']],
])('a meal with %s', (_, fields, faults) => {
  const log = logOf(fields);
  // The order counts: faults come in the order of the checks, each once. Two blank names therefore
  // give a single `name`, after `date`.
  expect(validateFoodLog(log)).toEqual(faults.map((fault) => `nutrition.errors.${fault}`));
  if (faults.length === 0) expect(parseFoodLog('id', foodLogFields(log))).not.toBeNull();
});

test('a meal is stored in UTC, trimmed and rounded', () => {
  const log = logOf({
    loggedAt: '2026-03-28T09:15:00+01:00',
    notes: '  ',
    ...withItem({ name: ' Tea ', amount: 1.234 }),
  });
  // 09:15 at +01:00 becomes 08:15 UTC, while the local date is stored as the draft gives it.
  expect(JSON.stringify(foodLogFields(log))).toBe(
    '{"logged_at":"2026-03-28T08:15:00.000Z","local_date":"2026-03-28","meal":"lunch","items":[{"food_id":null,"source":"manual","name":"Tea","amount":1.23,"unit":"serving","grams":null,"per_portion":{"energy_kcal":95,"protein_g":0.5,"carbs_g":0,"fat_g":0,"fiber_g":0},"estimate":false}],"method":"search","notes":null}',
  );
});

test("another device's meal may break a limit, but not the form of an item", () => {
  const read = (fields: object) =>
    parseFoodLog('id', {
      ...foodLogFields(logOf()),
      items: Array(31).fill({ ...itemToWire(itemOf()), ...fields }),
    });
  // Index 30 is the 31st item, so this also shows that reading does not cut the list at
  // `ITEMS_MAX`.
  expect(read({ name: '', grams: 0, source: 'new' })?.items[30]).toMatchObject({
    name: '',
    grams: null,
    source: null,
  });
  expect(read({ estimate: undefined })).toBeNull();
  expect(read({ per_portion: { energy_kcal: 1 } })).toBeNull();
});

test('every hour has its meal', () => {
  // One initial for each hour from 0 to 23, so the gaps at 16 to 17 and 22 to 4 show up as snacks.
  expect(Array.from({ length: 24 }, (_, hour) => mealForHour(hour)[0]).join('')).toBe(
    'sssssbbbbbblllllssddddss',
  );
});
