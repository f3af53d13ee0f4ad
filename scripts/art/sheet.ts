/** Lays all finished pictures on a light and a dark ground, to look them over at once. */
import { existsSync, mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import sharp, { type OverlayOptions } from 'sharp';

const GROUNDS = ['#F2F6F3', '#0B110E'];
const TILE = 160;
const COLUMNS = 14;

export async function drawSheet(files: string[], out: string): Promise<void> {
  const made = files.filter(existsSync);
  const tiles = await Promise.all(
    made.map((file) =>
      sharp(file).resize(TILE, TILE, { fit: 'contain', background: '#0000' }).png().toBuffer(),
    ),
  );
  const width = COLUMNS * TILE;
  const height = Math.ceil(tiles.length / COLUMNS) * TILE;
  const layers: OverlayOptions[] = [];
  for (const [n, background] of GROUNDS.entries()) {
    const top = n * height;
    layers.push({ input: { create: { width, height, channels: 4, background } }, left: 0, top });
    for (const [i, input] of tiles.entries()) {
      const row = Math.floor(i / COLUMNS);
      layers.push({ input, left: (i % COLUMNS) * TILE, top: top + row * TILE });
    }
  }
  mkdirSync(dirname(out), { recursive: true });
  const sheet = { width, height: height * GROUNDS.length, channels: 4 as const };
  await sharp({ create: { ...sheet, background: '#fff' } })
    .composite(layers)
    .png()
    .toFile(out);
}
