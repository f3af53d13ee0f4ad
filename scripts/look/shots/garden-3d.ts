import type { Frame, Page } from 'playwright-core';
import { setLocal } from '@/data/local-keys';
import type { GardenSceneMessage, GardenSceneState } from '@/features/garden/stage3d/messages';
import { MAX_STAGE, PLACE_ORDER, perKind } from '@/features/garden/vocabulary';
import { growGarden } from '../../../e2e/support/diary/garden';
import { enter3DGarden, filmScenes, hearScenes } from '../../../e2e/support/garden-3d';
import { openOnboarded, type Shot } from '../ways';
import { GARDENS, setHour } from './garden';

/** Smooth edges, as a phone draws them, and yet nothing that moves while the picture is taken. */
const LEVEL = 3;

const open = async (page: Page, address: string, name: string): Promise<Frame> => {
  const [logs, hour] = GARDENS[name]!;
  const at = await setHour(page, hour);
  await page.emulateMedia({ reducedMotion: 'reduce' });
  // A frame does not learn of the screen that a test pretends to have.
  await page.addInitScript('devicePixelRatio = 2');
  await Promise.all([hearScenes(page), filmScenes(page)]);
  await openOnboarded(page, address, 'home-garden', '', (db) => {
    growGarden(db, logs);
    setLocal(db, 'scene3d.quality.garden', JSON.stringify({ level: LEVEL, at }));
  });
  const scene = await enter3DGarden(page);
  await scene.evaluate('film.isHeld = true');
  await draw(scene);
  return scene;
};

/** The second frame is the fine one that stays. */
const draw = (scene: Frame) =>
  scene.evaluate<string>(
    'film.next(1), film.next(1), dispatchEvent(new Event("resize")), c.toDataURL()',
  );

const tell = (scene: Frame, message: GardenSceneMessage) =>
  scene.evaluate(`garden.receive(${JSON.stringify(message)})`);

/** Shows pictures of the page side by side, in place of the application. */
const showRow = async (page: Page, pictures: readonly string[]) => {
  const { width, height } = (await page.getByTestId('garden-3d').boundingBox())!;
  await page.goto('about:blank');
  await page.setViewportSize({ width: width * pictures.length, height: Math.round(height) });
  const row = pictures.map((picture) => `<img src="${picture}" width="${width}">`).join('');
  await page.setContent(
    `<meta name="viewport" content="width=device-width"><body style="margin: 0; display: flex">${row}`,
  );
};

const BARE: GardenSceneState = {
  type: 'state',
  part: 'day',
  stages: perKind(() => 0),
  wilt: perKind(() => 0),
  leaves: [],
  gifts: [],
  low: false,
  reduced: true,
  selected: null,
};

export const SHOTS: readonly Shot[] = [
  ...Object.keys(GARDENS)
    .filter((name) => !name.startsWith('stage-'))
    .map(
      (name): Shot => ({
        name: `garden-3d-screen-${name}`,
        open: async (page, address) => void (await open(page, address, name)),
      }),
    ),
  {
    name: 'garden-3d-screen-place',
    open: async (page, address) => {
      const scene = await open(page, address, 'wilted');
      await page.getByTestId('garden-care-water').tap();
      await page.getByTestId('garden-action').waitFor();
      await draw(scene);
    },
  },
  ...PLACE_ORDER.map(
    (place): Shot => ({
      name: `garden-3d-stages-${place}`,
      open: async (page, address) => {
        const scene = await open(page, address, 'first-day');
        const pictures: string[] = [];
        for (let stage = 0; stage <= MAX_STAGE; stage += 1) {
          await tell(scene, { ...BARE, stages: perKind(() => stage), selected: place });
          await tell(scene, { type: 'visit', place });
          pictures.push(await draw(scene));
        }
        await showRow(page, pictures);
      },
    }),
  ),
  {
    name: 'garden-3d-four-sides',
    open: async (page, address) => {
      const scene = await open(page, address, 'grown-day');
      const pictures: string[] = [];
      for (let side = 0; side < 4; side += 1) {
        // A quarter of a round, and as far away as it goes.
        await scene.evaluate(`for (let notch = 0; notch < 5; notch += 1) {
          c.dispatchEvent(new WheelEvent('wheel', { deltaX: ${side && 30}, deltaY: 30 }));
        }`);
        pictures.push(await draw(scene));
      }
      await showRow(page, pictures);
    },
  },
];
