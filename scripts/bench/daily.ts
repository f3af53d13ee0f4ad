import v8 from 'node:v8';
import vm from 'node:vm';
import type { Browser } from 'playwright-core';
import type { Database } from '@/data/database';
import { openPhoneDatabase } from '@/data/sync/test-phone';
import { setNutritionSettings } from '@/features/hydration/store';
import { createNightStorage } from '@/features/sleep/night-storage';
import { MAX_NIGHT_MS } from '@/platform/night-sounds/night';
import { createNightSoundsDevice } from '@/platform/night-sounds/recorder';
import { LEVEL_MS, type MicrophoneListener } from '@/platform/night-sounds/types';
import { realTimers, systemClock } from '@/platform/time';
import { seedContext } from '../../e2e/support/diary/context';
import { fillSleep } from '../../e2e/support/diary/sleep';
import { fillWater } from '../../e2e/support/diary/water';
import { startServer } from '../../server/start';
import type { BenchRow } from './row';
import { timeFrames } from './scroll';
import { openPhone, prepareTaps, SLOWDOWN } from './taps';

/** Over 10,000 drinks and 1,000 nights. */
const DAYS = 3 * 365;

export const dailyBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  const open = async (fill: (db: Database) => void) => {
    const page = await openPhone(browser, server.url, '', fill);
    const tap = await prepareTaps(page);
    const find = (testId: string) => page.getByTestId(testId);
    const timeGlass = async () => {
      await find('open-water').tap({ position: { x: 30, y: 30 } });
      await find('water-history').waitFor();
      await find('water-glass').scrollIntoViewIfNeeded();
      return tap(find('water-glass'), { times: 5, undo: async () => {} });
    };
    return { page, tap, find, timeGlass };
  };
  try {
    const empty = await open((db) => setNutritionSettings(seedContext(db), { waterGoalMl: 2000 }));
    const firstGlass = await empty.timeGlass();
    await empty.page.context().close();

    const { page, tap, find, timeGlass } = await open((db) =>
      db.transaction(() => {
        fillWater(db, DAYS);
        fillSleep(db, DAYS);
      }),
    );
    const water = await tap(find('open-water'), { times: 3 });
    const sleep = await tap(find('open-sleep'), { times: 3 });
    const glass = await timeGlass();
    await page.goto(`${server.url}/open/breathing`);
    await find('breath-start').tap();
    await page.waitForLoadState('networkidle');
    const session = await page.context().newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const frames = await timeFrames(page);
    await page.context().close();
    return [
      { name: 'tap to three years of water', value: water, unit: 'ms', limit: 300 },
      { name: 'tap to three years of sleep', value: sleep, unit: 'ms', limit: 300 },
      {
        name: 'a glass, against one in an empty diary',
        value: glass / firstGlass,
        unit: '×',
        limit: 1.5,
        note: `(${glass} and ${firstGlass} ms)`,
      },
      { name: '95 of 100 frames of the breathing ring', value: frames, unit: 'ms', limit: 34 },
      { name: 'the recorder after 14 hours', value: await heldByRecorder(), unit: 'MB', limit: 2 },
    ];
  } finally {
    await server.close();
  }
};

/** With a snore every eight seconds, which is more sounds than a night keeps. */
const heldByRecorder = async (): Promise<number> => {
  v8.setFlagsFromString('--expose-gc');
  const heapBytes = () => {
    vm.runInNewContext('gc')();
    return process.memoryUsage().heapUsed;
  };
  const startedAt = Date.now();
  let hear: MicrophoneListener['onLevel'] = () => {};
  const recorder = createNightSoundsDevice({
    openMicrophone: async ({ onLevel }) => {
      hear = onLevel;
      hear({ at: startedAt, db: -60 });
      return () => {};
    },
    storage: createNightStorage(openPhoneDatabase()),
    setKeepAwake: () => {},
    clock: systemClock,
    timers: realTimers,
  });
  await recorder.start();
  const before = heapBytes();
  for (let ms = LEVEL_MS; ms < MAX_NIGHT_MS; ms += LEVEL_MS) {
    hear({ at: startedAt + ms, db: (ms % 8000 < 1000 ? -35 : -60) + Math.random() });
  }
  const held = heapBytes() - before;
  await recorder.stop();
  return held / 1e6;
};
