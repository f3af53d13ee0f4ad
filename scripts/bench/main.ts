import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { launchBrowser } from '../../e2e/support/browser';
import { coreBench } from './core';
import { databaseBench } from './database';
import type { BenchRow } from './row';
import { scrollBench } from './scroll';
import { startBench } from './start';
import { syncBench } from './sync';
import { tapBench } from './taps';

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

try {
  show('Start', await startBench(browser, dataDir));
  show('Taps and scrolling, on a processor four times as slow', [
    ...(await tapBench(browser, dataDir)),
    ...(await scrollBench(browser, dataDir)),
  ]);
  show('Database', await databaseBench(browser, dataDir));
  show('Calculations', await coreBench());
  show('Sync', await syncBench());
} finally {
  await browser.close();
  fs.rmSync(dataDir, { recursive: true, force: true });
}
process.exit(isOver ? 1 : 0);
