/*
 * Runs the whole application container against a test server and checks how logged care turns into
 * activity days, badges and streaks. A write in a feature announces a care action, the rewards
 * service flags the day concerned, and that change enters the operation log for sync and may earn
 * a badge to celebrate. Each phone made here has a clock that the test moves, so dates and time
 * zones can be tried without waiting. Where a container is not started, no listener runs and the
 * test records the action by hand.
 */
import { assertBadgeArt } from '@design/companion/core';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { CARE_ACTION_KINDS, onCareAction } from '@/data/care-actions';
import { openMemoryDatabase } from '@/data/database/node';
import type { Fetch } from '@/data/http';
import { setLocal } from '@/data/local-keys';
import { createMemoryTokenStore } from '@/data/session';
import { signInAs } from '@/data/sync/test-phone';
import { criterionText } from '@/features/gamification/format';
import { ACTIVITY_FLAGS } from '@/features/gamification/records';
import { createGamificationService } from '@/features/gamification/service';
import * as store from '@/features/gamification/store';
import { addWaterEntry } from '@/features/hydration/store';
import type { Translator } from '@/i18n';
import { secureRandomBytes } from '@/platform/random';
import { daysFrom } from '@/platform/time';
import { fillTreatment } from '../../../e2e/support/diary/doses';
import { seedItem } from '../../../e2e/support/diary/meals';
import { badgeCatalog } from '../../../server/badges/catalog';
import { startTestServer, type TestServer } from '../../../server/test-server';
import { appConfig } from './config';
import { createAppServices } from './create-services';

let server: TestServer;
beforeEach(async () => {
  // Times without an offset, such as '2026-03-05T10:00', are read in the local zone. Pinning it
  // keeps them on the same day on any machine.
  vi.stubEnv('TZ', 'UTC');
  server = await startTestServer();
});
afterEach(() => vi.unstubAllEnvs());

/** The whole container, on Thursday, 5 March 2026. Care actions reach every one that is started. */
const createPhone = (send: Fetch = fetch, db = openMemoryDatabase()) => {
  // The clock reads this at each call, so moving it also reaches services that were built earlier.
  let now = new Date('2026-03-05T10:00');
  const services = createAppServices({
    db,
    tokenStore: createMemoryTokenStore(),
    fetch: send,
    clock: () => now,
    randomBytes: secureRandomBytes,
    config: { ...appConfig, apiBaseUrl: server.url },
    platform: 'android',
    defaultLanguage: 'en',
    shareDevice: null,
  });
  onTestFinished(services.dispose);
  const rewards = services.gamification;
  const phone = {
    ...services,
    db,
    rewards,
    context: { db, newId: services.newId, clock: services.clock },
    at: (time: string) => {
      now = new Date(`2026-${time}`);
    },
    // Noon keeps the early flag away. The dates do not depend on the phone's clock, so a day in
    // the future can be logged too.
    logOn: (...days: string[]) => {
      for (const day of days) rewards.recordCareAction('food', new Date(`2026-${day}T12:00`));
    },
    // Yields once after the write, so that what it queued as a microtask has run before the test
    // reads the flags.
    drink: async () => {
      services.hydration.addWater(250);
      await Promise.resolve();
    },
    // Starting does not wait for the badge catalog, which is fetched in the background. Without
    // this wait a test could log care before there is a badge to earn.
    open: async () => {
      await services.start();
      await vi.waitUntil(rewards.hasCatalog, 20_000);
    },
    signIn: async (name: string, device: string) => {
      await services.session.signIn(await signInAs(server.url, name, device));
      await services.sync.request('foreground');
    },
    ops: () =>
      db
        .all<{ fields: string }>("SELECT fields FROM oplog WHERE entity = 'activity_day'")
        .map(({ fields }) => JSON.parse(fields)),
    flags: () => rewards.activityDays().map(({ localDate, flags }) => [localDate, ...flags]),
    celebrated: () => rewards.store.getState().celebration?.badgeIds,
    awards: () => Object.fromEntries(rewards.awards().map((a) => [a.badgeId, a.awardedOn])),
  };
  return phone;
};

const DOSE = {
  status: 'taken',
  doseAmount: 1,
  doseUnit: 'mg',
  injectionSite: null,
  injectionPain: null,
  notes: null,
} as const;

// A year with all flags on each day has to satisfy every criterion, so a badge that stays unearned
// points to a rule that cannot be met. 365 days from 6 March 2025 end on 5 March 2026, the phone's
// own today.
it('releases badges that can be told apart, drawn, explained and earned', async () => {
  const { rewards, context, open } = createPhone();
  for (const day of daysFrom('2025-03-06', 365)) {
    store.addActivityFlags(context, day, ACTIVITY_FLAGS);
  }
  await open();
  const badges = rewards.definitions();
  expect(badges.slice(0, 3).map(({ id }) => id)).toEqual(['days-1', 'water-goal-1', 'checkin-1']);
  const { length } = badgeCatalog.records;
  // Drawings are compared as JSON text. The set is as large as the catalog only if no two are
  // alike and no record was left out.
  expect(new Set(badges.map(({ art }) => JSON.stringify(art))).size).toBe(length);
  for (const { art, criterion } of badges) {
    assertBadgeArt(art);
    const keyOf = ((key: string) => key) as Translator;
    expect(criterionText(criterion, keyOf)).not.toContain('unknown');
  }
  await expect.poll(() => rewards.awards().length).toBe(length);
  // The argument forces a request; without it a catalog that was fetched a moment ago would count
  // as fresh.
  expect(await rewards.refreshCatalog(true)).toBe('not_modified');
});

it('celebrates a first drink, and writes nothing for a second', async () => {
  const phone = createPhone();
  await phone.open();
  phone.at('03-05T07:59');
  await phone.drink();
  await phone.drink();
  // The container has real random bytes and still the id is a fixed value, so it is derived and
  // not drawn.
  expect(phone.db.all('SELECT id FROM activity_days')).toEqual([
    { id: '9f5d1e68-634e-51c2-b85a-5127068a9e91' },
  ]);
  expect(phone.ops()).toEqual([{ local_date: '2026-03-05', water: true, early: true }]);
  expect(phone.celebrated()).toEqual(['days-1']);

  // Two glasses of 250 make 500, so lowering the goal to 500 meets it without another drink and
  // adds a second badge to the open celebration.
  phone.hydration.setSettings({ waterGoalMl: 500 });
  // Acknowledging 1 leaves a celebration of two badges standing, and acknowledging 2 ends it. A
  // badge that joined later is therefore not dismissed unseen.
  phone.rewards.acknowledgeCelebration(1);
  expect(phone.celebrated()).toEqual(['days-1', 'water-goal-1']);
  phone.rewards.acknowledgeCelebration(2);
  expect(phone.celebrated()).toBeUndefined();
});

it('flags the water goal with the glass that reaches it, for good', async () => {
  const phone = createPhone();
  await phone.open();
  phone.hydration.setSettings({ waterGoalMl: 2000 });
  // Seven glasses make 1750, short of 2000, and write nothing after the first. The eighth reaches
  // the goal.
  for (let glass = 0; glass < 7; glass += 1) await phone.drink();
  expect(phone.ops()).toHaveLength(1);
  await phone.drink();
  // A higher goal takes nothing back: 2000 is below 3000 now, but the flag stays. The second
  // operation holds just the new flag, since the date has not changed.
  phone.hydration.setSettings({ waterGoalMl: 3000 });
  expect(phone.ops()).toEqual([{ local_date: '2026-03-05', water: true }, { water_goal: true }]);
  expect(phone.flags()).toEqual([['2026-03-05', 'water', 'water_goal']]);
});

it('counts an entry for its own day, and the end of a night as no early one', () => {
  const { rewards, flags, db } = createPhone();
  rewards.recordCareAction('sleep', new Date('2026-03-05T06:30'), { timed: false });
  // The given date decides the day and the time decides the flag: food at 07:00 on the 5th counts
  // for the 4th, and as early.
  rewards.recordCareAction('food', new Date('2026-03-05T07:00'), { localDate: '2026-03-04' });
  // A time that cannot be read falls back to the phone's today and brings no early flag.
  rewards.recordCareAction('dose', new Date(Number.NaN));
  expect(flags()).toEqual([
    ['2026-03-04', 'food', 'early'],
    ['2026-03-05', 'dose', 'sleep'],
  ]);
  expect(store.readLastActivityDates(db, '2026-03-06').get('food')).toBe('2026-03-04');
});

it('flags each kind of care when it is logged, and finds the same in the history', async () => {
  const phone = createPhone();
  await phone.open();
  const medicationId = fillTreatment(phone.db, { days: 0, regimen: null });
  const dose = (status: 'taken' | 'skipped', at: string) =>
    phone.medication.logDose({
      ...DOSE,
      medicationId,
      scheduledFor: at,
      status,
      takenAt: status === 'taken' ? at : null,
    });
  const breathe = (completedCycles: number) =>
    phone.breathing.finishSession({ startedAt: phone.clock(), completedCycles });
  const checkin = { mood: 'great', scores: {}, customScores: [], notes: '' } as const;
  const night = { startAt: '2026-03-04T22:00:00Z', endAt: '2026-03-05T06:00:00Z' };
  // These stand in the order of CARE_ACTION_KINDS, from which the expected days are built, one day
  // for each kind. The last one, a breathing session without a full cycle and a skipped dose, must
  // leave no row for 9 March.
  const entries = [
    () => phone.hydration.addWater(250),
    () => phone.nutrition.logItemAgain(seedItem(0), 'lunch', '2026-03-02', '2026-03-02T12:00:00Z'),
    // Entered a day later.
    () => dose('taken', '2026-03-03T07:00:00Z'),
    () => phone.symptoms.createCheckin({ ...checkin, loggedAt: '2026-03-04T09:00:00Z' }),
    () => phone.sleep.createEntry({ ...night, quality: null, notes: null }),
    () => breathe(1),
    () => phone.body.logWeight(80),
    () => phone.body.logMeasurement({ waist: 88 }),
    () => [breathe(0), dose('skipped', '2026-03-09T07:00:00Z')],
  ];
  for (const [index, log] of entries.entries()) {
    // The third entry is logged on the 4th for a dose taken on the 3rd, so it has to be filed by
    // its own time and not by the clock.
    phone.at(`03-0${index === 2 ? 4 : index + 1}T10:00`);
    log();
    await Promise.resolve();
  }
  const days = CARE_ACTION_KINDS.map((kind, index) => [`2026-03-0${index + 1}`, kind]);
  days[2]?.push('early');
  expect(phone.flags()).toEqual(days);

  // The days are lost in two ways: the other rows are gone, and the row of the 3rd remains with
  // its dose emptied. The backfill has to create rows as well as complete one.
  phone.db.run("DELETE FROM activity_days WHERE local_date <> '2026-03-03'");
  phone.db.run('UPDATE activity_days SET dose = NULL');
  setLocal(phone.db, store.BACKFILL_PENDING_KEY, '1');
  expect(await phone.rewards.backfill()).toBe(true);
  expect(phone.flags()).toEqual(days);
});

it('counts an entry also for the day to which it is moved, once', async () => {
  const phone = createPhone();
  await phone.open();
  const { symptoms, sleep, medication } = phone;
  const medicationId = fillTreatment(phone.db, { days: 0, regimen: null });
  const night = (day: number) => ({
    startAt: `2026-03-0${day - 1}T22:00:00Z`,
    endAt: `2026-03-0${day}T06:00:00Z`,
  });
  const checkin = { mood: 'good', scores: {}, customScores: [] } as const;
  const ids: string[] = [];
  const save = async (day: number, notes: string | null) => {
    const at = `2026-03-0${day}T09:00:00Z`;
    const inputs = [
      { ...checkin, notes, loggedAt: at },
      { ...night(day), quality: null, notes },
      { ...DOSE, medicationId, scheduledFor: null, takenAt: at, notes },
    ] as const;
    if (ids.length === 0) {
      ids.push(symptoms.createCheckin(inputs[0]), sleep.createEntry(inputs[1]));
      ids.push(medication.logDose(inputs[2]));
    } else {
      symptoms.updateCheckin(ids[0]!, inputs[0]);
      sleep.updateEntry(ids[1]!, inputs[1]);
      medication.updateDoseLog(ids[2]!, inputs[2]);
    }
    await Promise.resolve();
  };
  const told = vi.fn();
  await save(5, null);
  // Listens from here on, so the three creations are not counted. Moving the entries brings three
  // calls, and editing their notes brings none.
  onTestFinished(onCareAction(told));
  await save(4, null);
  await save(4, 'Only a note');
  expect(told).toHaveBeenCalledTimes(3);
  const kinds = ['dose', 'checkin', 'sleep'];
  expect(phone.flags()).toEqual([
    ['2026-03-04', ...kinds],
    ['2026-03-05', ...kinds],
  ]);
  expect(phone.rewards.streak()?.current).toBe(2);
});

it('bridges a day with the rest day, and is not misled by a wrong clock', async () => {
  const phone = createPhone();
  await phone.open();
  // The 1st, 2nd, 4th and 5th of March count, and the rest day bridges the 3rd without counting
  // itself: a streak of 4 with no rest day left. The date in November lies in the future and is
  // passed over.
  phone.logOn('03-01', '03-02', '03-04', '03-05', '11-20');
  expect(phone.rewards.streak()).toMatchObject({ current: 4, freezesLeft: 0 });
  expect(phone.awards()).toEqual({ 'days-1': '2026-03-05', 'streak-3': '2026-03-05' });
  // With the clock set back a day, 5 March is tomorrow, and it still counts for the streak.
  phone.at('03-04T23:00');
  expect(phone.rewards.streak()?.current).toBe(4);
  phone.at('03-20T10:00');
  expect(phone.rewards.streak()).toMatchObject({ current: 0, longest: 4 });
});

it('keeps of a catalog what is valid, until the server withdraws it', async () => {
  // The name is given in Persian alone and padded with spaces. The English name 'a' expected below
  // is that one, trimmed and used for want of another.
  const badge = (id: string, more = {}) => ({
    id,
    released: true,
    criterion: { kind: 'active_days', n: 1 },
    names: { fa: ` ${id} ` },
    ...more,
  });
  const records = [
    badge('Water'),
    badge('water--7'),
    badge('draft', { released: false }),
    badge('open', { notes: [{ text: 'a TODO(owner)' }] }),
    badge('a'),
    badge('a', { names: { en: 'Second' } }),
  ];
  let status = 200;
  const phone = createPhone(async () => {
    if (status === 0) throw new Error('offline');
    return new Response(status === 200 ? JSON.stringify({ records }) : null, { status });
  });
  phone.logOn('03-05');
  const visit = async (time: string, answer: number) => {
    phone.at(`03-05T${time}`);
    status = answer;
    const outcome = await phone.rewards.refreshCatalog();
    return [outcome, ...phone.rewards.definitions().map(({ names }) => names.en)];
  };
  expect(await visit('10:00', 200)).toEqual(['updated', 'a']);
  expect(phone.celebrated()).toEqual(['a']);
  // After 59 minutes the catalog still counts as fresh, so the server is not asked and its 404
  // goes unseen.
  expect(await visit('10:59', 404)).toEqual(['fresh', 'a']);
  // A clock that stands before the last fetch must not make the catalog look fresh, so the server
  // is asked.
  expect(await visit('09:00', 304)).toEqual(['not_modified', 'a']);
  expect(await visit('12:00', 500)).toEqual(['unavailable', 'a']);
  expect(await visit('14:00', 0)).toEqual(['unavailable', 'a']);
  // A failing or unreachable server leaves the badges in place; a 404 is the withdrawal and
  // removes them.
  expect(await visit('16:00', 404)).toEqual(['absent']);
});

it('previews draft badges without storing or sending an award', () => {
  const { context, db } = createPhone();
  const draft = { id: 'soon', criterion: { kind: 'active_days', n: 1 }, names: { en: 'Soon' } };
  const rewards = createGamificationService({
    ...{ ...context, fetch, apiBaseUrl: server.url, onLocalChange: () => {} },
    devTools: true,
    loadDrafts: () => [draft],
  });
  rewards.recordCareAction('water');
  rewards.setPreviewDrafts(true);
  expect(rewards.store.getState().celebration?.badgeIds).toEqual(['soon']);
  // The award is there in memory while the table of awards stays empty.
  expect([rewards.awards().length, store.readBadgeAwards(db)]).toEqual([1, []]);
  rewards.setPreviewDrafts(false);
  expect([rewards.definitions(), rewards.awards()]).toEqual([[], []]);
});

it('says that a rule is broken, and awards nothing by it', () => {
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => reported.mockRestore());
  const { context } = createPhone();
  const broken = () => ({ ok: false, error: { code: 'internal' } }) as const;
  const rewards = createGamificationService({
    ...{ ...context, fetch, apiBaseUrl: server.url, onLocalChange: () => {} },
    streaks: broken,
  });
  expect([rewards.streak(), reported.mock.calls.length]).toEqual([null, 1]);
});

it('fills the days from the history once, and after a sign-in only when it has synced', async () => {
  const { rewards, context, hydration, db, flags, celebrated } = createPhone();
  await rewards.refreshCatalog();
  hydration.setSettings({ waterGoalMl: 500 });
  // Written straight to the store, which announces no care action, so the day has no flags until
  // the backfill. 250 of 500 at 07:30 gives water and early.
  addWaterEntry(context, {
    loggedAt: '2026-02-01T07:30:00Z',
    localDate: '2026-02-01',
    amountMl: 250,
  });
  addWaterEntry(context, {
    loggedAt: '2026-02-02T08:00:00Z',
    localDate: '2026-02-02',
    amountMl: 500,
  });
  rewards.backfillAfterNextSync();
  // Nothing has synced yet, so the backfill declines. The mark below is set by hand in place of a
  // finished sync.
  expect(await rewards.backfill()).toBe(false);
  setLocal(db, store.BACKFILL_PENDING_KEY, '1');
  expect(await rewards.backfill()).toBe(true);
  expect(flags()).toEqual([
    ['2026-02-01', 'water', 'early'],
    ['2026-02-02', 'water', 'water_goal'],
  ]);
  expect(celebrated()).toEqual(['days-1', 'water-goal-1']);
  expect(store.isBackfillPending(db)).toBe(false);
});

it.each([
  ['weekly injections', 7, 'America/Los_Angeles', 'Europe/Berlin'],
  ['weekly injections', 7, 'Asia/Tokyo', 'America/Los_Angeles'],
  ['daily tablets', 1, 'America/Los_Angeles', 'Europe/Berlin'],
  ['daily tablets', 1, 'Asia/Tokyo', 'America/Los_Angeles'],
])('signs in after a flight with eight %s and no more (%#)', async (_, every, home, abroad) => {
  const [phone, tablet] = [createPhone(), createPhone()];
  await phone.open();
  vi.stubEnv('TZ', home);
  const medicationId = fillTreatment(phone.db, { days: 0, regimen: null });
  const days = daysFrom('2026-01-05', 8 * every).filter((_, index) => index % every === 0);
  // Late enough to be the next day's early morning in Berlin, and the day before in America.
  const time = home === 'Asia/Tokyo' ? '09:30' : '21:30';
  for (const day of days) {
    // Read in the home zone. 21:30 in Los Angeles is 06:30 the next day in Berlin, and 09:30 in
    // Tokyo is 16:30 the day before in Los Angeles.
    phone.at(`${day.slice(5)}T${time}`);
    const at = phone.clock().toISOString();
    phone.medication.logDose({ ...DOSE, medicationId, scheduledFor: at, takenAt: at });
    await Promise.resolve();
  }
  const logged = days.map((day) => [day, 'dose']);
  expect(phone.flags()).toEqual(logged);

  // The zone changes before the first sync. A day worked out anew from the time of a dose would
  // now land beside the logged one and make more than eight.
  vi.stubEnv('TZ', abroad);
  await phone.signIn('sara', 'phone');
  await tablet.signIn('sara', 'tablet');
  await phone.sync.request('foreground');
  expect([phone.flags(), tablet.flags()]).toEqual([logged, logged]);

  // Without its days, the history gives each dose one, wherever that is.
  phone.db.run('DELETE FROM activity_days');
  setLocal(phone.db, store.BACKFILL_PENDING_KEY, '1');
  await phone.rewards.backfill();
  // The number alone is compared, because the dates are now those of the zone abroad.
  expect(phone.flags().length).toBe(8);
});

it('joins the days of two devices, and keeps the dates through a pull that is cut off', async () => {
  const [phone, tablet] = [createPhone(), createPhone()];
  for (const device of [phone, tablet]) await device.rewards.refreshCatalog();
  phone.rewards.recordCareAction('water');
  phone.rewards.recordCareAction('sleep');
  tablet.rewards.recordCareAction('food');
  await phone.signIn('sara', 'phone');
  await tablet.signIn('sara', 'tablet');
  await tablet.sync.request('foreground');
  await phone.sync.request('foreground');
  // Neither device has three kinds of care by itself: water and sleep are on one, food on the
  // other. The joined day earns the second badge, and without a celebration.
  const earned = { 'days-1': '2026-03-05', 'kinds-3': '2026-03-05' };
  for (const device of [phone, tablet]) {
    expect(device.flags()).toEqual([['2026-03-05', 'water', 'food', 'sleep']]);
    expect(device.awards()).toEqual(earned);
    expect(device.celebrated()).toEqual(['days-1']);
  }

  let pulls = 0;
  const third = createPhone(async (url, init) => {
    if (!url.includes('limit=')) return fetch(url, init);
    pulls += 1;
    if (pulls > 1) {
      // As the catalog does for an application that was opened again in the middle of the pull.
      await reopened.rewards.refreshCatalog();
      third.rewards.evaluate({ celebrate: true });
    }
    if (pulls === 2) throw new Error('offline');
    // One change per page stretches the pull over many requests, so that badges are evaluated
    // while part of the history is missing.
    return fetch(url.replace(/limit=\d+/, 'limit=1'), init);
  });
  const reopened = createPhone(fetch, third.db);
  // On this date, a badge awarded in the middle of the pull would be dated 1 April instead of 5
  // March.
  for (const device of [third, reopened]) device.at('04-01T10:00');
  await third.signIn('sara', 'third');
  await third.sync.request('foreground');
  expect(pulls).toBeGreaterThan(4);
  expect(third.awards()).toEqual(earned);
  expect([third.celebrated(), reopened.celebrated()]).toEqual([undefined, undefined]);
  expect(store.isBackfillPending(third.db)).toBe(false);
});

it('keeps the date of a badge that a new device earns again before it signs in', async () => {
  const [phone, next] = [createPhone(), createPhone()];
  for (const device of [phone, next]) await device.rewards.refreshCatalog();
  phone.logOn('03-05');
  await phone.signIn('sara', 'phone');
  // The new device earns the badge on 1 April before it knows of the account. The earlier date
  // wins on both devices, and the new one is left with no celebration.
  next.at('04-01T10:00');
  next.logOn('04-01');
  await next.signIn('sara', 'next');
  await phone.sync.request('foreground');
  for (const device of [phone, next]) expect(device.awards()).toEqual({ 'days-1': '2026-03-05' });
  expect([phone.celebrated(), next.celebrated()]).toEqual([['days-1'], undefined]);
});

it('flags the water goal that the drinks of two devices reach together', async () => {
  const [phone, tablet] = [createPhone(), createPhone()];
  phone.hydration.setSettings({ waterGoalMl: 500 });
  await phone.signIn('sara', 'phone');
  await tablet.signIn('sara', 'tablet');
  for (const device of [phone, tablet]) {
    device.hydration.addWater(250);
    // These containers are not started, so nothing passes the drink on and the action is recorded
    // by hand.
    device.rewards.recordCareAction('water');
  }
  // Each device knows of 250, half of the goal. The tablet sends its drink first, so the phone
  // finds 500 at its own sync and sets the flag.
  for (const device of [tablet, phone]) await device.sync.request('foreground');
  expect(phone.flags()).toEqual([['2026-03-05', 'water', 'water_goal']]);
});

it('shows the next account nothing of the previous one', async () => {
  const phone = createPhone();
  await phone.open();
  await phone.signIn('sara', 'phone');
  phone.logOn('03-03', '03-04', '03-05');
  expect(phone.rewards.streak()?.longest).toBe(3);
  await phone.signIn('omid', 'phone');
  expect(phone.rewards.streak()?.longest).toBe(0);
  expect([phone.awards(), phone.celebrated()]).toEqual([{}, undefined]);
});
