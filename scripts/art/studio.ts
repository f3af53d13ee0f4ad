/** Opens the studio page in a browser without a window. WebGL runs on the processor, so any machine will do. */
import { existsSync } from 'node:fs';
import { type Browser, chromium, type Page } from 'playwright-core';
import sharp, { type Sharp } from 'sharp';
import { bundle, from } from './bundle';
import type { Shot } from './perform';
import type { Entry } from './pictures';

const CHROMIUM = process.env.CHROMIUM ?? '/usr/bin/chromium';
const FLAGS = [
  '--use-gl=angle',
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--disable-background-networking',
  '--no-first-run',
  '--disable-component-update',
  '--disable-sync',
];

export interface Studio {
  shoot(picture: Entry, shot: Shot): Promise<Sharp>;
  close(): Promise<void>;
}

type Performer = { shoot(file: string, shot: Shot): string };

/** Each has a browser of its own, since one browser draws for all its pages in turn. */
const STAGES = 2;

/** All that the browser needs to render any picture. */
export const stageCode = (): Promise<string> =>
  bundle(`
    import { perform } from ${from('scripts/art/perform')};
    import { pictures } from ${from('scripts/art/pictures')};
    window.shoot = (file, shot) => perform(pictures.find((p) => p.file === file), shot);
  `);

export async function openStudio(code: string): Promise<Studio> {
  if (!existsSync(CHROMIUM)) {
    throw new Error(
      `Pictures need Chromium at ${CHROMIUM} (Debian: apt install chromium), or its path in CHROMIUM`,
    );
  }
  const browsers = await Promise.all(
    Array.from({ length: STAGES }, () =>
      chromium.launch({ executablePath: CHROMIUM, args: FLAGS }),
    ),
  );
  const free = await Promise.all(browsers.map((browser) => openStage(browser, code)));
  const waiting: ((page: Page) => void)[] = [];
  const take = (): Page | Promise<Page> =>
    free.pop() ?? new Promise<Page>((resolve) => waiting.push(resolve));
  const give = (page: Page) => {
    const next = waiting.shift();
    if (next) next(page);
    else free.push(page);
  };
  return {
    async shoot({ file }, shot) {
      const page = await take();
      try {
        const pixels = await page.evaluate(
          ([name, s]) => (window as unknown as Performer).shoot(name, s),
          [file, shot] as const,
        );
        const raw = { width: shot.width, height: shot.height, channels: 4 as const };
        return sharp(Buffer.from(pixels, 'base64'), { raw }).flip();
      } finally {
        give(page);
      }
    },
    async close() {
      await Promise.all(browsers.map((browser) => browser.close()));
    },
  };
}

async function openStage(browser: Browser, code: string): Promise<Page> {
  const page = await browser.newPage();
  page.on('pageerror', (error) => console.error(error.message));
  await page.setContent('<!doctype html>');
  await page.addScriptTag({ content: code, type: 'module' });
  await page.waitForFunction(() => 'shoot' in window);
  return page;
}
