import type { Browser } from 'playwright-core';
import { startServer } from '../../server/start';
import type { BenchRow } from './row';

export const databaseBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/bench' });
  try {
    const page = await browser.newPage();
    await page.goto(server.url);
    const { kept, memory } = await page.evaluate(() => window.measureDatabase());
    return [
      { name: 'one read', value: kept.read, unit: 'ms' },
      { name: 'one read, against memory', value: kept.read / memory.read, unit: '×', limit: 1.5 },
      { name: 'one committed write', value: kept.write, unit: 'ms', limit: 5 },
      { name: '200 writes in one transaction', value: kept.batch, unit: 'ms' },
      { name: '200 writes, against memory', value: kept.batch / memory.batch, unit: '×', limit: 2 },
    ];
  } finally {
    await server.close();
  }
};
