import path from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { phone } from '../../e2e/support/browser';
import { fillWater } from '../../e2e/support/diary/water';
import { seedOnboarded } from '../../e2e/support/seed';
import { signInFromHome } from '../../e2e/support/sign-in';
import type { ModelService } from '../../server/ai/settings';
import { startScriptedModel } from '../../server/ai/test-model';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';

const STARTS = 5;
/** Two medians of the same start differ by about this much. */
const NOISE = 1.2;

export const hintsBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const model = await startScriptedModel();
  model.answer = () => null;
  try {
    const without = await timeHome(browser, path.join(dataDir, 'no-model'));
    const hanging = await timeHome(browser, path.join(dataDir, 'model'), model.service);
    if (model.asked.length === 0) throw new Error('The model was never asked');
    return [
      { name: 'start to the hint, without a model', value: without, unit: 'ms' },
      {
        name: 'the same while the model hangs',
        value: hanging,
        unit: 'ms',
        limit: Math.round(without * NOISE),
      },
    ];
  } finally {
    model.close();
  }
};

const timeHome = async (browser: Browser, dataDir: string, ai?: ModelService) => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true, ai });
  const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
  try {
    const page = await context.newPage();
    await seedOnboarded(page, server.url, (db) => fillWater(db, 3));
    await page.goto(server.url);
    await signInFromHome(page, 'bench');
    if (ai) await agree(page);
    const times: number[] = [];
    for (let start = 0; start < STARTS; start += 1) {
      const asked = ai && page.waitForRequest('**/v1/hints/daily');
      await page.goto(server.url, { waitUntil: 'commit' });
      const shown = await page.waitForFunction(
        () => document.querySelector('[data-testid="hint-text"]') && performance.now(),
      );
      times.push(Number(await shown.jsonValue()));
      await asked;
    }
    return median(times);
  } finally {
    await context.close();
    await server.close();
  }
};

const agree = async (page: Page) => {
  await page.getByTestId('hint-personal').tap();
  await page.getByTestId('consent-switch').tap();
  await page.getByRole('switch', { checked: true }).waitFor();
};
