import sharp from 'sharp';
import { expect, it, vi } from 'vitest';
import { createBodyScanModule } from '@/platform/body-scan';
import type { CameraAccess } from '@/platform/camera';
import { drawnSide } from '../geometry/test-masks';
import { bytesToBase64, readExif } from './jpeg';
import { createNativeBodyScanDevice } from './native';
import { createPhotoCalls } from './photos';

const NO_FACTS = { orientation: 1, focal35mm: null };

it('reads orientation and focal length of a JPEG, however it is cut off', async () => {
  const picture = () =>
    sharp({ create: { width: 8, height: 8, channels: 3, background: 'red' } }).jpeg();
  const tagged = await picture()
    .withMetadata({ orientation: 6 })
    .withExifMerge({ IFD2: { FocalLengthIn35mmFilm: '23' } })
    .toBuffer();
  expect(readExif(tagged)).toEqual({ orientation: 6, focal35mm: 23 });
  expect(readExif(await picture().toBuffer())).toEqual(NO_FACTS);
  expect(readExif(tagged.subarray(1))).toEqual(NO_FACTS);
  for (let end = 0; end < 400; end += 1)
    expect(() => readExif(tagged.subarray(0, end))).not.toThrow();
});

it.each([0, 12_289, 40_000])('encodes %i bytes as Base64', (length) => {
  const bytes = Uint8Array.from({ length }, (_, at) => at * 7);
  expect(bytesToBase64(bytes)).toBe(Buffer.from(bytes).toString('base64'));
});

it('takes a photo only after the probe before it, also after one that failed', async () => {
  const steps: string[] = [];
  const calls = createPhotoCalls(
    {
      detect: async () => drawnSide(),
      detectPose: async () => {
        await new Promise(setImmediate);
        steps.push('probe failed');
        throw new Error('no model');
      },
    },
    async () => Uint8Array.of(1),
  );
  const results = await Promise.allSettled([
    calls.probe(),
    calls.capture({
      onPhotoTaken: () => steps.push('taken'),
      onPhotoReady: () => steps.push('ready'),
    }),
  ]);
  expect(steps).toEqual(['probe failed', 'taken', 'ready']);
  expect(results.map(({ status }) => status)).toEqual(['rejected', 'fulfilled']);
});

it('keeps the model for a scan that lies below the one that is left', async () => {
  const module = { ...createBodyScanModule(), openModel: async () => {}, closeModel: vi.fn() };
  const { model } = createNativeBodyScanDevice({} as CameraAccess, module)!;
  await Promise.allSettled([model.open(), model.open()]);
  model.close();
  expect(module.closeModel).not.toHaveBeenCalled();
  model.close();
  expect(module.closeModel).toHaveBeenCalledOnce();
});
