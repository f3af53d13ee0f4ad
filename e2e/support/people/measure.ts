// Measures rendered people with the worker and the model that the build ships.
import fs from 'node:fs';
import type { Page } from 'playwright-core';
import { SCAN_SITES, type ScanCircumferences, type ScanSite } from '@/features/body/records';
import { assessPosition } from '@/features/body-scan/capture/position';
import { MASK_COLUMNS } from '@/features/body-scan/device/photos';
import type { ScanView } from '@/features/body-scan/geometry/landmarks';
import { measureView } from '@/features/body-scan/geometry/measure';
import type { FrontReading, SideReading } from '@/features/body-scan/geometry/readings';
import { cameraOf } from '@/features/body-scan/geometry/rectifier';
import { circumferencesFrom, siteConfidence } from '@/features/body-scan/geometry/result';
import { tiltState } from '@/features/body-scan/geometry/tilt';
import type { Answer, Detection, Question } from '@/platform/body-scan/model/messages';
import { gravityOf, type Person, photoOf, type Stand, type Tape, UPRIGHT } from '.';

export type Model = Awaited<ReturnType<typeof openModel>>;

/**
 * On an empty page of the application's address, and so under its content policy. `prepare` runs in
 * the worker before the model is loaded.
 */
export const openModel = async (page: Page, appUrl: string, prepare = () => {}) => {
  // Reads the names from the finished build, which must exist before a model is opened.
  const built = fs.readdirSync('dist/app', { recursive: true, encoding: 'utf8' });
  const file = (name: RegExp) => `/${built.find((each) => name.test(each))}`;
  await page.goto(`${appUrl}/base.css`);
  // Waits for the event before the worker is made, so that it cannot be missed.
  const started = page.waitForEvent('worker');
  const worker = await page.evaluateHandle((url) => new Worker(url), file(/pose\.worker/));
  // Playwright sends `prepare` over as source text, so it cannot use variables from around it.
  await (await started).evaluate(prepare);

  const ask = async (question: Question) => {
    // Timed inside the page, from posting to answer, so Playwright's own round trip is not
    // counted. The next message is taken as the answer, whatever it answers, so questions must be
    // asked one after another.
    const { answer, ms } = await worker.evaluate(
      (line, message) =>
        new Promise<{ answer: Answer; ms: number }>((resolve, reject) => {
          const start = performance.now();
          line.addEventListener('error', reject, { once: true });
          line.addEventListener(
            'message',
            ({ data }) => resolve({ answer: data, ms: performance.now() - start }),
            { once: true },
          );
          line.postMessage(message);
        }),
      question,
    );
    // A refusal by the worker becomes an exception here, so callers only handle detections.
    if (!answer.ok) throw new Error(answer.reason);
    return { detection: answer.detection as Detection, ms };
  };
  const files = {
    runtime: file(/models.litert.*\.js$/),
    wasm: file(/models.litert.*\.wasm$/),
    detector: file(/models.pose.*\.data$/),
    landmarks: file(/models.pose.*\.tflite$/),
  };
  // Side by side and before the worker asks, as the application fetches them.
  const fetchMs = await page.evaluate(async (urls) => {
    // Reads each body to its end, so the time covers whole downloads and not just the headers.
    const start = performance.now();
    await Promise.all(urls.map(async (url) => (await fetch(url)).arrayBuffer()));
    return performance.now() - start;
  }, Object.values(files));
  // The question with the files is awaited while this object is built, so `probe` and `capture`
  // are handed out only after the worker has answered it.
  return {
    fetchMs,
    loadMs: (await ask({ files })).ms,
    probe: (jpeg: Buffer) => ask({ jpegBase64: jpeg.toString('base64'), maskColumns: 0 }),
    capture: (jpeg: Buffer) =>
      ask({ jpegBase64: jpeg.toString('base64'), maskColumns: MASK_COLUMNS }),
  };
};

/** What the person is told while they take their place. */
export const issueOf = async (model: Model, person: Person, view: ScanView, stand: Stand) => {
  const { detection } = await model.probe((await photoOf(person, view, stand)).jpeg);
  // `TAKEN` is spread last, so its values win over fields of the same name in the detection.
  const probe = { ...detection, ...TAKEN };
  const tilt = tiltState([gravityOf(stand)]);
  return assessPosition(view, probe, tilt, cameraOf(probe, null), person.heightCm).issue;
};

const TAKEN = { mirrored: false, focalLength35mm: null };

/** `overlaps`: for each photo, the share of their union that mask and true outline have in common. */
export const measurePerson = async (
  model: Model,
  person: Person,
  stand: Stand = UPRIGHT,
  sideStand = stand,
) => {
  const overlaps: number[] = [];
  // A front reading marks the second call: it selects `sideStand` and passes its levels and leg
  // length on to the side view.
  const read = async (view: 'front' | 'side', front?: FrontReading) => {
    const taken = front ? sideStand : stand;
    const { jpeg, outline } = await photoOf(person, view, taken);
    const { detection } = await model.capture(jpeg);
    // Compares cell by cell, so mask and outline must have the same grid. A sum of 2 means both
    // see the person, 1 only one of them. Outline 1110 against mask 0111 gives 1, 2, 2, 1, an
    // overlap of 2 / 4 = 0.5.
    const sums = [...outline].map((cell, at) => Number(cell) + Number(detection.mask[at]));
    overlaps.push(sums.filter((sum) => sum === 2).length / sums.filter(Boolean).length);
    const result = measureView(
      view,
      { ...detection, ...TAKEN },
      {
        capture: { gravity: gravityOf(taken), tiltSpreadDeg: 0, deviceFovDeg: null },
        heightCm: person.heightCm,
        frontLevels: front?.levels ?? null,
        frontLegsCm: front?.legsCm ?? null,
      },
    );
    // A view that cannot be measured ends the whole run, with the person and the view named.
    if (!result.ok) throw new Error(`${person.name}, ${view}: ${result.reason}`);
    return result.reading;
  };
  // The front must come first, since the side is measured with its levels. `overlaps` therefore
  // holds the front, then the side.
  const front = (await read('front')) as FrontReading;
  const side = (await read('side', front)) as SideReading;
  return {
    sizes: circumferencesFrom(front, side),
    confidence: siteConfidence(front, side),
    overlaps,
  };
};

/** In percent of the tape; null where the scan has no size. */
export const errorsOf = (sizes: ScanCircumferences, tape: Tape) =>
  SCAN_SITES.map((site): [ScanSite, number | null] => {
    // The figure is symmetric and the tape has one size per limb, so Left and Right are dropped
    // from the site's name before the lookup.
    const [cm, truth] = [sizes[site], tape[site.replace(/Left|Right/, '') as keyof Tape]];
    // Positive when the scan is too large: 82 cm against a true 80 cm gives 2.5.
    return [site, cm === null ? null : (100 * (cm - truth)) / truth];
  });
