import type { Browser, BrowserContext, Page, Request } from 'playwright-core';
import { phone } from '../../e2e/support/browser';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';

const STARTS = 7;
/** What comes beside the application's own code: its engine, letters and pictures. */
const BESIDE_THE_CODE = /\.(wasm|woff2|png|webp|svg|ogg|mp3|wav)$|sqlite/;

export const startBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  try {
    const cold: number[] = [];
    const warm: number[] = [];
    let download = { code: 0, all: 0 };
    for (let start = 0; start < STARTS; start += 1) {
      const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
      await markFirstScreen(context, '[data-testid="welcome-screen"]');
      const page = await context.newPage();
      const sizes = countDownload(page);
      cold.push(await openFirstScreen(page, server.url));
      download = await sizes();
      warm.push(await openFirstScreen(page, server.url));
      await context.close();
    }
    return [
      { name: 'cold start to the first screen', value: median(cold), unit: 'ms', limit: 1000 },
      { name: 'warm start to the first screen', value: median(warm), unit: 'ms' },
      { name: 'first download, code', value: download.code / 1000, unit: 'kB', limit: 400 },
      { name: 'first download, everything', value: download.all / 1000, unit: 'kB' },
    ];
  } finally {
    await server.close();
  }
};

export const markFirstScreen = (context: BrowserContext, screen: string) =>
  context.addInitScript((selector) => {
    const observer = new MutationObserver(() => {
      if (!document.querySelector(selector)) return;
      observer.disconnect();
      requestAnimationFrame(() => performance.mark('first-screen'));
    });
    observer.observe(document, { childList: true, subtree: true });
  }, screen);

export const openFirstScreen = async (page: Page, url: string): Promise<number> => {
  await page.goto(url);
  return page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const look = () => {
          const [mark] = performance.getEntriesByName('first-screen');
          if (mark) resolve(mark.startTime);
          else requestAnimationFrame(look);
        };
        look();
      }),
  );
};

/** Compressed bytes as they came over the wire, once everything that was asked for is there. */
const countDownload = (page: Page) => {
  const sizes: Promise<{ url: string; start: number; bytes: number }>[] = [];
  const note = (request: Request) => {
    sizes.push(
      request.sizes().then(({ responseBodySize }) => ({
        url: request.url(),
        start: request.timing().startTime,
        bytes: responseBodySize,
      })),
    );
  };
  page.on('requestfinished', note);
  return async () => {
    page.off('requestfinished', note);
    const shown = await page.evaluate(
      () => performance.timeOrigin + performance.getEntriesByName('first-screen')[0]!.startTime,
    );
    // Screens that are fetched ahead come later and do not delay the first one.
    const files = (await Promise.all(sizes)).filter(({ start }) => start < shown);
    const sum = (some: typeof files) => some.reduce((total, { bytes }) => total + bytes, 0);
    return {
      all: sum(files),
      code: sum(files.filter(({ url }) => !BESIDE_THE_CODE.test(url))),
    };
  };
};
