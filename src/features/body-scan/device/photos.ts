import type { BodyScanModule, Detection } from '@/platform/body-scan';
import type { ScanDetection } from '../geometry/landmarks';
import { bytesToBase64, readExif } from './jpeg';
import type { CaptureCallbacks } from './types';

export const MASK_COLUMNS = 384;

/** Captures and probes of one camera. They run one at a time, and a failure stops no later one. */
export const createPhotoCalls = (
  module: Pick<BodyScanModule, 'detect' | 'detectPose'>,
  takeJpeg: () => Promise<Uint8Array>,
) => {
  let turn: Promise<unknown> = Promise.resolve();
  const analyse = (
    detect: (jpegBase64: string) => Promise<Detection>,
    callbacks?: CaptureCallbacks,
  ): Promise<ScanDetection> => {
    const call = turn.then(async () => {
      const bytes = await takeJpeg();
      callbacks?.onPhotoTaken();
      const jpegBase64 = bytesToBase64(bytes);
      const { orientation, focal35mm } = readExif(bytes);
      callbacks?.onPhotoReady({ jpegBase64, orientation });
      // Only the preview is mirrored.
      return { ...(await detect(jpegBase64)), mirrored: false, focalLength35mm: focal35mm };
    });
    turn = call.catch(() => {});
    return call;
  };
  return {
    capture: (callbacks: CaptureCallbacks) =>
      analyse((jpeg) => module.detect(jpeg, MASK_COLUMNS), callbacks),
    probe: () => analyse(module.detectPose),
  };
};
