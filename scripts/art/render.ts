/** Renders one picture, one sheet of frames or one loop. */
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import sharp from 'sharp';
import type { Loop } from '../../design/zizu/studio/picture';
import { encodeLoop, encodeStill } from './encode';
import type { Entry } from './pictures';
import type { Studio } from './studio';

/** Renders per picture: more give softer shadows and cleaner edges. */
export const QUALITY = {
  stills: { samples: 32 },
  sheets: { samples: 16 },
  loops: { samples: 24, fps: 12 },
  // Quick movements need more frames, and short loops have room for them.
  short: { ms: 2400, fps: 15 },
};
const CACHE = '.cache/art/frames';

export async function renderStill(studio: Studio, picture: Entry): Promise<Buffer> {
  const { width, height, still = 0, format } = picture;
  const shot = { time: still, width, height, samples: QUALITY.stills.samples };
  return encodeStill(await studio.shoot(picture, shot), format);
}

export async function renderSheet(studio: Studio, picture: Entry): Promise<Buffer> {
  const { width, height, sheet } = picture;
  const { frames, columns } = sheet!;
  const tile = async (_: unknown, i: number) => {
    const shot = { time: i / (frames - 1), width, height, samples: QUALITY.sheets.samples };
    const input = await (await studio.shoot(picture, shot)).png().toBuffer();
    return { input, left: (i % columns) * width, top: Math.floor(i / columns) * height };
  };
  const tiles = await Promise.all(Array.from({ length: frames }, tile));
  const size = { width: width * columns, height: height * Math.ceil(frames / columns) };
  const ground = sharp({ create: { ...size, channels: 4, background: '#0000' } });
  return encodeStill(sharp(await ground.composite(tiles).png().toBuffer()));
}

/** Frames are kept until the loop is whole, so that an interrupted run loses little. */
export async function renderLoop(
  studio: Studio,
  picture: Entry,
  loop: Loop,
  print: string,
): Promise<Buffer> {
  const { width, height, ms, once } = loop;
  const { still = 0 } = picture;
  const { fps } = ms > QUALITY.short.ms ? QUALITY.loops : QUALITY.short;
  const count = Math.round((ms / 1000) * fps);
  const folder = `${CACHE}/${print}`;
  mkdirSync(folder, { recursive: true });
  const frame = async (i: number): Promise<Buffer> => {
    const file = `${folder}/${i}.png`;
    if (!existsSync(file)) {
      // A one-shot shows its first and its last moment. A loop begins as its still, and comes round to it.
      const time = once ? i / (count - 1) : (still + i / count) % 1;
      const shot = { time, width, height, samples: QUALITY.loops.samples };
      writeFileSync(`${file}.part`, await (await studio.shoot(picture, shot)).png().toBuffer());
      renameSync(`${file}.part`, file);
    }
    return readFileSync(file);
  };
  const frames = await Promise.all(Array.from({ length: count }, (_, i) => frame(i)));
  const made = await encodeLoop(frames, loop);
  rmSync(folder, { recursive: true });
  return made;
}
