import { expect, it, vi } from 'vitest';
import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { NO_PENDING, pendingOps } from '@/data/sync';
import {
  createPreferencesService,
  createPreferencesSyncStore,
  PREFERENCES_ENTITY_ID,
  type Preferences,
} from '.';

const open = (defaultLanguage: Preferences['language'] = 'fa') => {
  const db = openMemoryDatabase();
  migrate(db);
  let ids = 0;
  const onLocalChange = vi.fn();
  const service = createPreferencesService({
    db,
    newId: () => `op-${++ids}`,
    clock: () => new Date(0),
    defaultLanguage,
    onLocalChange,
  });
  return { db, service, onLocalChange, effective: () => service.store.getState().effective };
};

it('lets digits and calendar follow the language until they are set', () => {
  const { service, effective } = open();
  expect(effective()).toMatchObject({
    language: 'fa',
    theme: 'system',
    digits: 'persian',
    calendar: 'jalali',
    haptics: true,
    sound: false,
    confetti: true,
    companion_animal: 'panda',
    companion_accessory: null,
  });
  service.set('digits', 'persian');
  service.set('language', 'en');
  expect(effective()).toMatchObject({ digits: 'persian', calendar: 'gregorian' });
  expect(service.store.getState().explicit).toEqual({ language: 'en', digits: 'persian' });
});

it('records each real change once, and a cleared accessory as null', () => {
  const { db, service, onLocalChange } = open();
  service.set('theme', 'dark');
  service.set('theme', 'dark');
  service.set('companion_accessory', null);
  service.set('companion_accessory', 'scarf');
  service.set('companion_accessory', null);
  expect(pendingOps(db, 9).map((op) => [op.entity_id, op.fields])).toEqual([
    [PREFERENCES_ENTITY_ID, { theme: 'dark' }],
    [PREFERENCES_ENTITY_ID, { companion_accessory: 'scarf' }],
    [PREFERENCES_ENTITY_ID, { companion_accessory: null }],
  ]);
  expect(onLocalChange).toHaveBeenCalledTimes(3);
});

it.each([
  ['language', null],
  ['haptics', 1],
  ['theme', 'blue'],
  ['toString', 'x'],
])('refuses %s = %s and leaves everything as it was', (field, value) => {
  const { db, service } = open();
  expect(() => service.set(field as 'theme', value as 'dark')).toThrow(
    `Invalid value for preference ${field}`,
  );
  expect(pendingOps(db, 9)).toEqual([]);
});

it('takes pulled values, and falls back to the default for one it does not know', () => {
  const { db, service, effective } = open();
  const store = createPreferencesSyncStore(service.reload);
  const pull = (server_seq: number, fields: Record<string, unknown>) => {
    const change = { entity: 'preferences', entity_id: PREFERENCES_ENTITY_ID, kind: 'upsert' };
    store.applyRemote(db, PREFERENCES_ENTITY_ID, [{ ...change, server_seq, fields }], NO_PENDING);
    store.onChanged?.();
  };
  pull(4, { theme: 'dark', sound: true });
  expect(effective()).toMatchObject({ theme: 'dark', sound: true });
  pull(5, { theme: 'sepia' });
  expect(effective()).toMatchObject({ theme: 'system', sound: true });
  pull(4, { theme: 'light' });
  expect(effective().theme).toBe('system');

  store.clearAccountData(db);
  expect(db.all('SELECT sound, field_seq FROM preferences')).toEqual([
    { sound: 1, field_seq: '{}' },
  ]);
});
