import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { emitLocalDataCleared } from '@/data/account/local-data-signal';
import { onCareAction } from '@/data/care-actions';
import { dayOf } from '@/platform/time';
import { formOf, itemOf as typedItem, withAmount } from './add/manual-form';
import { loggedAtFor, weekKeys } from './diary/dates';
import {
  FoodLogNotFoundError,
  FoodLogValidationError,
  readDailyProtein,
  readDayIntake,
} from './diary/store';
import { RECENT_LIMIT, rememberFood } from './foods/cache';
import type { SearchCandidate } from './foods/candidates';
import { ZERO_NUTRIENTS } from './records';
import { foodOf, itemOf, logOf, openNutrition } from './test-nutrition';

beforeAll(() => void vi.stubEnv('TZ', 'Europe/Berlin'));
afterAll(() => void vi.unstubAllEnvs());

const hearCare = () => {
  const heard: unknown[] = [];
  onTestFinished(onCareAction((kind, detail) => heard.push([kind, detail])));
  return heard;
};

const names = (rows: SearchCandidate[]) =>
  rows.map((row) => (row.kind === 'food' ? row.food.nameEn : row.item.name));

test('a draft becomes one log, with the method of its first food', () => {
  const phone = openNutrition();
  const { service } = phone;
  const heard = hearCare();
  service.startDraft('dinner', '2026-03-31');
  service.addToDraft([itemOf({ name: 'Rice' })], 'voice', foodOf('Rice'));
  service.addToDraft(Array(24).fill(itemOf()), 'barcode');
  expect(service.addToDraft(Array(6).fill(itemOf()), 'search')).toBe(false);
  expect(service.addToDraft(Array(5).fill(itemOf()), 'search')).toBe(true);

  const log = service.getLog(service.saveDraft());
  expect(log).toMatchObject({
    loggedAt: phone.now,
    localDate: '2026-03-31',
    method: 'voice',
    items: { length: 30 },
  });
  expect(heard).toEqual([['food', { at: phone.now, localDate: '2026-03-31' }]]);
  expect(phone.syncRequests).toBe(1);
  expect(service.draftStore.getState()).toMatchObject({
    meal: 'dinner',
    entries: [],
    method: null,
  });
  expect(
    service
      .recentFoods()
      .map(({ key }) => key)
      .sort(),
  ).toEqual(['food:usda-Rice:rice', 'item:apple']);
});

test('an edit sends what changed, and the instant always with its day', () => {
  const { service, operations } = openNutrition();
  const id = service.createLog(logOf());
  const heard = hearCare();
  service.editDraft({ id, ...logOf() });
  service.setDraft({ meal: 'snack' });
  service.saveDraft();
  expect(service.updateLog(id, logOf({ meal: 'snack' }))).toBe(false);
  service.updateLog(id, logOf({ meal: 'snack', localDate: '2026-03-27' }));
  expect(operations().slice(1)).toEqual([
    { meal: 'snack' },
    { logged_at: logOf().loggedAt, local_date: '2026-03-27' },
  ]);
  expect(heard).toEqual([]);
});

test('a meal that is saved again lists none of its foods twice', () => {
  const { service } = openNutrition();
  const rice = foodOf('Rice');
  service.startDraft('lunch', '2026-04-01');
  service.addToDraft([itemOf({ name: 'Rice', foodId: rice.id })], 'search', rice);
  service.editDraft(service.getLog(service.saveDraft())!);
  service.saveDraft();
  expect(names(service.recentFoods())).toEqual(['Rice']);
});

test('an open meal keeps what another device has changed in it', () => {
  const { service } = openNutrition();
  const id = service.createLog(logOf());
  service.editDraft({ id, ...logOf() });
  const elsewhere = { items: [itemOf(), itemOf({ name: 'Tea' })], notes: 'With Sara' };
  service.updateLog(id, logOf({ ...elsewhere, meal: 'dinner' }));
  service.setDraft({ meal: 'snack' });
  expect(service.getLog(service.saveDraft())).toMatchObject({ ...elsewhere, meal: 'snack' });
});

test('two of a bar typed in for an earlier meal count as two', () => {
  const { service } = openNutrition();
  const energyOfTwo = () => {
    const { item, isTyped } = service.draftStore.getState().entries[0]!;
    return typedItem(withAmount(formOf(item), 2, isTyped), item).perPortion.energyKcal;
  };
  service.openDraft('lunch', '2026-04-01');
  service.addToDraft([itemOf({ name: 'Bar' })], 'manual');
  expect(energyOfTwo()).toBe(95);
  const log = service.getLog(service.saveDraft())!;
  service.editDraft(log);
  expect(energyOfTwo()).toBe(95);
  service.openDraft('dinner', '2026-04-01');
  service.addToDraft(log.items, 'search');
  expect(energyOfTwo()).toBe(190);
  service.editDraft(service.getLog(service.saveDraft())!);
  expect(energyOfTwo()).toBe(190);
});

test('a new meal that was left goes on where it is opened again, and is saved once', () => {
  const { service, operations } = openNutrition();
  const gathered = () => service.draftStore.getState().entries.map(({ item }) => item.name);
  service.openDraft('lunch', '2026-04-01');
  service.addToDraft([itemOf({ name: 'Rice' })], 'search');
  service.openDraft('lunch', '2026-04-01');
  expect(gathered()).toEqual(['Rice']);

  service.editDraft({ id: 'other', ...logOf() });
  service.openDraft('lunch', '2026-03-31');
  expect(gathered()).toEqual([]);
  // A suggestion begins anew, and is saved alone.
  service.startDraft('lunch', '2026-04-01');
  service.addToDraft([itemOf({ name: 'Soup' })], 'search');
  service.saveDraft();
  service.openDraft('lunch', '2026-04-01');
  expect(gathered()).toEqual(['Rice']);
  service.saveDraft();
  service.openDraft('lunch', '2026-04-01');
  expect([gathered(), operations().length]).toEqual([[], 2]);
});

test('a meal that became another one loses no food, and goes on where it was guessed', () => {
  const { service, clock } = openNutrition();
  const today = dayOf(clock());
  const gathered = () => service.draftStore.getState().entries.map(({ item }) => item.name);
  service.openDraft('lunch', today);
  service.addToDraft([itemOf({ name: 'Rice' })], 'search');
  service.openDraft('snack', today, true);
  service.setDraft({ meal: 'lunch' });
  service.addToDraft([itemOf({ name: 'Soup' })], 'search');
  service.openDraft('snack', today, true);
  expect(gathered()).toEqual(['Soup']);
  service.openDraft('snack', today);
  expect(gathered()).toEqual([]);

  const lunches = [1, 2].map(() => {
    service.openDraft('lunch', today);
    return service.getLog(service.saveDraft())?.items[0]?.name;
  });
  expect(lunches).toEqual(['Rice', 'Soup']);
});

test('a meal begun for today is one of the day of its first food', () => {
  const phone = openNutrition();
  const { service } = phone;
  const dayOfFood = () => {
    service.addToDraft([itemOf()], 'search');
    return service.getLog(service.saveDraft())?.localDate;
  };
  service.openDraft('breakfast', '2026-04-01');
  phone.now = '2026-04-02T06:00:00.000Z';
  expect(dayOfFood()).toBe('2026-04-02');
  service.openDraft('breakfast', '2026-04-01');
  phone.now = '2026-04-03T06:00:00.000Z';
  expect(dayOfFood()).toBe('2026-04-01');
  service.openDraft('dinner', '2026-04-03');
  service.addToDraft([itemOf()], 'search');
  phone.now = '2026-04-04T00:10:00.000Z';
  expect(dayOfFood()).toBe('2026-04-03');
});

test('another account finds nothing of the meal that was being put together', () => {
  const { service } = openNutrition();
  service.openDraft('snack', '2026-03-31');
  service.addToDraft([itemOf()], 'search');
  service.editDraft({ id: 'theirs', ...logOf({ notes: 'Felt sick' }) });
  emitLocalDataCleared();
  expect(JSON.stringify(service.draftStore.getState())).not.toMatch(/theirs|Apple|sick/);
  service.openDraft('snack', '2026-03-31');
  expect(service.draftStore.getState().entries).toEqual([]);
});

test('a save that fails keeps the draft, and a broken cache does not fail one', () => {
  const { service, db, operations } = openNutrition();
  const id = service.createLog(logOf());
  service.editDraft({ id, ...logOf() });
  service.deleteLog(id);
  const draft = service.draftStore.getState();
  expect(service.saveDraft).toThrow(FoodLogNotFoundError);
  expect(service.draftStore.getState()).toBe(draft);
  expect(() => service.createLog(logOf({ items: [] }))).toThrow(FoodLogValidationError);
  expect(operations()).toHaveLength(2);

  db.run('DROP TABLE food_cache');
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  service.setDraft({ editingLogId: null });
  expect(service.getLog(service.saveDraft())).toMatchObject(logOf());
});

test('the lunches of yesterday are repeated at noon of a day on which the clocks change', () => {
  const { service, clock } = openNutrition();
  for (const meal of ['lunch', 'lunch', 'dinner'] as const)
    service.createLog(logOf({ meal, notes: 'Spicy' }));
  expect(
    service.copyMeal('lunch', '2026-03-28', '2026-03-29', loggedAtFor('2026-03-29', clock())),
  ).toBe(2);
  expect(service.listDay('2026-03-29')).toMatchObject(
    Array(2).fill({ loggedAt: '2026-03-29T10:00:00.000Z', notes: null, method: 'search' }),
  );
  expect(loggedAtFor('2026-04-01', clock())).toBe(clock().toISOString());
});

test('a week begins on Monday, or on Saturday in the Jalali calendar', () => {
  expect(weekKeys('2026-01-04', 'gregorian')[0]).toBe('2025-12-29');
  expect(weekKeys('2026-01-04', 'jalali')[0]).toBe('2026-01-03');
  expect(weekKeys('2026-03-27', 'jalali')[6]).toBe('2026-03-27');
});

test('others read sums that are rounded once, and pass over an unreadable row', () => {
  const { service, db } = openNutrition();
  const third = itemOf({ perPortion: { ...ZERO_NUTRIENTS, proteinG: 0.1, fiberG: 2 } });
  service.createLog(logOf({ meal: 'snack', items: [third, third] }));
  service.createLog(logOf({ loggedAt: '2026-03-28T18:00:00.000Z', items: [third] }));
  service.createLog(logOf({ localDate: '2026-03-20' }));
  db.run("UPDATE food_logs SET items = '[' WHERE id = ?", [
    service.createLog(logOf({ localDate: '2026-03-21' })),
  ]);
  expect(readDailyProtein(db, ['2026-03-28', '2026-03-21', '2026-03-20'])).toEqual([
    { localDate: '2026-03-28', proteinG: 0.3 },
    { localDate: '2026-03-20', proteinG: 0.5 },
  ]);
  expect(readDayIntake(db, '2026-03-28')).toEqual({
    meals: ['lunch', 'snack'],
    lastLoggedAt: '2026-03-28T18:00:00.000Z',
    proteinG: 0.3,
    fiberG: 6,
  });
  expect(service.loggedDates()).toEqual(['2026-03-28', '2026-03-21', '2026-03-20']);
});

test('recent items name each food once, the latest day first', () => {
  const { service } = openNutrition();
  service.logItemAgain(itemOf({ name: 'apple' }), 'snack', '2026-03-28', '2026-03-28T10:00:00Z');
  service.createLog(logOf({ localDate: '2025-01-01', items: [itemOf(), itemOf({ name: 'Fig' })] }));
  expect(service.recentItems().map(({ name }) => name)).toEqual(['apple', 'Fig']);
});

test('remembered foods are found offline in spite of typing errors, and favourites are never dropped', () => {
  const phone = openNutrition();
  const { service, db, clock } = phone;
  const remember = (name: string, json?: object) => {
    phone.now = new Date(clock().getTime() + 1000).toISOString();
    return rememberFood(db, clock, foodOf(name, json));
  };
  service.setFavourite(remember('Chicken breast'), true);
  remember('Bread');
  remember('Chicken breast');
  for (let at = 1; at < RECENT_LIMIT; at += 1) remember(`${at}`);
  remember('Rice', { name_fa: 'برنج کته' });

  const found = ['rcie', 'chiken', 'برنج كته', 'bread', 'aq', '  '].map((query) =>
    names(service.offlineSearch(query)),
  );
  expect(found).toEqual([['Rice'], ['Chicken breast'], ['Rice'], ['Chicken breast'], [], []]);
  expect(names(service.recentFoods()).slice(0, 2)).toEqual(['Chicken breast', 'Rice']);
});
