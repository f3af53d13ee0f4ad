// The whole scan with the browser's own camera and sensor, and the real model.
import fs from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { expect, it, onTestFinished } from 'vitest';
import { listScanSessions } from '@/features/body/store';
import { startServer } from '../server/start';
import {
  fillScanner,
  SCAN_LINK,
  SCAN_PERMISSIONS,
  standPhone,
  startScan,
} from './support/body-scan';
import { openKeptContext, setHidden, temporaryFolder } from './support/browser';
import { readDatabaseOf } from './support/database';
import { LEANING, photoOf, SLIM, UPRIGHT } from './support/people';
import { errorsOf } from './support/people/measure';
import truths from './support/people/truths.json';
import { seedOnboarded } from './support/seed';

const PATIENCE = { timeout: 90_000 };

it('scans without a touch and without the network, and keeps nothing but the sizes', async () => {
  const folder = temporaryFolder();
  const [profile, film] = [path.join(folder, 'profile'), path.join(folder, 'camera.mjpeg')];
  /** What the camera sees when it is opened the next time. */
  const show = ({ jpeg }: { jpeg: Buffer }) => {
    fs.writeFileSync(`${film}.next`, Buffer.concat([jpeg, jpeg]));
    fs.renameSync(`${film}.next`, film);
  };
  const room = sharp((await photoOf(null, 'front')).jpeg);
  const narrow = { left: 180, top: 0, width: 1080, height: 1920 };
  show({ jpeg: await room.extract(narrow).jpeg().toBuffer() });
  const front = await photoOf(SLIM, 'front', LEANING);
  const side = await photoOf(SLIM, 'side', LEANING);

  const server = await startServer({ dataDir: path.join(folder, 'server'), appDir: 'dist/app' });
  const context = await openKeptContext(
    profile,
    { deviceScaleFactor: 1, permissions: SCAN_PERMISSIONS },
    ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${film}`],
  );
  let serverClosed: Promise<unknown> | undefined;
  onTestFinished(async () => {
    await Promise.all([context.close(), serverClosed ?? server.close()]);
    fs.rmSync(folder, { recursive: true, force: true });
  });
  context.setDefaultTimeout(PATIENCE.timeout);
  await context.addInitScript(watchCamera);
  const page = await context.newPage();
  const status = (text: string) => page.getByTestId('bodyscan-status').getByText(text).waitFor();
  const expectCamera = (count: number) => expect.poll(() => liveTracks(page), PATIENCE).toBe(count);
  const models = async () => (await cachedFiles(page)).filter((file) => file.includes('/models/'));

  // The application installs itself without the model, which comes when the scan is opened.
  await seedOnboarded(page, server.url, fillScanner(SLIM.heightCm, true));
  const stand = await standPhone(page, { ...UPRIGHT, leanBackDeg: 12 });
  await page.goto(server.url);
  await page.evaluate(async () => void (await navigator.serviceWorker.ready));
  expect(await models()).toEqual([]);
  await page.goto(server.url + SCAN_LINK);
  await expect.poll(models, PATIENCE).toHaveLength(4);

  serverClosed = server.close();
  await serverClosed;
  await (await context.newCDPSession(page)).send('Network.clearBrowserCache');
  const strayRequests: string[] = [];
  context.on('request', (request) => {
    const isOurs = new URL(request.url()).origin === server.url;
    if (!isOurs || request.method() !== 'GET' || request.url().length > 200)
      strayRequests.push(request.url());
  });
  await page.goto(server.url + SCAN_LINK);
  await page.getByTestId('bodyscan-tutorial-skip').tap();
  await page.getByRole('button', { name: 'Turn on and start' }).tap();
  await startScan(page);

  await status('Camera is tilted — straighten it slightly');
  expect(await page.getByTestId('bodyscan-tilt').textContent()).toContain('tilted 12°');
  stand(LEANING);
  await status('Step into the frame');
  // The outline stands for a place in the picture's whole height.
  const shown = await page.getByTestId('bodyscan-preview').boundingBox();
  expect(shown!.width / shown!.height).toBeCloseTo(narrow.width / narrow.height);
  await expectCamera(1);
  await setHidden(page, true);
  await expectCamera(0);
  expect(await page.getByTestId('bodyscan-countdown').count()).toBe(0);
  await setHidden(page, false);
  await expectCamera(1);

  // A camera that stops is opened again, and now sees somebody.
  show(front);
  await page.evaluate(() =>
    (globalThis as Watched).tracks?.at(-1)?.dispatchEvent(new Event('ended')),
  );
  await page.getByTestId('bodyscan-countdown').waitFor();
  expect(await page.getByTestId('bodyscan-camera-failed').count()).toBe(0);
  show(side);

  await page.getByTestId('composition-scan-again').waitFor();
  await expectCamera(0);
  const poseWorkers = () => page.workers().filter((worker) => worker.url().includes('pose'));
  await expect.poll(poseWorkers, PATIENCE).toEqual([]);
  const report = await page.getByTestId('composition-screen').textContent();
  await page.getByTestId('header-back').last().tap();
  await page.getByTestId('home-greeting').waitFor();
  expect(await page.getByTestId(/^bodyscan-/).count()).toBe(0);

  expect(strayRequests).toEqual([]);
  const isBuilt = (file: string) => fs.existsSync(path.join('dist/app', file));
  expect((await cachedFiles(page)).filter((file) => !isBuilt(file))).toEqual([]);
  await context.close();
  expect(filesWithPictures(profile)).toEqual([]);
  readDatabaseOf(profile, (db) => {
    const [scan, ...others] = listScanSessions(db);
    expect(others).toEqual([]);
    expect(scan).toMatchObject({ heightCm: 162, weightKg: 78.4, shape: expect.anything() });
    for (const [site, error] of errorsOf(scan!.circumferencesCm, truths.slim)) {
      expect(Math.abs(error ?? 100), site).toBeLessThanOrEqual(12);
      expect(report).toContain(`${scan!.circumferencesCm[site]}`);
    }
    const entities = db.all('SELECT DISTINCT entity FROM oplog').map(({ entity }) => entity);
    expect(entities.join()).not.toMatch(/scan|measurement/);
  });
}, 300_000);

type Watched = { tracks?: MediaStreamTrack[] };

const watchCamera = () => {
  const { mediaDevices } = navigator;
  if (!mediaDevices) return;
  const open = mediaDevices.getUserMedia.bind(mediaDevices);
  const tracks: MediaStreamTrack[] = [];
  (globalThis as Watched).tracks = tracks;
  mediaDevices.getUserMedia = async (wish) => {
    const stream = await open(wish);
    tracks.push(...stream.getTracks());
    return stream;
  };
};

const liveTracks = (page: Page) =>
  page.evaluate(
    () => (globalThis as Watched).tracks?.filter(({ readyState }) => readyState === 'live').length,
  );

const cachedFiles = (page: Page) =>
  page.evaluate(async () => {
    const names = await caches.keys();
    const lists = await Promise.all(names.map(async (name) => (await caches.open(name)).keys()));
    return lists.flat().map(({ url }) => new URL(url).pathname);
  });

/** A JPEG of the camera's size, any JPEG as Base64, and a row of a mask, in one or two bytes a letter. */
const TRACES = [
  Buffer.from('ffc0001108078005a0', 'hex'),
  ...['/9j/4AAQSkZJRg', `${'0'.repeat(100)}${'1'.repeat(10)}`].flatMap((text) => [
    Buffer.from(text),
    Buffer.from(text, 'utf16le'),
  ]),
];

const filesWithPictures = (folder: string) =>
  fs
    .readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.join(entry.parentPath, entry.name))
    .filter((file) => {
      const bytes = fs.readFileSync(file);
      return TRACES.some((trace) => bytes.includes(trace));
    });
