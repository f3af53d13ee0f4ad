// Looks for barcodes in the pictures that it is sent, beside the page: one takes tens of milliseconds.
import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill';
import engine from 'zxing-wasm/reader/zxing_reader.wasm?url';
import { BARCODE_FORMATS, type FromReader } from './codes';

// Left to itself, the library fetches its engine from a foreign host.
prepareZXingModule({ overrides: { locateFile: () => engine } });

const detector = new BarcodeDetector({ formats: [...BARCODE_FORMATS] });

self.addEventListener('message', async ({ data: picture }: MessageEvent<ImageBitmap>) => {
  const answer = await detector.detect(picture).then(
    (found): FromReader => ({ kind: 'read', codes: found.map(({ rawValue }) => rawValue) }),
    (): FromReader => ({ kind: 'failed' }),
  );
  picture.close();
  self.postMessage(answer);
});
