import { whenIdle } from '../idle';
import { encodeWithinLimit, fitWithin } from './limits';

export { MAX_EDGE_PX } from './limits';

/** Upright, small, and made of pixels alone: no place, time or camera. */
export type PreparedPhoto = { jpegBase64: string; width: number; height: number; bytes: number };

/** Closes the picture. Null when no quality fits the limit. */
export const preparePhoto = async (picture: ImageBitmap): Promise<PreparedPhoto | null> => {
  const { width, height } = fitWithin(picture.width, picture.height);
  const canvas = new OffscreenCanvas(width, height);
  try {
    const pen = canvas.getContext('2d');
    if (!pen) throw new Error('No canvas');
    // A JPEG has no transparency, and would show it black.
    pen.fillStyle = '#fff';
    pen.fillRect(0, 0, width, height);
    pen.imageSmoothingQuality = 'high';
    pen.drawImage(picture, 0, 0, width, height);
  } finally {
    picture.close();
  }
  const jpeg = await encodeWithinLimit(async (quality) => {
    const blob = await canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 });
    return new Uint8Array(await blob.arrayBuffer());
  });
  return jpeg && { jpegBase64: toBase64(jpeg), width, height, bytes: jpeg.length };
};

/** Rejects for a file that is no picture. A large photo takes seconds. */
export const prepareFile = async (file: File): Promise<PreparedPhoto | null> => {
  // Some browsers decode on the page's own thread: what is shown meanwhile has to be drawn before.
  await new Promise<void>((drawn) => whenIdle(drawn, DRAWN_WITHIN_MS));
  return preparePhoto(await createImageBitmap(file));
};

/** Call it within a press. Null when the person cancels. */
export const pickPhoto = async (): Promise<File | null> => {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    hidden: true,
  });
  // Some browsers tell nothing of a field that is not in the page.
  document.body.append(input);
  await new Promise((chosen) => {
    input.addEventListener('change', chosen);
    input.addEventListener('cancel', chosen);
    input.click();
  });
  input.remove();
  return input.files?.[0] ?? null;
};

const DRAWN_WITHIN_MS = 100;

const toBase64 = (bytes: Uint8Array): string =>
  btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
