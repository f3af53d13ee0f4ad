import fs from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { ROUTES } from '@/app/navigation/routes';
import { launchBrowser, phone, temporaryFolder } from '../../e2e/support/browser';
import { WITHOUT_3D } from '../../e2e/support/garden';
import { answerWell } from '../../e2e/support/meal-photo';
import { routeInFront } from '../../e2e/support/navigator';
import { openGallery } from '../../e2e/ui/gallery';
import { startScriptedModel } from '../../server/ai/test-model';
import { startReceiver } from '../../server/care-calls/test-receiver';
import { startLocalServer } from '../lib/server.mjs';
import { LOOKS, type Look } from './looks';
import { joinStrip, STRIP } from './strip';
import { arrange, arrangeAgain, type Shot } from './ways';

const FOLDER = '.cache/look';
const AT_ONCE = Number(process.env.AT_ONCE ?? 4);

const words = process.argv.slice(2);
const isForReadme = words[0] === 'readme';
const isWanted = (name: string) =>
  isForReadme ? STRIP.includes(name) : words.every((word) => new RegExp(word).test(name));

const pictured = new Set<string | undefined>();
let count = 0;

type Job = { shot: Shot; address: string; looks: Look[] };

/** The way to a screen takes longest, so it is walked once for all looks of a language. */
const take = async ({ shot, address, looks }: Job) => {
  const context = await (shot.isFlat ? flatBrowser : browser).newContext(
    phone({ ...looks[0]?.options, serviceWorkers: 'block', deviceScaleFactor: 2 }),
  );
  try {
    // What the device's text size does to a page, whose root is only there once it has been read.
    await context.addInitScript((size) => {
      document.addEventListener('DOMContentLoaded', () => {
        document.documentElement.style.fontSize = `${size * 100}%`;
      });
    }, looks[0]?.text ?? 1);
    const page = await context.newPage();
    await shot.open(page, address);
    await page.getByTestId('site-loading').waitFor({ state: 'detached' });
    pictured.add(await routeInFront(page));
    // Some pictures are put together in the application's place, and follow no other look.
    const canChange = !shot.isFleeting && (await page.locator('#root').count()) > 0;
    for (const [place, look] of looks.entries()) {
      if (place > 0 && !canChange) return looks.slice(place);
      // On a busy machine the first arrangement may have measured the screen before.
      await (place > 0 ? changeLook(page, look) : arrangeAgain(page));
      await page.waitForTimeout(700);
      await page.screenshot({ path: path.join(FOLDER, `${shot.name}-${look.name}.png`) });
      count += 1;
    }
    return [];
  } finally {
    await context.close();
  }
};

const changeLook = async (page: Page, { options, text = 1 }: Look) => {
  const { colorScheme, reducedMotion, viewport } = options;
  await page.emulateMedia({ colorScheme, reducedMotion });
  if (viewport) await page.setViewportSize(viewport);
  await page.evaluate((size) => {
    document.documentElement.style.fontSize = `${size * 100}%`;
  }, text);
  await arrangeAgain(page);
};

const screenShots = async (): Promise<Shot[]> => {
  const files = fs.readdirSync(path.join(import.meta.dirname, 'shots'));
  const modules = await Promise.all(files.map((file) => import(`./shots/${file}`)));
  return modules.flatMap(({ SHOTS }) => SHOTS);
};

/** The development gallery: each of its sections whole, in the same looks. */
const galleryShots = (): Shot[] =>
  galleryFiles().map((file) => {
    const section = path.basename(file, '.tsx');
    return {
      name: `gallery-${section}`,
      open: async (page, address) => {
        // Without a graphics card, a scene that moves leaves no time for a picture of it.
        if (section === 'scene') await page.emulateMedia({ reducedMotion: 'reduce' });
        await page.goto(address);
        await page.locator('#root > *').first().waitFor();
        if (section === 'scene') await page.getByTestId('scene-news').getByText('ready').waitFor();
        await arrange(page, async () => {
          const height = await page.evaluate(() => document.documentElement.scrollHeight);
          const size = page.viewportSize();
          if (size)
            await page.setViewportSize({ width: size.width, height: Math.min(height, 6000) });
        });
      },
    };
  });

const galleryFiles = (): string[] =>
  ['src/ui/gallery/sections', ...fs.readdirSync('src/features').map(galleryOfFeature)]
    .filter((folder) => fs.existsSync(folder))
    .flatMap((folder) => fs.readdirSync(folder));

const galleryOfFeature = (feature: string): string => `src/features/${feature}/gallery`;

// The diary is written on the clocks of the phones that show it.
process.env.TZ = phone({}).timezoneId;

fs.mkdirSync(FOLDER, { recursive: true });
const browser = await launchBrowser();
const flatBrowser = await launchBrowser(WITHOUT_3D);
const dataDir = temporaryFolder();
const team = { CARE_CALL_URL: (await startReceiver()).url, CARE_CALL_MAKERS: 'Novo Nordisk' };
const model = await startScriptedModel();
model.answer = answerWell;
const serve = (build: string, env = {}, folder = build) =>
  startLocalServer({
    ...team,
    ...env,
    CALLS_OUT: '0',
    PORT: '0',
    DATA_DIR: path.join(dataDir, folder),
    APP_DIR: `dist/${build}`,
  });
const [app, scripted, withModel] = await Promise.all([
  serve('app'),
  serve('scripted'),
  serve('app', model.env, 'model'),
]);
const screens = await screenShots();
const sections = galleryShots();
const needsGallery = sections.some(({ name }) =>
  LOOKS.some((look) => isWanted(`${name}-${look.name}.png`)),
);
const gallery = needsGallery ? await openGallery() : null;

const jobsOf = (shot: Shot, addressOf: (look: Look) => string): Job[] => {
  const jobs = new Map<string, Job>();
  for (const look of LOOKS.filter(({ name }) => isWanted(`${shot.name}-${name}.png`))) {
    const address = addressOf(look);
    const key = `${look.language} ${address}`;
    jobs.set(key, { shot, address, looks: [...(jobs.get(key)?.looks ?? []), look] });
  }
  return [...jobs.values()];
};

const jobs = [
  ...screens.flatMap((shot) =>
    jobsOf(shot, () => (shot.hasModel && withModel) || (shot.isScripted ? scripted : app)),
  ),
  ...sections.flatMap((shot) =>
    jobsOf(
      shot,
      ({ language, text = 1 }) =>
        gallery?.address(shot.name.replace('gallery-', ''), { lang: language, text: `${text}` }) ??
        '',
    ),
  ),
];

const failures: string[] = [];
const work = async () => {
  for (let job = jobs.shift(); job; job = jobs.shift()) {
    try {
      const looks = await take(job);
      if (looks.length > 0) jobs.unshift({ ...job, looks });
    } catch (error) {
      failures.push(`${job.shot.name}-${job.looks[0]?.language}: ${error}`);
    }
  }
};
const isWhole = screens.every((shot) => jobs.some((job) => job.shot === shot));
await Promise.all(Array.from({ length: AT_ONCE }, work));

await Promise.all([browser.close(), flatBrowser.close()]);
gallery?.close();
fs.rmSync(dataDir, { recursive: true, force: true });
if (isForReadme && failures.length === 0) await joinStrip(FOLDER);
for (const failure of failures) console.error(failure);
console.log(`${count} pictures in ${FOLDER}`);
const unpictured = isWhole ? Object.keys(ROUTES).filter((route) => !pictured.has(route)) : [];
for (const route of unpictured) console.error(`No picture shows ${route}.`);
process.exit(failures.length + unpictured.length === 0 ? 0 : 1);
