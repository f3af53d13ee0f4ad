/*
 * Checks that a person's data is gone from a phone after the account is deleted, and after
 * somebody else signs in. liveWith builds a full life on a real server and a browser profile on
 * disk: it seeds, signs in, waits for the sync and lets a reminder appear. Each test first proves
 * that the data can be found, then ends the account's stay, and looks for the same things in
 * tables, files, caches, browser storage and on screens. That first proof is essential, since a
 * search that finds nothing would otherwise pass for a clean phone.
 */
import fs from 'node:fs';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished, vi } from 'vitest';
import type { Database } from '@/data/database';
import { writeFirstName } from '@/data/first-name';
import { localKeysOf, setLocal } from '@/data/local-keys';
import { countPendingOps } from '@/data/sync';
import { KEPT_PICTURES_CACHE } from '@/platform/offline/kept-pictures';
import { MINUTE_MS } from '@/platform/time';
import { startScriptedModel } from '../server/ai/test-model';
import { SYNCED_TABLES } from '../server/sync/entities';
import { startTestServer, temporaryFolder } from '../server/test-server';
import { startDevice } from './support/browser';
import { listPrivateFiles, readDatabaseOf } from './support/database';
import { fillDiary, YEAR } from './support/diary';
import { fillTreatment } from './support/diary/doses';
import { trainEveryDay } from './support/diary/workouts';
import { WITHOUT_3D } from './support/garden';
import { goBackHome } from './support/logging';
import { keepRealClock } from './support/moment';
import {
  listPending,
  listShown,
  readBrowserDatabases,
  whereItIsNine,
} from './support/notifications';
import { allowNotifications, scriptSubscription } from './support/push';
import { seedOnboarded } from './support/seed';
import { chooseLocalAccount, signInFromSettings } from './support/sign-in';

keepRealClock();

/**
 * Eight minutes for a test. A single wait inside it has up to 90 seconds and looks again every
 * half second.
 */
const LONG_MS = 480_000;
const PATIENTLY = { timeout: 90_000, interval: 500 };

/**
 * Also the name of the local account she signs in with. These words are searched for as plain
 * text, so they must be unlikely to occur in anything the app brings along.
 */
const NAME = 'Shirin';
const TABLET = 'Heartleaf drops';
const HINT = 'A glass beside the easel would suit you today.';

/** Words that stand in her synced rows, or were written for her. */
const OF_ACCOUNT = [TABLET, HINT, 'Dry mouth', 'Slept badly', 'Sangak bread', 'abdomen_left'];

/** What the server releases to everybody. */
const SERVER_CACHES = [
  'badge_catalog_cache',
  'body_params_cache',
  'catalog_cache',
  'nutrition_params_cache',
];

/** What a running application writes for itself, also on a phone that nobody has used. */
const WRITTEN_ANEW = [
  'ai.offers',
  'care_call.offer',
  'nudges.zone',
  'push.last_open_date',
  'push.registration',
  'push.rules',
];

/**
 * Used in both directions: it must match home while she is there, and must not match it for
 * whoever comes next.
 */
const ON_HOME = /easel|refreshing|Heartleaf|\d kg|of 8|week \d|\d{3} days/;

/** A tap on home, the screen that it opens, and what that shows of her. */
const SCREENS: readonly (readonly [way: string, screen: string, hers: RegExp])[] = [
  ['tab-home', 'home-screen', ON_HOME],
  ['open-water', 'water-total', /[1-9]/],
  ['open-meals', 'diary-screen', /Greek yogurt|Sangak bread|Lentil soup|Walnuts/],
  ['open-sleep', 'sleep-screen', /Added by you/],
  ['open-checkin', 'symptoms-screen', /Nausea/],
  ['home-weight', 'body-screen', /\d kg/],
  ['streak-chip', 'badges-screen', /Earned on/],
  ['home-garden', 'garden-screen', /\d{3,} leaves/],
  ['tab-meds', 'medication-list', /Heartleaf/],
  ['tab-zizu', 'zizu-screen', /of 8 glasses/],
  ['tab-gym', 'gym-home', /dumbbell|in a row|[1-7] of 7/i],
];

it(
  'keeps nothing of a year of everything once the account is deleted',
  async () => {
    const { page, profile, read } = await liveWith(YEAR);
    // Counted before the deletion, so that the list of tables comes from the database and takes in
    // new ones by itself.
    const tables = read(countRows);
    // A new table is filled by the diary, or named here as one that holds nothing of a person.
    const personal = Object.keys(tables).filter(
      (name) =>
        ![...SERVER_CACHES, 'local_kv', 'oplog', 'preferences', 'sync_state'].includes(name),
    );
    expect(personal.filter((name) => tables[name] === 0)).toEqual([]);
    const hers = [NAME, ...OF_ACCOUNT, read(readSyncRow).user_id ?? ''];
    // The search must find every word now. Only then does its empty result after the deletion mean
    // anything.
    expect(findIn(listPrivateFiles(profile), hers)).toEqual(hers);
    await expect.poll(() => listCaches(page), PATIENTLY).toContain(KEPT_PICTURES_CACHE);
    // On this first round each screen has to show something of hers. The same patterns are used
    // for the second round at the end.
    await visitScreens(page, (look, shown) => expect.poll(look, PATIENTLY).toMatch(shown));
    // Remembered to show later that the phone keeps its own installation through the deletion.
    const installation = read(readKeys)['push.installation'];
    const secrets = await listSecrets(page);

    // One glass has not been sent yet.
    await page.route('**/v1/sync/**', (route) => route.abort());
    // The glass stays in the queue because its sync is refused, so the deletion meets an entry
    // that the server does not know.
    await press(page, 'tab-home', 'open-water-add', 'open-settings');
    await press(page, 'open-delete-account', 'confirm-delete-account');
    await page.getByTestId('welcome-screen').waitFor();
    await page.unrouteAll();

    // The welcome screen may be there before everything is cleared, so each of these is waited for
    // rather than read once.
    await expect.poll(() => listShown(page), PATIENTLY).toEqual([]);
    await expect.poll(() => listCaches(page), PATIENTLY).not.toContain(KEPT_PICTURES_CACHE);
    // Exactly one entry of the key store has to go; the others belong to the phone.
    await expect.poll(() => listSecrets(page), PATIENTLY).toHaveLength(secrets.length - 1);
    // Read from the bytes of the files, as SQLite can leave deleted rows in free pages where no
    // query would show them.
    await expect.poll(() => findIn(listPrivateFiles(profile), hers), PATIENTLY).toEqual([]);
    await expectNothingInBrowser(page, hers);
    read((db) => {
      expect(filledOf(db, [...personal, 'oplog'])).toEqual([]);
      const keys = readKeys(db);
      // Whatever is left must be a key of the device or one that the app writes anew. A new key of
      // neither kind fails the test.
      const kept: string[] = [...localKeysOf('device'), ...WRITTEN_ANEW];
      expect(Object.keys(keys).filter((key) => !kept.includes(key))).toEqual([]);
      expect(keys).toMatchObject({
        installed_at: '2025-01-01T08:00:00.000Z',
        'push.installation': installation,
        'scene3d.quality.garden': QUALITY,
      });
      // The row stays and is emptied, so that a later sign-in starts from the beginning and not
      // from her cursor.
      expect(readSyncRow(db)).toMatchObject({ user_id: null, cursor: null, last_pull_at: null });
      expect(db.all('SELECT theme FROM preferences')).toEqual([{ theme: 'dark' }]);
    });

    // The page has not been loaded again: what it still held in memory would show now.
    await press(page, 'welcome-have-account', 'adult-check');
    // Signing in under her name again also shows that the server has nothing of hers to send back.
    await chooseLocalAccount(page, NAME);
    await visitScreens(page, async (look, shown) => {
      // What lies below the window is drawn a moment later.
      await page.waitForTimeout(300);
      expect(await look()).not.toMatch(shown);
    });
  },
  LONG_MS,
);

it(
  'leaves and sends nothing of one account when another signs in, but for a withdrawal',
  async () => {
    const { page, profile, model, read } = await liveWith(14);
    const { user_id: userId } = read(readSyncRow);
    const synced = SYNCED_TABLES.map(({ table }) => table);
    // Each synced table must hold something, or finding it empty later would say nothing about it.
    expect(read((db) => filledOf(db, synced))).toEqual(synced);

    // A glass and a withdrawal do not reach the server before she signs out.
    await page.route('**/v1/sync/**', (route) => route.abort());
    await press(page, 'open-water-add');
    await page.getByText('Ahh, refreshing!').waitFor();
    await press(page, 'open-settings', 'open-section-nutrition');
    await press(page, 'settings-photos', 'consent-switch');
    // Both conditions must hold for the same element. The consent has to be given before its
    // withdrawal is blocked, or there would be nothing to withdraw.
    await page
      .getByTestId('consent-switch')
      .and(page.getByRole('switch', { checked: true }))
      .waitFor();
    // The withdrawal fails at the server, and the alert confirms that it has been tried.
    await page.route('**/v1/me/consents/**', (route) => route.abort());
    await press(page, 'consent-switch');
    await page.getByTestId('scan-consent-screen').getByRole('alert').waitFor();
    await backTo(page, 'settings-nutrition');
    await backTo(page, 'settings-screen');
    await press(page, 'sign-out');
    await page.getByTestId('open-sign-in').waitFor();
    // The network is free again before the other person signs in, so anything of hers that the app
    // still tried to send would go out and be recorded below.
    await page.unrouteAll();

    const unsent = read(countPendingOps);
    const sent: string[] = [];
    page.on('request', (request) => {
      sent.push(`${request.method()} ${request.url()} ${request.postData() ?? ''}`);
    });
    await press(page, 'open-sign-in');
    // The first answer is no and must leave everything as it was: the question comes again on the
    // second round, with the same owner and the same number of unsent entries. Yes then gives them
    // up.
    for (const answer of ['no', 'yes']) {
      await chooseLocalAccount(page, 'Omid');
      await page
        .getByTestId('entries-at-stake')
        .getByText('1 entry is only on this phone')
        .waitFor();
      expect(read((db) => [readSyncRow(db).user_id, countPendingOps(db)])).toEqual([
        userId,
        unsent,
      ]);
      await press(page, `entries-at-stake-${answer}`);
    }
    await page.getByTestId('this-session').waitFor();
    // Waits until the database belongs to another user and the pending backfill is gone. Looking
    // at the tables earlier could find them empty merely because the change was under way.
    await expect
      .poll(() => read((db) => [readSyncRow(db).user_id, readKeys(db)[BACKFILL]]), PATIENTLY)
      .toEqual([expect.not.stringMatching(`${userId}`), undefined]);
    read((db) => {
      expect(filledOf(db, [...synced, 'food_cache', 'oplog'])).toEqual([]);
      const keys = readKeys(db);
      // Today's workout is planned anew at once, for whoever is there.
      const left = localKeysOf('account').filter(
        (key) => keys[key] && key !== 'workouts.day_plans',
      );
      expect(left).toEqual([]);
      // Her withdrawal is the one thing that stays, under her own id. The name is given in an
      // array because a string with dots would be read as a path.
      expect(keys).toHaveProperty([`ai.withdrawn.ai_food_scan.${userId}`]);
    });
    await expect.poll(() => listShown(page), PATIENTLY).toEqual([]);
    await expect.poll(() => findIn(listPrivateFiles(profile), OF_ACCOUNT), PATIENTLY).toEqual([]);
    await expectNothingInBrowser(page, OF_ACCOUNT);

    await backTo(page, 'home-screen');
    expect(await page.getByTestId('home-screen').ariaSnapshot()).not.toMatch(ON_HOME);

    // He is asked for his own consent. Her workouts and nights give the model nothing to hear of.
    const asked = model.asked.length;
    await turnHintsOn(page);
    await expect.poll(() => read(readKeys)['hints.today'], PATIENTLY).toContain('local');
    expect(model.asked).toHaveLength(asked);
    // Covers all requests since the listener was added: none carries an entity in its body, and
    // none is a DELETE.
    expect(sent.filter((request) => /"entity"|^DELETE/.test(request))).toEqual([]);
  },
  LONG_MS,
);

/**
 * Constants and helpers stand below the tests that use them, which works because the tests run
 * after the whole module has been evaluated.
 */
const BACKFILL = 'gamification.backfill_pending';
const QUALITY = '{"level":3,"at":"2025-01-01T08:00:00.000Z"}';

/** On home, signed in and synced, with a hint written for her and a dose reminder on the screen. */
const liveWith = async (days: number) => {
  const { nine, TZ } = whereItIsNine();
  // The diary ends on the phone's today, which need not be this machine's.
  vi.stubEnv('TZ', TZ);
  onTestFinished(() => void vi.unstubAllEnvs());
  // Each resource registers its own end as soon as it exists, so a failure further down still
  // releases those before it.
  const model = await startScriptedModel();
  onTestFinished(model.close);
  model.answer = () => ({ text: HINT });
  const clock = () => new Date();
  const server = await startTestServer({ appDir: 'dist/app', ai: model.service, clock });
  // A real folder on disk, as the tests later search the files that the browser has written there.
  const profile = temporaryFolder();
  const { page, kill } = await startDevice(profile, 'en-US', WITHOUT_3D, { TZ });
  onTestFinished(kill);
  await page.emulateMedia({ reducedMotion: 'reduce' });
  page.setDefaultTimeout(PATIENTLY.timeout);
  // Permission and subscription are arranged before the first load, so the app finds them when it
  // starts.
  await allowNotifications(page.context());
  await scriptSubscription(page.context());
  await seedOnboarded(page, server.url, (db) => {
    fillDiary(db, days);
    fillImports(db);
    trainEveryDay(db);
    writeFirstName(db, NAME);
    setLocal(db, 'scene3d.quality.garden', QUALITY);
    // A daily dose at nine whose reminder shows the name. That puts the name into the
    // notifications, where it can be searched for as well.
    fillTreatment(db, {
      days: 0,
      every: 1,
      medication: { catalogId: null, customName: TABLET, form: 'oral' },
      regimen: {
        timeOfDay: '09:00',
        timeZone: TZ,
        startDate: '2025-01-01',
        reminderShowsName: true,
      },
    });
  });
  // Ten minutes before the dose, which leaves time to sign in and turn on the hints. The jump
  // further down then crosses nine o'clock.
  await page.clock.install({ time: nine - 10 * MINUTE_MS });
  await page.goto(server.url);
  await press(page, 'open-settings');
  await signInFromSettings(page, NAME);
  await press(page, 'open-section-appearance');
  await press(page, 'theme-dark');
  await backTo(page, 'settings-screen');
  await backTo(page, 'home-screen');
  await turnHintsOn(page);
  await page.getByText(HINT).waitFor();

  const read = <Result>(reader: (db: Database) => Result) => readDatabaseOf(profile, reader);
  // Everything seeded must have reached the server, so that what is pending later is what the test
  // itself has added.
  await expect.poll(() => read(countPendingOps), PATIENTLY).toBe(0);
  // Notifications are shown through the service worker, so it has to be active before the reminder
  // falls due. The registration cannot be passed out of the page, hence the void.
  await page.evaluate(async () => void (await navigator.serviceWorker.ready));
  await page.clock.fastForward(10 * MINUTE_MS);
  await expect.poll(async () => JSON.stringify(await listShown(page)), PATIENTLY).toContain(TABLET);
  // After today's reminder has been shown, later ones are still planned, so the tests have both
  // kinds to clear.
  expect(JSON.stringify(await listPending(page))).toContain(TABLET);
  return { page, profile, model, read };
};

/** A browser has no health store, so the diary has nothing of one. */
const fillImports = (db: Database) => {
  // The values are bound by position. The second one serves twice in the night, as its end and as
  // the last column.
  const [bed, up] = ['2025-01-01T22:00:00.000Z', '2025-01-02T06:00:00.000Z'];
  db.run("INSERT INTO health_sleep VALUES ('health_connect', 'night', ?, ?, ?)", [bed, up, up]);
  db.run("INSERT INTO health_weight_imports VALUES ('health_connect', 'weight', 'entry', ?)", [up]);
};

const press = async (page: Page, ...testIds: string[]) => {
  for (const testId of testIds) {
    // Hidden screens can hold the same ids, so they are filtered out, and of the visible matches
    // the last is taken.
    await page.getByTestId(testId).filter({ visible: true }).last().press('Enter');
  }
};

const backTo = async (page: Page, screen: string) => {
  // The screen to return to must be covered first. If it still showed during the opening, the last
  // wait would pass at once and the next step would come too early. One main left means that the
  // upper screen has gone.
  await page.getByTestId(screen).waitFor({ state: 'hidden' });
  await press(page, 'header-back');
  await expect.poll(() => page.getByRole('main').count(), PATIENTLY).toBe(1);
  await page.getByTestId(screen).waitFor();
};

const turnHintsOn = async (page: Page) => {
  await press(page, 'hint-personal', 'consent-switch');
  await page
    .getByTestId('consent-switch')
    .and(page.getByRole('switch', { checked: true }))
    .waitFor();
  await backTo(page, 'home-screen');
};

const visitScreens = async (
  page: Page,
  check: (look: () => Promise<string>, hers: RegExp) => Promise<void>,
) => {
  // The order matters: the entries without tab- are opened from home, so tab-home comes first and
  // the other tabs last. A screen opened from home is left again, while a tab is simply replaced
  // by the next.
  for (const [way, screen, hers] of SCREENS) {
    await press(page, way);
    await page.getByTestId(screen).waitFor();
    await check(() => page.getByTestId(screen).ariaSnapshot(), hers);
    if (!way.startsWith('tab-')) await goBackHome(page, screen);
  }
};

/**
 * Table names are read from the schema, without SQLite's own, so the result covers tables that
 * nobody has listed here.
 */
const countRows = (db: Database): Record<string, number> =>
  Object.fromEntries(
    db
      .all<{ name: string }>(
        "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'",
      )
      .map(({ name }) => [name, db.all(`SELECT 1 FROM ${name}`).length]),
  );

const filledOf = (db: Database, tables: readonly string[]) => {
  const rows = countRows(db);
  // A name that is not in the schema gives undefined and counts as filled, so a renamed table
  // fails a check for emptiness instead of slipping through.
  return tables.filter((name) => rows[name] !== 0);
};

const readKeys = (db: Database): Record<string, string> =>
  Object.fromEntries(
    db
      .all<{ key: string; value: string }>('SELECT * FROM local_kv')
      .map((row) => [row.key, row.value]),
  );

/**
 * The row holds more columns than the type names, and the test of the deletion compares some of
 * those, too.
 */
const readSyncRow = (db: Database) =>
  db.all<{ user_id: string | null }>('SELECT * FROM sync_state')[0]!;

/** Those of the words that stand in the bytes of any of the files. */
const findIn = (files: readonly string[], words: readonly string[]) => {
  // The files are read as bytes, so databases and other binary files are searched like text. The
  // result keeps the order of the words, which lets it be compared with the whole list.
  const contents = files.map((file) => fs.readFileSync(file));
  return words.filter((word) => contents.some((bytes) => bytes.includes(word)));
};

const listCaches = (page: Page) => page.evaluate(() => caches.keys());

const listSecrets = async (page: Page) =>
  Object.keys((await readBrowserDatabases(page))['keystore/entries'] ?? {});

const expectNothingInBrowser = async (page: Page, words: readonly string[]) => {
  // Everything is joined into one string and searched at once. The words hold no quotes or
  // backslashes, so escaping them twice does not hide them.
  const stored = JSON.stringify([
    await readBrowserDatabases(page),
    await page.context().cookies(),
    await page.evaluate(() =>
      [localStorage, sessionStorage, history.state, location.href].map((each) =>
        JSON.stringify(each),
      ),
    ),
  ]);
  expect([...words, 'dose-', 'mealreminder-'].filter((word) => stored.includes(word))).toEqual([]);
  // Looks at the addresses in all caches. Pictures and the app's own files may stay, but no answer
  // under /v1/.
  const cached = await page.evaluate(async () => {
    const stores = await Promise.all((await caches.keys()).map((name) => caches.open(name)));
    const requests = await Promise.all(stores.map((store) => store.keys()));
    return requests.flat().map(({ url }) => new URL(url).pathname);
  });
  expect(cached.filter((address) => address.startsWith('/v1/'))).toEqual([]);
};
