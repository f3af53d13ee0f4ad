/** Writes pictures as WebP or PNG. */
import sharp, { type Sharp } from 'sharp';

export const encodeStill = (picture: Sharp, format: 'webp' | 'png' = 'webp'): Promise<Buffer> =>
  format === 'png'
    ? picture.png({ compressionLevel: 9, effort: 10 }).toBuffer()
    : picture.webp({ quality: 90, alphaQuality: 95, smartSubsample: true, effort: 6 }).toBuffer();

const WORST = 20;
const BEST = 80;

/** Joins frames into an animated WebP of `ms` at the best quality that stays under `limit` bytes. */
export async function encodeLoop(
  frames: Buffer[],
  { ms, limit, once = false }: { ms: number; limit: number; once?: boolean },
): Promise<Buffer> {
  const until = (i: number) => Math.round((i * ms) / frames.length);
  const delay = frames.map((_, i) => until(i + 1) - until(i));
  const encode = (quality: number) =>
    sharp(frames, { join: { animated: true } })
      .webp({
        quality,
        alphaQuality: 80,
        smartSubsample: true,
        // More effort takes four times as long and saves one byte in fifty.
        effort: 4,
        loop: once ? 1 : 0,
        delay,
      })
      .toBuffer();
  let best = await encode(BEST);
  if (best.length <= limit) return best;
  let low = WORST;
  let high = BEST;
  best = await encode(low);
  while (high - low > 4) {
    const middle = Math.round((low + high) / 2);
    const file = await encode(middle);
    if (file.length <= limit) {
      low = middle;
      best = file;
    } else high = middle;
  }
  return best;
}
