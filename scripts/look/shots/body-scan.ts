import type { Page } from 'playwright-core';
import { PLACE_IN_PICTURE } from '@/features/body-scan/components/figure';
import { fillScanner, offerScan, SCAN_LINK, startScan } from '../../../e2e/support/body-scan';
import { MIDDLE, type Person, photoOf, standWithin, UPRIGHT } from '../../../e2e/support/people';
import { openOnboarded, type Shot, showWhole, walkTo } from '../ways';

const tutorial = (name: string, steps: number): Shot => {
  const { open, ...shot } = walkTo(`scan-tutorial-${name}`, {
    link: SCAN_LINK,
    opens: 'bodyscan-tutorial',
    taps: Array(steps).fill('bodyscan-tutorial-next'),
  });
  return {
    ...shot,
    open: async (page, address) => {
      await offerScan(page);
      await open(page, address);
    },
  };
};

/** As the outline asks. */
const STAND = standWithin(MIDDLE, PLACE_IN_PICTURE, 3);

/** The real model, before a camera that sees a rendered person or the empty room. */
const scan = (
  name: string,
  person: Person | null,
  then: (page: Page) => Promise<unknown>,
  stand = STAND,
): Shot => ({
  name: `scan-${name}`,
  open: async (page, address) => {
    const { jpeg } = await photoOf(person, 'front', stand);
    page.setDefaultTimeout(90_000);
    await page.addInitScript(`
      navigator.mediaDevices.getUserMedia = async () => {
        const photo = Object.assign(new Image(), { src: 'data:image/jpeg;base64,${jpeg.toString('base64')}' });
        await photo.decode();
        const { width, height } = photo;
        const canvas = Object.assign(document.createElement('canvas'), { width, height });
        setInterval(() => canvas.getContext('2d').drawImage(photo, 0, 0), 500);
        return canvas.captureStream();
      };`);
    await offerScan(page, stand);
    await openOnboarded(page, address, 'bodyscan-intro', SCAN_LINK, fillScanner(MIDDLE.heightCm));
    await then(page);
  },
});

const until =
  (testId: string, hasText?: RegExp) =>
  async (page: Page): Promise<void> => {
    await startScan(page);
    await page.getByTestId(testId).filter({ hasText }).waitFor();
  };

const untilCorrected = async (page: Page): Promise<void> => {
  await startScan(page);
  await page.getByTestId('bodyscan-camera-stage').getByRole('alert').waitFor();
};

export const SHOTS: readonly Shot[] = [
  tutorial('what', 0),
  tutorial('front', 3),
  tutorial('side', 4),
  tutorial('private', 5),
  walkTo('scan-unavailable', {
    link: SCAN_LINK,
    opens: 'bodyscan-message',
    fill: fillScanner(170),
  }),
  scan('intro', null, showWhole),
  scan('empty-room', null, untilCorrected),
  scan('too-close', MIDDLE, untilCorrected, { ...UPRIGHT, away: 0.9 }),
  { ...scan('countdown', MIDDLE, until('bodyscan-countdown')), isFleeting: true },
  {
    ...scan('sweep', MIDDLE, async (page) => {
      await until('bodyscan-scan-window')(page);
      await page.waitForFunction(
        () => Number(document.querySelector('[role=progressbar]')?.ariaValueNow) > 50,
      );
    }),
    isFleeting: true,
  },
  scan('side', MIDDLE, until('bodyscan-step', /^\p{Cf}?[2۲]/u)),
];
