import assert from 'node:assert/strict';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, it, vi } from 'vitest';
import type { Fetch } from '@/data/http';
import { signInAs } from '@/data/sync/test-phone';
import { listWeightEntries } from '@/features/body/store';
import { listSessions } from '@/features/breathing';
import { MEALS } from '@/features/hydration';
import { listWaterEntries } from '@/features/hydration/store';
import { zizuMoment } from '@/features/nudges/plan/moment';
import { listFoodLogs } from '@/features/nutrition/diary/store';
import { MOODS } from '@/features/symptoms/records';
import { listCheckins, readMoodAt } from '@/features/symptoms/store';
import { onPush } from '@/platform/notifications/worker';
import { createDice } from '@/platform/random/test-dice';
import {
  addDays,
  clockMinutes,
  DAY_MS,
  dayOf,
  HOUR_MS,
  MINUTE_MS,
  minutesOfDay,
} from '@/platform/time';
import { seedItem } from '../../../e2e/support/diary/meals';
import { type RunningServer, startServer } from '../../../server/start';
import { createTestPhone } from './test-phone';

/**
 * Somebody lives three weeks with a phone that travels and a tablet that stays at home: logs, takes
 * back, deletes and syncs. After each step, what the phone is going to say and what home says must be
 * true by the diary that it holds. No nudge may come in the night, and a few a day at most.
 *
 * NUDGE_SEEDS=200 plays so many, NUDGE_FIRST_SEED=123 begins there.
 */
const SEEDS = Number(process.env.NUDGE_SEEDS ?? 3);
const FIRST_SEED = Number(process.env.NUDGE_FIRST_SEED ?? 1);
const DAYS = 21;

/**
 * Five and the check-in, and one more when a glass arrives late from the tablet or is deleted. The
 * weekly scale and the water after days without come on top.
 */
const A_FEW = 7;

const COMEBACK = 'thinking of you';

const HOME = 'Europe/Berlin';
const ZONES = [HOME, 'America/Los_Angeles', 'Asia/Tehran', 'Pacific/Auckland'];
/** One goes to bed long after midnight, one when Iran has just dined, and one after a night's work. */
const HABITS = [
  { wake: '07:00', bed: '23:00' },
  { wake: '06:30', bed: '22:15' },
  { wake: '11:00', bed: '04:00' },
  { wake: '05:15', bed: '21:15' },
  { wake: '15:00', bed: '08:30' },
];

const memory = '/dev/shm';
const folder = fs.mkdtempSync(path.join(fs.existsSync(memory) ? memory : os.tmpdir(), 'nudges-'));
const realTurn = setImmediate;
let server: RunningServer;

beforeAll(async () => {
  const limits = { signIn: 1e9, open: 1e9, session: 1e9 };
  server = await startServer({ dataDir: folder, local: true, limits, clock: () => new Date() });
});
afterAll(async () => {
  await server.close();
  fs.rmSync(folder, { recursive: true, force: true });
});

it(`says only what the diary holds (${SEEDS} seeds)`, async () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + SEEDS; seed += 1) {
    const life = await beginLife(seed);
    const end = Date.now() + DAYS * DAY_MS;
    try {
      while (Date.now() < end) {
        await letPass(life, life.dice.pick([1, 20, 90, 240, 600]) * MINUTE_MS);
        const [name, step] = life.dice.pick(Object.entries(STEPS));
        life.story.push(`${new Date()} ${name}`);
        await step(life);
        await checkPending(life);
        checkHome(life);
      }
    } catch (error) {
      const story = life.story.slice(-12).join('\n');
      throw new Error(`NUDGE_FIRST_SEED=${seed} NUDGE_SEEDS=1 shows it\n${story}`, {
        cause: error,
      });
    }
    life.phone.close();
  }
}, 3_600_000);

type Life = Awaited<ReturnType<typeof beginLife>>;
type Phone = Life['phone'];
type Services = Phone['services'];
type Dice = Life['dice'];

const beginLife = async (seed: number) => {
  const dice = createDice(seed);
  /** Only while it syncs, so that a seed always tells the same story. */
  const net = { isOn: false, requests: 0 };
  const send: Fetch = async (url, init) => {
    if (!net.isOn) throw new Error('offline');
    net.requests += 1;
    return fetch(server.url + url.slice(url.indexOf('/v1')), init).finally(() => {
      net.requests -= 1;
    });
  };
  const tablet = createTestPhone(HOME, send);
  const phone = createTestPhone(HOME, send);
  const life = {
    dice,
    net,
    phone,
    tablet,
    isOpen: false,
    /** Does at once what a nudge asks for. */
    isObliging: dice.chance(0.5),
    shownCount: 0,
    /** How many each day has had since neither the zone nor the habits have changed. */
    nudges: new Map<string, number>(),
    settledAt: 0,
    /** Check-ins that were stored for a time to come, when nobody checked in. */
    misdated: new Set<string>(),
    story: [] as string[],
  };
  await open(life);
  phone.services.nudges.update(dice.pick(HABITS));
  await online(life, async () => {
    for (const [name, { services }] of Object.entries({ phone, tablet })) {
      await services.session.signIn(await signInAs(server.url, `seed-${seed}`, name));
    }
  });
  return life;
};

const open = async (life: Pick<Life, 'isOpen' | 'phone'>) => {
  if (life.isOpen) return;
  life.isOpen = true;
  await life.phone.open(new Date(Date.now() + 500).toISOString());
};

/** In the middle of things, as a phone is put away. */
const close = async (life: Life) => {
  if (!life.isOpen) return;
  life.isOpen = false;
  life.phone.browser.become('hidden');
  await life.phone.pass(0);
  life.phone.close();
};

const online = async ({ net }: Pick<Life, 'net'>, work: () => Promise<unknown>) => {
  net.isOn = true;
  await work();
  for (let quiet = 0; quiet < 3; quiet += 1) {
    await new Promise((resolve) => realTurn(resolve));
    if (net.requests > 0) quiet = 0;
  }
  net.isOn = false;
};

/** The server wakes the closed application at each instant that it was told. */
const letPass = async (life: Life, ms: number) => {
  const { phone } = life;
  const end = Date.now() + ms;
  if (ms > HOUR_MS) await close(life);
  if (life.isOpen) await phone.pass(ms);
  while (!life.isOpen) {
    const next = (await phone.pending()).find(({ at }) => at <= end);
    if (!next) break;
    vi.setSystemTime(Math.max(next.at, Date.now()));
    await onPush(phone.browser.host);
    checkShown(life);
    if (life.isObliging) await oblige(life, next.id);
  }
  vi.setSystemTime(Math.max(end, Date.now()));
  checkShown(life);
};

const oblige = async (life: Life, id: string) => {
  await open(life);
  const { hydration, symptoms, breathing, body } = life.phone.services;
  const meal = MEALS.find((each) => id.startsWith(`nudge-meal-${each}`));
  if (meal) eat(life.phone.services, meal);
  if (id.startsWith('nudge-water')) hydration.addWater(250);
  if (id.startsWith('nudge-checkin')) symptoms.logMood('good');
  if (id.startsWith('nudge-weight')) body.logWeight(80);
  if (id.startsWith('nudge-rest')) {
    breathing.finishSession({ startedAt: new Date(), completedCycles: 4 });
  }
  await close(life);
};

const eat = ({ nutrition }: Services, meal: (typeof MEALS)[number]) =>
  nutrition.logItemAgain(seedItem(0), meal, dayOf(new Date()), new Date().toISOString());

const log = (services: Services, { number, pick }: Dice) => {
  const { hydration, symptoms, breathing, body } = services;
  pick([
    () => hydration.addWater(250),
    () => hydration.addWater(250),
    () => eat(services, pick(MEALS)),
    () => {
      const mood = pick(MOODS);
      symptoms.logMood(mood);
      assert.equal(readMoodAt(symptoms.db, new Date().toISOString()), mood, 'The tap on a mood');
    },
    () => breathing.finishSession({ startedAt: new Date(), completedCycles: number(3) }),
    () => body.logWeight(80),
  ])();
};

const deleteLatest = ({ hydration, nutrition, symptoms, body }: Services, { pick }: Dice) => {
  const { db } = hydration;
  const [entry, deleteEntry] = pick([
    [listWaterEntries(db)[0], hydration.deleteWater],
    [listFoodLogs(db).at(-1), nutrition.deleteLog],
    [listCheckins(db)[0], symptoms.deleteCheckin],
    [listWeightEntries(db)[0], body.deleteWeight],
  ] as const);
  if (entry) deleteEntry(entry.id);
};

const onPhone = (work: (life: Life) => unknown) => async (life: Life) => {
  await open(life);
  await work(life);
  if (life.dice.chance(0.5)) await close(life);
  else await life.phone.pass(250);
};

/** With the phone closed: all services of one process hear the same signals. */
const onTablet = (work: (services: Services, life: Life) => unknown) => async (life: Life) => {
  await close(life);
  const zone = process.env.TZ;
  vi.stubEnv('TZ', HOME);
  work(life.tablet.services, life);
  vi.stubEnv('TZ', zone);
};

const logOnPhone = onPhone(({ phone, dice }) => log(phone.services, dice));

const sync = onPhone((life) =>
  online(life, async () => {
    for (const { services } of [life.tablet, life.phone]) await services.sync.request('foreground');
  }),
);

const STEPS: Record<string, (life: Life) => Promise<unknown>> = {
  logs: logOnPhone,
  'logs more': logOnPhone,
  'takes a glass back': onPhone(async ({ phone, dice }) => {
    phone.services.hydration.addWater(250);
    await phone.pass(dice.pick([0, 300]));
    phone.services.hydration.undoLast();
  }),
  deletes: onPhone(({ phone, dice }) => deleteLatest(phone.services, dice)),
  'logs on the tablet': onTablet((services, { dice }) => log(services, dice)),
  'deletes on the tablet': onTablet((services, { dice }) => deleteLatest(services, dice)),
  // As earlier versions stored last evening's check-in after midnight.
  'has a check-in of tonight': onTablet(({ symptoms }, { dice, misdated }) => {
    const loggedAt = new Date(Date.now() + 4 * HOUR_MS).toISOString();
    const alone = { scores: {}, customScores: [], notes: '' };
    misdated.add(symptoms.createCheckin({ ...alone, mood: dice.pick(MOODS), loggedAt }));
  }),
  syncs: sync,
  'syncs again': sync,
  looks: onPhone(() => {}),
  'changes habits': onPhone((life) => {
    if (life.dice.chance(0.8)) return;
    life.phone.services.nudges.update(life.dice.pick(HABITS));
    settle(life);
  }),
  flies: async (life) => {
    if (life.dice.chance(0.7)) return;
    await close(life);
    await letPass(life, 9 * HOUR_MS);
    vi.stubEnv('TZ', life.dice.pick(ZONES));
    // To the west, the day that was left comes a second time.
    settle(life, 2 * DAY_MS);
    life.story.push(`  and lands in ${process.env.TZ}`);
  },
};

const settle = (life: Life, afterMs = 0) => {
  life.settledAt = Date.now() + afterMs;
  life.nudges.clear();
};

type Said = { id: string; at: number; title: string; body: string };

const checkPending = async (life: Life) => {
  for (const entry of await life.phone.pending('nudge-')) {
    // The others are for another zone, and stay away.
    if (entry.clock === entry.time) checkNudge(life, entry);
  }
};

const checkShown = (life: Life) => {
  const { shown } = life.phone.browser;
  for (const { tag, title, body = '', timestamp: at = 0 } of shown.slice(life.shownCount)) {
    if (!tag.startsWith('nudge-')) continue;
    checkNudge(life, { id: tag, at, title, body });
    const isSeldom = tag.startsWith('nudge-weight') || title.includes(COMEBACK);
    if (isSeldom || at < life.settledAt) continue;
    const { wake } = life.phone.services.nudges.settings();
    const day = dayOf(new Date(at - clockMinutes(wake)! * MINUTE_MS));
    const count = (life.nudges.get(day) ?? 0) + 1;
    life.nudges.set(day, count);
    assert(count <= A_FEW, `Nudge ${count} of the day at ${new Date(at)}`);
  }
  life.shownCount = shown.length;
};

/** By what a person reads and remembers, not by the rules of the plan. */
const checkNudge = ({ phone, misdated }: Life, { id, at, title, body }: Said) => {
  const { db, services } = phone;
  const day = dayOf(new Date(at));
  const { wake, bed } = services.nudges.settings();
  const minutesSinceWaking = (minutes: number) => (minutes - clockMinutes(wake)! + 1440) % 1440;
  const awakeFor = minutesSinceWaking(minutesOfDay(at));
  const isDuringDay = (time: string) =>
    Date.parse(time) <= at && Date.parse(time) >= at - awakeFor * MINUTE_MS;
  /** After a flight west, the day that was left comes a second time. */
  const isDated = (time: string, localDate: string) =>
    localDate === day && dayOf(new Date(time)) === day;
  const isOfToday = (time: string, localDate: string) =>
    isDuringDay(time) || isDated(time, localDate);
  const expect = (isTrue: boolean, why: string) =>
    assert(isTrue, `${new Date(at)} "${title} ${body}", but ${why}`);

  expect(awakeFor < minutesSinceWaking(clockMinutes(bed!)!), `the night is from ${bed} to ${wake}`);

  const drinks = listWaterEntries(db);
  const isDrink = id.startsWith('nudge-water');
  const hours = /\d+(?= hours? since your last glass)/.exec(body)?.[0];
  if (hours) {
    const last = Math.max(...drinks.map((drink) => Date.parse(drink.loggedAt)));
    const isRight = Math.abs(at - last - Number(hours) * HOUR_MS) <= HOUR_MS / 2;
    expect(isRight, `that was at ${new Date(last)}`);
  } else if (isDrink && title.includes(COMEBACK)) {
    expect(
      drinks.every(({ localDate }) => localDate <= addDays(day, -3)),
      'water was logged',
    );
  } else if (isDrink) {
    const isFirst = !drinks.some(({ loggedAt, localDate }) => isOfToday(loggedAt, localDate));
    expect(isFirst, 'it is not the first');
  }

  const meal = MEALS.find((each) => id.startsWith(`nudge-meal-${each}`));
  const meals = listFoodLogs(db).filter((each) => isDated(each.loggedAt, each.localDate));
  expect(!meals.some((eaten) => eaten.meal === meal), 'that is logged');

  if (id.startsWith('nudge-checkin')) {
    const isDone = listCheckins(db)
      .filter((each) => !misdated.has(each.id))
      .some(({ loggedAt, localDate }) => isOfToday(loggedAt, localDate));
    expect(!isDone, 'there was a check-in');
  }
  if (id.startsWith('nudge-rest')) {
    const done = listSessions(db).filter(({ completedCycles }) => completedCycles > 0);
    expect(!done.some(({ startedAt }) => isDuringDay(startedAt)), 'there was a rest');
  }
  if (id.startsWith('nudge-weight')) {
    const last = listWeightEntries(db)[0]?.localDate;
    expect(last === addDays(day, -7), `the last weight is of ${last}`);
  }
};

const checkHome = ({ phone: { db, services } }: Life) => {
  const now = new Date();
  const today = dayOf(now);
  const said = zizuMoment({ ...services.nudges.facts(now), snoozed: {}, restMood: false });
  const drinks = listWaterEntries(db).filter(({ localDate }) => localDate === today);
  const minutes = drinks.map(({ loggedAt }) => (now.getTime() - Date.parse(loggedAt)) / MINUTE_MS);
  const isTrue = {
    drank: () => Math.min(...minutes) < 30,
    thirsty: () => Math.min(...minutes) >= 120,
    hungry: () =>
      !listFoodLogs(db, [today]).some(({ meal }) => 'meal' in said && meal === said.meal),
    rest: () => true,
    bedtime: () => true,
    idle: () => true,
  }[said.kind];
  assert(isTrue(), `At ${now} Zizu is ${JSON.stringify(said)}`);

  const newest = listCheckins(db).find(
    ({ loggedAt, localDate }) => localDate === today && Date.parse(loggedAt) <= now.getTime(),
  );
  assert.equal(readMoodAt(db, now.toISOString()), newest?.mood ?? null, `The mood at ${now}`);
};
