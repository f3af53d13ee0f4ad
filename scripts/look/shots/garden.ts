import type { Page } from 'playwright-core';
import { STAGE_DAYS } from '@/features/garden/vocabulary';
import { everyKind, type GardenLogs, growGarden } from '../../../e2e/support/diary/garden';
import { enterFlatGarden, tapGarden } from '../../../e2e/support/garden';
import { openOnboarded, type Shot, walkTo } from '../ways';

const TODAY = '2026-03-05';
const GROWN = everyKind(TODAY, 30);
const WILTED: GardenLogs = { ...everyKind('2026-01-20', 30), dose: [TODAY, 30] };

/** What was logged, and the hour at which it is looked at. */
export const GARDENS: Record<string, readonly [GardenLogs, hour: number]> = {
  'first-day': [{ water: [TODAY, 1] }, 10],
  week: [{ ...everyKind(TODAY, 3), water: [TODAY, 7], dose: [TODAY, 1], workout: [TODAY, 2] }, 10],
  ...Object.fromEntries(
    STAGE_DAYS.map((days, index) => [`stage-${index + 1}`, [everyKind('2026-03-03', days), 10]]),
  ),
  drooping: [
    { ...everyKind('2026-03-01', 30), workout: ['2026-02-24', 30], weight: ['2026-02-15', 30] },
    10,
  ],
  wilted: [WILTED, 10],
  'grown-dawn': [GROWN, 6],
  'grown-day': [GROWN, 12],
  'grown-dusk': [GROWN, 18],
  'grown-night': [GROWN, 23],
};

/** Answers with the time that it has set. */
export const setHour = async (page: Page, hour: number): Promise<string> => {
  const time = `${TODAY}T${String(hour).padStart(2, '0')}:00+01:00`;
  await page.clock.setSystemTime(time);
  return time;
};

const openFlat = async (page: Page, address: string, logs: GardenLogs, hour: number) => {
  await setHour(page, hour);
  await openOnboarded(page, address, 'home-garden', '', (db) => growGarden(db, logs));
  await enterFlatGarden(page);
};

/** The window is made as wide as the world, and the stage no longer cuts it off. */
const showWholeWorld = async (page: Page) => {
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  await page.evaluate(() => {
    const stage = document.querySelector<HTMLElement>('[data-testid="garden-2d"]')!;
    for (const animation of stage.getAnimations({ subtree: true })) animation.commitStyles();
    const copy = stage.cloneNode(true) as HTMLElement;
    const originals = stage.querySelectorAll('canvas');
    copy.querySelectorAll('canvas').forEach((canvas, index) => {
      canvas.getContext('2d')?.drawImage(originals[index]!, 0, 0);
    });
    const [sky, world] = [...copy.children] as HTMLElement[];
    sky!.style.transform = `translateY(-12vh) scale(${(2 * stage.offsetWidth) / originals[0]!.offsetWidth})`;
    world!.style.transform = 'none';
    copy.dir = 'ltr';
    copy.style.cssText += 'position: fixed; top: 0; left: 0';
    document.body.replaceChildren(copy);
  });
  await page.setViewportSize({ width: 2 * width, height: height - 152 });
};

export const SHOTS: readonly Shot[] = [
  ...Object.entries(GARDENS).map(
    ([name, [logs, hour]]): Shot => ({
      name: `garden-2d-world-${name}`,
      isFlat: true,
      open: async (page, address) => {
        await openFlat(page, address, logs, hour);
        await showWholeWorld(page);
      },
    }),
  ),
  ...['first-day', 'wilted', 'grown-night'].map(
    (name): Shot => ({
      name: `garden-2d-screen-${name}`,
      isFlat: true,
      open: (page, address) => openFlat(page, address, ...GARDENS[name]!),
    }),
  ),
  {
    name: 'garden-2d-screen-place',
    isFlat: true,
    open: async (page, address) => {
      await openFlat(page, address, everyKind(TODAY, 14), 18);
      await tapGarden(page, { x: 0.65, y: 0.5 });
      await page.getByTestId('garden-2d').getByTestId('zizu-pose-good').waitFor();
    },
  },
  walkTo('garden-settings', {
    link: '/open/settings',
    opens: 'settings-screen',
    taps: ['open-section-garden'],
  }),
];
