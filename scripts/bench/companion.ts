import type { Browser } from 'playwright-core';
import { phone } from '../../e2e/support/browser';
import { startServer } from '../../server/start';
import { heldMegabytes } from './memory';
import type { BenchRow } from './row';
import { SLOWDOWN } from './taps';

/** What the animals that are drawn from data cost in time and memory. */
export const companionBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/bench' });
  const context = await browser.newContext(phone());
  try {
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await page.goto(`${server.url}/companion.html`);
    const before = await heldMegabytes(session);
    const pictures = await page.evaluate(() => window.companion.bakeSloth());
    const held = (await heldMegabytes(session)) - before;
    await page.evaluate(() => window.companion.clear());
    const left = (await heldMegabytes(session)) - before;

    await page.reload();
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const { firstShow, frame } = await page.evaluate(() => window.companion.showPanda());
    return [
      { name: 'first show of the panda', value: firstShow, unit: 'ms', limit: 1500 },
      { name: 'its median frame', value: frame, unit: 'ms', limit: 17 },
      {
        name: 'all that an idle sloth bakes',
        value: held,
        unit: 'MB',
        limit: 50,
        note: `${pictures} pictures`,
      },
      { name: 'left of it after clearing', value: left, unit: 'MB', limit: 2 },
    ];
  } finally {
    await context.close();
    await server.close();
  }
};
