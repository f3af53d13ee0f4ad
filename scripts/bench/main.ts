import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { launchBrowser } from '../../e2e/support/browser';
import { bodyBench } from './body';
import { bodyScanBench } from './body-scan';
import { companionBench } from './companion';
import { coreBench } from './core';
import { dailyBench } from './daily';
import { databaseBench } from './database';
import { foodDiaryBench } from './food-diary';
import { flatGardenBench } from './garden-2d';
import { garden3DBench } from './garden-3d';
import { heapBench } from './heap';
import { hintsBench } from './hints';
import { homeBench } from './home';
import { plannerBench } from './planner';
import { remindersBench } from './reminders';
import { rewardsBench } from './rewards';
import type { BenchRow } from './row';
import { scrollBench } from './scroll';
import { searchBench } from './searches';
import { serverBench } from './server';
import { startBench } from './start';
import { strangersBench } from './strangers';
import { symptomsBench } from './symptoms';
import { syncBench } from './sync';
import { tapBench } from './taps';
import { workoutsBench } from './workouts';

const dataDir = fs.mkdtempSync(path.join(os.tmpdir(), 'gelto-bench-'));
const browser = await launchBrowser();
let isOver = false;

const show = (title: string, rows: BenchRow[]) => {
  console.log(`\n${title}`);
  for (const { name, value, unit, limit, note } of rows) {
    const tooMuch = limit !== undefined && value > limit;
    isOver ||= tooMuch;
    const figure = value >= 100 ? value.toFixed(0) : value.toPrecision(3);
    const verdict = limit === undefined ? '' : `${tooMuch ? '✗' : '✓'} at most ${limit} ${unit}`;
    console.log(
      `  ${name.padEnd(44)}${figure.padStart(8)} ${unit.padEnd(4)}${verdict} ${note ?? ''}`,
    );
  }
};

const SECTIONS: Record<string, () => Promise<BenchRow[]>> = {
  Start: () => startBench(browser, dataDir),
  'Home with three years of everything': () => homeBench(browser, dataDir),
  'Taps, on a processor four times as slow': () => tapBench(browser, dataDir),
  'Scrolling, on a processor four times as slow': () => scrollBench(browser, dataDir),
  'Symptoms, 3,000 check-ins on a processor four times as slow': () =>
    symptomsBench(browser, dataDir),
  'Animals, on a processor four times as slow': () => companionBench(browser, dataDir),
  'Body, on a processor four times as slow': () => bodyBench(browser, dataDir),
  'Water, sleep and breathing, on a processor four times as slow': () =>
    dailyBench(browser, dataDir),
  'Food diary of three years, on a processor four times as slow': () =>
    foodDiaryBench(browser, dataDir),
  Hints: () => hintsBench(browser, dataDir),
  'Rewards of three years, on a processor four times as slow': () => rewardsBench(browser, dataDir),
  'Flat garden, on a processor four times as slow': () => flatGardenBench(dataDir),
  'Garden in 3D, without a graphics chip': () => garden3DBench(browser, dataDir),
  Reminders: () => remindersBench(browser, dataDir),
  'Pose model': () => bodyScanBench(dataDir),
  'Memory, ten rounds through all screens': heapBench,
  Database: () => databaseBench(browser, dataDir),
  Calculations: async () => coreBench(),
  Sync: syncBench,
  'Searches of the server, in processor time': searchBench,
  'Gym, on a processor four times as slow': () => workoutsBench(browser, dataDir),
  'Workout planner': plannerBench,
  Server: () => serverBench(dataDir),
  'A stranger at the server, as another visitor feels it': () => strangersBench(dataDir),
};

const words = process.argv.slice(2).map((word) => word.toLowerCase());
const isWanted = (title: string) =>
  words.length === 0 || words.some((word) => title.toLowerCase().includes(word));

try {
  for (const [title, measure] of Object.entries(SECTIONS)) {
    if (isWanted(title)) show(title, await measure());
  }
} finally {
  await browser.close();
  fs.rmSync(dataDir, { recursive: true, force: true });
}
process.exit(isOver ? 1 : 0);
