import fs from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { expect, inject, it, onTestFinished } from 'vitest';
import { createNightStorage } from '@/features/sleep/night-storage';
import { parseNights } from '@/features/sleep/recordings';
import { createArchive } from '@/platform/night-sounds/archive';
import { launchBrowser, openContext, startDevice, temporaryFolder } from './support/browser';
import { readDatabaseOf } from './support/database';
import { keepRealClock } from './support/moment';
import { openRoute } from './support/navigator';
import { seedOnboarded } from './support/seed';

keepRealClock();

const appUrl = inject('appUrl');

const RATE = 48_000;
const HUMS = [
  [8, 10],
  [15, 16],
  [21, 24],
] as const;

/** Chromium's arguments for a microphone that hears a room with faint noise and three hums. */
const roomOf = (seconds: number): string[] => {
  const samples = Int16Array.from({ length: seconds * RATE }, (_, index) => {
    const at = index / RATE;
    const isHumming = HUMS.some(([from, to]) => at >= from && at < to);
    return (Math.random() - 0.5) * 200 + (isHumming ? 4000 * Math.sin(2 * Math.PI * 180 * at) : 0);
  });
  const header = Buffer.alloc(44);
  header.write('RIFF....WAVEfmt ');
  header.writeUInt32LE(36 + samples.byteLength, 4);
  // Plain samples of 16 bits on one channel.
  for (const [place, value] of [16, 0x10001, RATE, 2 * RATE, 0x100002].entries()) {
    header.writeUInt32LE(value, 16 + 4 * place);
  }
  header.write('data', 36);
  header.writeUInt32LE(samples.byteLength, 40);
  const file = path.join(folderOfTest(), 'room.wav');
  fs.writeFileSync(file, Buffer.concat([header, Buffer.from(samples.buffer)]));
  return ['--use-fake-device-for-media-stream', `--use-file-for-fake-audio-capture=${file}%noloop`];
};

const folderOfTest = (): string => {
  const folder = temporaryFolder();
  onTestFinished(() => fs.rmSync(folder, { recursive: true, force: true }));
  return folder;
};

const startListening = async (page: Page) => {
  await page.context().grantPermissions(['microphone', 'screen-wake-lock']);
  await page.getByRole('button', { name: 'Start listening' }).click();
  await page.getByTestId('night-sounds-listening').waitFor();
};

const openSleep = async (page: Page) => {
  await seedOnboarded(page, appUrl);
  await page.goto(appUrl);
  await page.getByTestId('open-sleep').click();
};

it('hears three hums at their places, away from its screen too, and keeps only their times', async () => {
  const folder = folderOfTest();
  const { page, kill } = await startDevice(folder, 'en-US', roomOf(30));
  const sent: string[] = [];
  try {
    await openSleep(page);
    page.on('request', (request) => request.method() !== 'GET' && sent.push(request.url()));
    await startListening(page);
    await page.goBack();
    await page.waitForTimeout(27_000);
    await page.getByTestId('open-sleep').click();
    await page.getByRole('button', { name: 'Stop listening' }).click();
    await page.getByTestId('recorded-night').getByText('3 sounds, 1 min in all').waitFor();
    // Another start finds it: it has reached the disk.
    await page.goto(appUrl);
    await page.getByTestId('home-greeting').waitFor();
  } finally {
    await kill();
  }
  const stored = readDatabaseOf(folder, (db) => createArchive(createNightStorage(db)).list());
  const [{ startedAt, sounds } = { startedAt: 0, sounds: [] }] = parseNights(stored);
  const places = sounds.flatMap(({ start, end }) => [start, end]);
  for (const [index, second] of HUMS.flat().entries()) {
    expect(Math.abs((places[index] ?? 0) - startedAt - second * 1000)).toBeLessThan(1000);
  }
  expect(stored.length).toBeLessThan(500);
  // The phone registers for reminders whatever it does.
  expect(sent.filter((url) => !url.includes('/v1/notifications/'))).toEqual([]);
});

it('says when the microphone is refused, and ends the night when it is taken back', async () => {
  const browser = await launchBrowser(roomOf(30));
  onTestFinished(() => browser.close());
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  const refuse = async () => {
    await page.context().clearPermissions();
    await page.context().grantPermissions(['screen-wake-lock']);
  };
  await refuse();
  await openSleep(page);
  await page.getByRole('button', { name: 'Start listening' }).click();
  await page.getByText('Zelmo needs the microphone to listen.').waitFor();

  await startListening(page);
  await page.waitForTimeout(1500);
  await refuse();
  await page.getByTestId('recorded-night').getByText('No sounds stood out').waitFor();
  expect(await page.getByTestId('night-sounds-listening').count()).toBe(0);
  await page.getByRole('button', { name: 'Forget this night' }).click();
  await page.getByTestId('recorded-night').waitFor({ state: 'detached' });
});

/** An iPhone gives no microphone to a page whose sound mixes with others', and takes it back. */
const separateSound = () => {
  const { mediaDevices } = navigator;
  const open = mediaDevices.getUserMedia.bind(mediaDevices);
  const tracks: MediaStreamTrack[] = [];
  let type = 'auto';
  mediaDevices.getUserMedia = async (wish) => {
    if (type === 'ambient') throw new DOMException('No capture', 'InvalidStateError');
    const stream = await open(wish);
    tracks.push(...stream.getTracks());
    return stream;
  };
  const audioSession = {
    get type() {
      return type;
    },
    set type(next) {
      type = next;
      for (const track of type === 'ambient' ? tracks : []) {
        if (track.readyState === 'live') track.dispatchEvent(new Event('ended'));
      }
    },
  };
  Object.assign(navigator, { audioSession });
};

it('listens on an iPhone before and after the first sound of the application', async () => {
  const browser = await launchBrowser(roomOf(30));
  onTestFinished(() => browser.close());
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await page.addInitScript(separateSound);
  await openSleep(page);
  await startListening(page);

  await openRoute(page, 'SettingsSection', { section: 'appearance' });
  await page.getByTestId('sound-switch').tap();
  await openRoute(page, 'Water');
  await page.getByTestId('water-glass').tap();
  await page.getByTestId('water-entries').waitFor();
  await openRoute(page, 'Sleep');
  await page.getByRole('button', { name: 'Stop listening' }).tap();
  expect(await page.evaluate(() => Reflect.get(navigator, 'audioSession').type)).toBe('ambient');
  await startListening(page);
});
