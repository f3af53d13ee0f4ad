import path from 'node:path';
import sharp from 'sharp';

const STRIP_FILE = 'screens.webp';

/** The pictures that the README shows side by side. */
export const STRIP: readonly string[] = [
  'home-year-en-light.png',
  'medication-list-en-light.png',
  'body-path-year-en-light.png',
  'food-diary-filled-fa-dark.png',
  'garden-3d-screen-grown-day-en-light.png',
];

const WIDTH = 450;
const HEIGHT = 1000;
const GAP = 28;
const RADIUS = 36;

export const joinStrip = async (folder: string): Promise<void> => {
  const screens = await Promise.all(STRIP.map((name) => framed(path.join(folder, name))));
  const step = WIDTH + GAP;
  const width = screens.length * step - GAP;
  await sharp({ create: { width, height: HEIGHT, channels: 4, background: '#0000' } })
    .composite(screens.map((input, place) => ({ input, left: place * step, top: 0 })))
    .webp({ quality: 88 })
    .toFile(STRIP_FILE);
};

/** Of a long screen, what a phone shows first. */
const framed = (file: string): Promise<Buffer> =>
  sharp(file)
    .resize(WIDTH, HEIGHT, { position: 'top' })
    .composite([
      { input: outline('fill="none" stroke="#8885" stroke-width="4"') },
      { input: outline(''), blend: 'dest-in' },
    ])
    .toBuffer();

const outline = (paint: string): Buffer =>
  Buffer.from(
    `<svg width="${WIDTH}" height="${HEIGHT}"><rect width="100%" height="100%" rx="${RADIUS}" ${paint}/></svg>`,
  );
