// Looks for barcodes in the pictures that it is sent, beside the page: one takes tens of milliseconds.
import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill';
import engine from 'zxing-wasm/reader/zxing_reader.wasm?url';
import { BARCODE_FORMATS, type FromReader } from './codes';

// Left to itself, the library fetches its engine from a foreign host.
prepareZXingModule({ overrides: { locateFile: () => engine } });

const detector = new BarcodeDetector({ formats: [...BARCODE_FORMATS] });

/**
 * A check digit lets one wrong reading in ten pass, and bars that fall badly on the pixels are misread
 * alike in every picture. So pictures take turns in two sizes, and a code counts once both have shown it.
 */
const ENLARGED = 1.25;
let isEnlarged = true;
const lastSeen = new Map<boolean, string[]>();

const read = async (frame: ImageBitmap): Promise<string[]> => {
  isEnlarged = !isEnlarged;
  const picture = isEnlarged
    ? await createImageBitmap(frame, { resizeWidth: Math.round(frame.width * ENLARGED) })
    : frame;
  const found = await detector.detect(picture).finally(() => picture.close());
  const codes = found.map(({ rawValue }) => rawValue);
  if (codes.length > 0) lastSeen.set(isEnlarged, codes);
  return codes.filter((code) => lastSeen.get(!isEnlarged)?.includes(code));
};

self.addEventListener('message', async ({ data: frame }: MessageEvent<ImageBitmap>) => {
  const answer = await read(frame).then(
    (codes): FromReader => ({ kind: 'read', codes }),
    (): FromReader => ({ kind: 'failed' }),
  );
  frame.close();
  self.postMessage(answer);
});
