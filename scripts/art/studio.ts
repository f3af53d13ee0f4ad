/** Opens the studio page in a browser without a window. WebGL runs on the processor, so any machine will do. */
import { existsSync } from 'node:fs';
import { chromium } from 'playwright-core';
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

type Page = { shoot(file: string, shot: Shot): string };

export async function openStudio(): Promise<Studio> {
  if (!existsSync(CHROMIUM)) {
    throw new Error(
      `Pictures need Chromium at ${CHROMIUM} (Debian: apt install chromium), or its path in CHROMIUM`,
    );
  }
  const code = await bundle(`
    import { perform } from ${from('scripts/art/perform')};
    import { pictures } from ${from('scripts/art/pictures')};
    window.shoot = (file, shot) => perform(pictures.find((p) => p.file === file), shot);
  `);
  const browser = await chromium.launch({ executablePath: CHROMIUM, args: FLAGS });
  const page = await browser.newPage();
  page.on('pageerror', (error) => console.error(error.message));
  await page.setContent('<!doctype html>');
  await page.addScriptTag({ content: code, type: 'module' });
  await page.waitForFunction(() => 'shoot' in window);
  return {
    async shoot({ file }, shot) {
      const pixels = await page.evaluate(
        ([name, s]) => (window as unknown as Page).shoot(name, s),
        [file, shot] as const,
      );
      const raw = { width: shot.width, height: shot.height, channels: 4 as const };
      return sharp(Buffer.from(pixels, 'base64'), { raw }).flip();
    },
    close: () => browser.close(),
  };
}
