/*
 * Walks through every screen after the server has been stopped, leaning on the service worker and
 * what it has cached. The order matters: pictures are cached first, then the server stops, then a
 * reload starts the app without it. Faults are collected softly per stop, so one bad screen does
 * not hide the next.
 */
import fs from 'node:fs';
import type { ConsoleMessage, Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { translatorFor } from '@/i18n';
import { barcodePicture } from '../support/camera';
import { frontOf } from '../support/navigator';
import { PRODUCT } from '../support/packaged-foods';
import { visibleFaultsOf, watchConsole } from './faults';
import { type Diary, startWorld, takeSteps, WALK_MS } from './walk';

it.each([
  ['nothing', 'fa'],
  ['year', 'en-US'],
] satisfies [Diary, string][])(
  'opens every screen with the server gone, and says where it is missed: %s, %s',
  async (diary, locale) => {
    const world = await startWorld(await barcodePicture(PRODUCT.code));
    onTestFinished(world.close);
    const { page, stops, visit } = await world.openPhone(diary, {
      locale,
      serviceWorkers: 'allow',
    });
    // A picture still missing when the server stops could no longer be fetched.
    await expect.poll(() => missingPictures(page), { timeout: 120_000 }).toEqual([]);
    await world.stopServer();
    // Set up before the reload, so that errors from starting offline count towards the first stop.
    const errors = watchConsole(page, isForServer);
    await page.reload();
    await page.getByTestId('home-screen').waitFor();

    for (const stop of stops) {
      await visit({ ...stop, from: undefined });
      // Without entries, an account and consents, most screens have nothing to ask the server.
      if (stop.offline && diary === 'year') {
        await takeSteps(page, stop.offline.steps);
        // English is enough here, since only the 'year' diary gets this far and it runs in en-US.
        await frontOf(page).getByText(translatorFor('en')(stop.offline.says)).first().waitFor();
      }
      const faults = [...(await visibleFaultsOf(page)), ...errors()];
      expect.soft(faults, `${stop.route} (${stop.shows})`).toEqual([]);
    }
  },
  WALK_MS,
);

/** A browser reports each request that fails. All other files must come from the phone. */
const isForServer = (message: ConsoleMessage) =>
  message.text().startsWith('Failed to load resource') &&
  /\/(v1|media|assets\/models)\/|openfoodfacts/.test(message.location().url);

/** A visit lasts until the pictures and sounds have come in the background. */
const missingPictures = (page: Page) =>
  page.evaluate(
    async (files) => {
      await navigator.serviceWorker.ready;
      const kept = await Promise.all(files.map((file) => caches.match(`/assets/${file}`)));
      // `caches.match` gives undefined for a file that is not cached, which keeps it in the list.
      return files.filter((_, index) => !kept[index]);
    },
    fs.readdirSync('dist/scripted/assets').filter((file) => /\.(webp|png|wav)$/.test(file)),
  );
