/*
 * Boots the whole container against a real local server and follows accounts through restarts,
 * several devices, sign-outs and a deletion. A phone is a database with a token store, and both
 * outlive the container, so disposing of it and booting again plays a restart. Stopping the sync
 * before a sign-in plays a page that ends too soon. Tests then sync the devices in turn and
 * compare what each one holds.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { openMemoryDatabase } from '@/data/database/node';
import { setLocal } from '@/data/local-keys';
import { createMemoryTokenStore } from '@/data/session';
import { type ColumnType, readSyncState } from '@/data/sync';
import { signInAs } from '@/data/sync/test-phone';
import { type BodySettings, readBodySettings } from '@/features/body';
import { readScheduleSnapshot } from '@/features/medication';
import type { MedicationDraft, RegimenDraft } from '@/features/medication/records';
import { listDoseLogs, listMedications } from '@/features/medication/store';
import { DAILY, MONDAYS, PEN, TABLET, taken } from '@/features/medication/test-medication';
import { noteAsked, takeQuestion } from '@/features/reminders/permission-question';
import { browserHealthClient } from '@/platform/health';
import { appLinks } from '@/platform/links';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { type RunningServer, startServer } from '../../../server/start';
import { ENTITIES, SYNCED_TABLES } from '../../../server/sync/entities';
import { appConfig } from './config';
import { createAppServices } from './create-services';
import type { AppDeps } from './deps';

let server: RunningServer;
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'services-'));
// One server serves all tests in this file, so each test signs in under account names of its own.
beforeAll(async () => {
  server = await startServer({ dataDir: folder, local: true });
});
// The server is closed first, because its data lies in the folder that is removed.
afterAll(async () => {
  await server.close();
  fs.rmSync(folder, { recursive: true, force: true });
});

/**
 * The database and the token store are made outside boot, so a second boot finds what the first
 * one left. Ports given to boot replace the defaults, as they are spread last.
 */
const createPhone = () => {
  const db = openMemoryDatabase();
  const tokenStore = createMemoryTokenStore();
  const boot = (ports: Partial<AppDeps> = {}) =>
    createAppServices({
      db,
      tokenStore,
      fetch,
      clock: systemClock,
      randomBytes: secureRandomBytes,
      config: { ...appConfig, apiBaseUrl: server.url },
      platform: 'android',
      defaultLanguage: 'en',
      shareDevice: null,
      // A phone that never says which link has opened the application must not hold up its start.
      links: { ...appLinks, initialUrl: () => new Promise(() => {}) },
      ...ports,
    });
  return { db, tokenStore, boot };
};

it('carries an account through restarts, another device, sign-out and deletion', async () => {
  const phone = createPhone();
  const first = phone.boot();
  expect(first.authStore.getState()).toEqual({ status: 'loading' });
  await first.start();
  expect(first.authStore.getState()).toEqual({ status: 'signed_out', revoked: false });
  first.preferences.set('theme', 'dark');
  first.completeOnboarding();
  await first.session.signIn(await signInAs(server.url, 'sara', 'phone'));
  await first.sync.request('foreground');
  const { deviceId, userId } = readSyncState(phone.db);
  first.dispose();

  // Onboarding is known before start() has run, so the first screen need not wait for the session
  // to load.
  const again = phone.boot();
  expect(again.shellStore.getState().onboarded).toBe(true);
  await again.start();
  expect(again.authStore.getState()).toEqual({ status: 'signed_in', userId });
  expect(readSyncState(phone.db).deviceId).toBe(deviceId);

  const other = createPhone().boot();
  await other.start();
  await other.session.signIn(await signInAs(server.url, 'sara', 'tablet'));
  await other.sync.request('foreground');
  expect(other.preferences.store.getState().effective.theme).toBe('dark');
  other.dispose();

  await again.auth.deleteAccount();
  expect(again.authStore.getState()).toMatchObject({ status: 'signed_out' });
  // The deletion takes the phone back to before its onboarding and drops the token, but the theme
  // stays as it was.
  expect(again.shellStore.getState()).toMatchObject({ onboarded: false, erased: 1 });
  expect(again.preferences.store.getState().effective.theme).toBe('dark');
  expect(phone.tokenStore.current()).toBeNull();
  again.dispose();
});

// Each row holds what the account had, a weight logged there, and what both devices must end with.
// An account that has a weight of 99 but no start weight keeps the start weight empty: 84 from the
// journey would not be its first.
it.each<[string, Partial<BodySettings>, number | null, Partial<BodySettings>]>([
  ['new', {}, null, { heightCm: 170, startWeightKg: 84 }],
  ['filled', { heightCm: 163, startWeightKg: 104 }, 99, { heightCm: 163, startWeightKg: 104 }],
  ['weights-only', {}, 99, { heightCm: 170, startWeightKg: null }],
])('lets the welcome journey fill only what a %s account lacks', async (name, had, kg, ends) => {
  const [old, fresh] = [createPhone(), createPhone()];
  const before = old.boot();
  await before.session.signIn(await signInAs(server.url, name, 'old'));
  before.body.setSettings(had);
  if (kg) before.body.logWeight(kg);
  await before.sync.request('foreground');

  const journey = fresh.boot();
  journey.body.setSettings({ sex: 'female', heightCm: 170 });
  // The second weight stands for a step back in the journey: 84 replaces 70 as the start weight.
  for (const weightKg of [70, 84]) journey.body.logFirstWeight(weightKg);
  journey.body.setSettings({ goalWeightKg: 75 });
  // The page ends between the sign-in and its first sync.
  journey.sync.dispose();
  await journey.session.signIn(await signInAs(server.url, name, 'fresh'));
  journey.dispose();
  const after = fresh.boot();
  await after.start();

  // The restarted phone syncs first and sends what the journey has filled in, so the older one
  // receives it at its own sync.
  for (const { sync, dispose, body } of [after, before]) {
    await sync.request('foreground');
    expect(readBodySettings(body.db)).toMatchObject({ ...ends, sex: 'female', goalWeightKg: 75 });
    dispose();
  }
});

const OWN = { ...PEN, catalogId: null, customName: 'My pen' };
const FRIDAYS: RegimenDraft = { ...DAILY, recurrence: { kind: 'weekly', weekdays: ['fri'] } };

/**
 * The medication that the account already has and its schedule, if there is one; null is an
 * account without any.
 */
type Had = [MedicationDraft, RegimenDraft | null] | null;

// Each ends in the schedules that remind, and the number of medications.
it.each<[string, Had, MedicationDraft[], RegimenDraft[], number]>([
  ['the same', [PEN, MONDAYS], [{ ...PEN, doseAmount: 1 }], [MONDAYS], 1],
  ['its own name', [OWN, MONDAYS], [{ ...OWN, customName: 'my  PEN' }], [MONDAYS], 1],
  ['its name typed', [PEN, MONDAYS], [{ ...OWN, customName: 'ozempic' }], [MONDAYS], 1],
  ['no schedule', [PEN, null], [PEN], [FRIDAYS], 1],
  ['an archived one', [{ ...PEN, active: false }, MONDAYS], [PEN], [FRIDAYS], 2],
  ['another one', [TABLET, DAILY], [PEN], [DAILY, FRIDAYS], 2],
  ['none, walked twice', null, [PEN, PEN], [FRIDAYS], 1],
])('reminds once after a journey into an account with %s', async (name, had, made, ends, count) => {
  // Makes an account name of the title: 'none, walked twice' becomes 'none-walked-twice'.
  const account = name.replace(/\W+/g, '-');
  const [old, fresh] = [createPhone(), createPhone()];
  const before = old.boot();
  await before.session.signIn(await signInAs(server.url, account, 'old'));
  const own = had && before.medication.createMedication(had[0]);
  if (own && had[1]) before.medication.saveRegimen(own, had[1]);
  const logs = own ? [before.medication.logDose(taken(own, null))] : [];
  await before.sync.request('foreground');

  const journey = fresh.boot();
  const ids = made.map((draft) => journey.medication.createMedication(draft));
  // Each draft gets the Friday schedule. Where the account has the same active medication with a
  // schedule, its own Mondays win; where that one has no schedule, the Fridays fill the gap. Names
  // are matched without regard to case or repeated spaces, so 'my  PEN' is 'My pen'.
  for (const id of ids) journey.medication.saveRegimen(id, FRIDAYS);
  // A dose is logged, and the page ends, before the first sync.
  journey.sync.dispose();
  // Marks the question as asked in one case, to show that it is not put a second time.
  const hasAsked = name === 'another one';
  if (hasAsked) noteAsked(fresh.db);
  await journey.session.signIn(await signInAs(server.url, account, 'fresh'));
  journey.completeOnboarding();
  // Logged on the journey's own medication, which may give way to that of the account. The dose
  // must then be found under the one that is kept.
  logs.push(journey.medication.logDose(taken(ids[0]!, '2026-06-05T09:00:00.000Z')));
  journey.dispose();
  const after = fresh.boot();
  await after.start();
  // The account's own schedules come to a phone that never asked whether it may remind of them.
  const isReminded = had?.[0].active === true && had[1] !== null;
  // The question is due if the account brings an active medication with a schedule and the phone
  // has not asked yet. An archived one, or one without a schedule, gives no cause for it.
  expect(takeQuestion(fresh.db, 'undetermined')).toBe(isReminded && !hasAsked);

  for (const { sync, dispose, medication } of [after, before]) {
    await sync.request('foreground');
    const reminded = readScheduleSnapshot(medication.db).items;
    expect(reminded.map(({ regimen }) => regimen.recurrence)).toEqual(
      ends.map(({ recurrence }) => recurrence),
    );
    const all = listMedications(medication.db);
    expect(all).toHaveLength(count);
    if (had) expect(all).toContainEqual({ ...had[0], id: own });
    const shown = all.flatMap(({ id }) => listDoseLogs(medication.db, id));
    // Both lists are sorted because the order of the doses does not matter here, only that none is
    // lost or doubled.
    expect(shown.map(({ id }) => id).sort()).toEqual(logs.sort());
    dispose();
  }
});

it('reminds once of what was added before the account had arrived', async () => {
  const [old, fresh] = [createPhone(), createPhone()];
  const before = old.boot();
  await before.session.signIn(await signInAs(server.url, 'hasty', 'old'));
  const own = before.medication.createMedication(PEN);
  before.medication.saveRegimen(own, MONDAYS);
  await before.sync.request('foreground');

  const hasty = fresh.boot();
  // Signed in, and home still shows no medication.
  hasty.sync.dispose();
  await hasty.session.signIn(await signInAs(server.url, 'hasty', 'fresh'));
  hasty.completeOnboarding();
  // One that the account has, and one for the morning and for the evening that it has not.
  for (const draft of [PEN, TABLET, TABLET]) {
    // The pen merges into the account's own and takes over its Mondays. The two tablets are alike
    // but the account has none, so both stay, each with its daily schedule.
    hasty.medication.saveRegimen(hasty.medication.createMedication(draft), DAILY);
  }
  hasty.dispose();
  const after = fresh.boot();
  await after.start();
  // Added after the account has arrived, so it is not merged. It has no schedule and thus raises
  // the number of medications but not that of the reminders.
  after.medication.createMedication(PEN);

  for (const { sync, dispose, medication } of [after, before]) {
    await sync.request('foreground');
    const reminded = readScheduleSnapshot(medication.db).items;
    expect(reminded.map(({ regimen }) => regimen.recurrence)).toEqual(
      [MONDAYS, DAILY, DAILY].map(({ recurrence }) => recurrence),
    );
    const all = listMedications(medication.db);
    expect(all).toContainEqual({ ...PEN, id: own });
    // The last one was added on purpose.
    expect(all).toHaveLength(4);
    dispose();
  }
});

it('keeps one medication of two journeys that end in the same account at once', async () => {
  const phones = [createPhone(), createPhone()].map(({ boot }) => boot());
  for (const { medication } of phones) {
    medication.saveRegimen(medication.createMedication(PEN), FRIDAYS);
  }
  // Signing in together lets both first syncs overlap, when neither phone can count on seeing the
  // other's medication yet.
  await Promise.all(
    phones.map(async ({ session, completeOnboarding, sync }, index) => {
      await session.signIn(await signInAs(server.url, 'side-by-side', `phone ${index}`));
      completeOnboarding();
      await sync.request('foreground');
    }),
  );
  // Each phone syncs twice, in turn. What the second one sends in the first round reaches the
  // first one in the next.
  for (const { sync } of [...phones, ...phones]) await sync.request('foreground');
  for (const { medication, dispose } of phones) {
    expect(readScheduleSnapshot(medication.db).items).toHaveLength(1);
    expect(listMedications(medication.db)).toHaveLength(1);
    dispose();
  }
});

it('keeps every kind of record that the account holds', async () => {
  const { db, boot } = createPhone();
  const services = boot();
  await services.start();
  const session = await services.session.signIn(await signInAs(server.url, 'mina', 'phone'));
  // One value for each column type, none of them null, so a column that got lost on the way can be
  // told from one that arrived.
  const values: Record<ColumnType, unknown> = {
    text: 'x',
    real: 1.5,
    integer: 1,
    boolean: true,
    json: [],
  };
  const ops = [...ENTITIES].map(([entity, { fields, onlyId }]) => ({
    op_id: services.newId(),
    entity,
    entity_id: onlyId ?? services.newId(),
    kind: 'upsert',
    fields: Object.fromEntries([...fields].map(([name, type]) => [name, values[type]])),
    client_ts: services.clock().toISOString(),
    schema_version: 1,
  }));
  // Pushed past the client and under another device id, so the phone has to pull these records
  // like those of a second device.
  await fetch(`${server.url}/v1/sync/push`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${session.accessToken}`,
    },
    body: JSON.stringify({ device_id: 'tablet', ops }),
  });
  await services.sync.request('foreground');
  for (const { table, columns } of SYNCED_TABLES) {
    // Columns a and b give 'a IS NULL OR b IS NULL', which is 0 when both arrived and 1 when one
    // is empty. Together with the count it asks for one complete row in each table.
    const missing = columns.map(({ name }) => `${name} IS NULL`).join(' OR ');
    expect(db.all(`SELECT count(*) AS n, ${missing} AS missing FROM ${table}`), table).toEqual([
      { n: 1, missing: 0 },
    ]);
  }
  services.dispose();
});

it('subscribes once, catches up at each return, and leaves nothing subscribed', async () => {
  const { db, boot } = createPhone();
  const listeners: unknown[] = [];
  // Stopping a subscription takes its listener off the list again, so an empty list proves that
  // none is left.
  const subscribe = (listener: unknown) => {
    listeners.push(listener);
    return () => void listeners.splice(listeners.indexOf(listener), 1);
  };
  const onActive: (() => void)[] = [];
  const asked = new Set<string>();
  let hours = 0;
  const services = boot({
    clock: () => new Date(Date.now() + hours * 3_600_000),
    fetch: (url, init) => {
      asked.add(new URL(url).pathname);
      return fetch(url, init);
    },
    links: { ...appLinks, initialUrl: async () => null, subscribe },
    subscribeForeground: (listener) => {
      onActive.push(listener);
      return subscribe(listener);
    },
    healthClient: {
      ...browserHealthClient,
      // Health data looks available and permitted, with no records in it. The test needs to see
      // that it is asked, not what it answers.
      initialize: async () => true,
      status: async () => 'available',
      grantedPermissions: async () =>
        ['SleepSession', 'Weight'].map((recordType) => ({ accessType: 'read', recordType })),
      readRecords: async (type) => {
        asked.add(type);
        return { records: [] };
      },
    },
  });
  for (const area of ['sleep', 'body'] as const) setLocal(db, `${area}.health_import_enabled`, '1');
  const careEvents = () =>
    db.all('SELECT kind FROM care_event ORDER BY id').map(({ kind }) => kind);
  // Waits until the four sources were asked, then for the work itself to end. Without that, a late
  // request could slip into the next round after the set is cleared.
  const catchesUp = async () => {
    const wanted = ['SleepSession', 'Weight', '/v1/ai', '/v1/catalog/badges'];
    await vi.waitFor(() => expect([...asked]).toEqual(expect.arrayContaining(wanted)), 20_000);
    await Promise.all([
      services.sleep.refresh(),
      services.body.importFromHealth(),
      services.gamification.refreshCatalog(),
    ]);
    asked.clear();
  };
  expect([listeners, [...asked], careEvents()]).toEqual([[], [], []]);

  await services.start();
  const subscribed = [...listeners];
  await services.start();
  expect(listeners).toEqual(subscribed);
  await catchesUp();

  // Two hours on, the badge catalog no longer counts as fresh, so the return asks for it again and
  // notes another opening.
  hours = 2;
  for (const listener of onActive) listener();
  await catchesUp();
  services.body.logWeight(80);
  expect(careEvents()).toEqual(['app_open', 'app_open', 'weight']);

  // The weight can still be saved afterwards, but with the listeners gone it leaves no fourth
  // event.
  services.dispose();
  services.body.logWeight(79);
  expect([listeners, careEvents().length]).toEqual([[], 3]);
}, 60_000);

it('keeps the data, and says why, when another device has ended the session', async () => {
  const [phone, tablet] = [createPhone().boot(), createPhone().boot()];
  const { sessionId } = await phone.session.signIn(await signInAs(server.url, 'nina', 'phone'));
  await tablet.session.signIn(await signInAs(server.url, 'nina', 'tablet'));
  await phone.sync.request('foreground');
  await tablet.accountApi.revokeSession(sessionId);
  // Changed while the session is already ended elsewhere, so the phone cannot send it. It has to
  // survive the sign-out and reach the tablet after the next sign-in.
  phone.body.setSettings({ heightCm: 170 });
  await phone.sync.request('foreground');
  await vi.waitFor(() =>
    expect(phone.authStore.getState()).toEqual({ status: 'signed_out', revoked: true }),
  );
  expect(phone.syncStore.getState()).toEqual({ state: 'idle', lastSyncedAt: null });

  await phone.session.signIn(await signInAs(server.url, 'nina', 'phone'));
  for (const { sync, dispose, body } of [phone, tablet]) {
    await sync.request('foreground');
    expect(readBodySettings(body.db).heightCm).toBe(170);
    dispose();
  }
});

it('starts nothing any more once it was disposed of', async () => {
  const phone = createPhone();
  const services = phone.boot();
  const started = services.start();
  // Disposed of while the start is still running. Its remaining steps must not change the state,
  // which therefore stays at loading.
  services.dispose();
  await started;
  expect(services.authStore.getState()).toEqual({ status: 'loading' });
});
