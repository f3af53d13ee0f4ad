import fs from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';

/** The browser's arguments for a camera that shows these JPEG pictures in a loop. */
export const fakeCamera = (folder: string, frames: readonly Buffer[]): string[] => {
  const file = path.join(folder, 'camera.mjpeg');
  fs.writeFileSync(file, Buffer.concat(frames));
  return ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${file}`];
};

/** A package with an EAN-13, held a little askew. */
export const barcodePicture = (code: string): Promise<Buffer> => {
  const [first = 0, ...digits] = [...code].map(Number);
  const drawn = digits.map((digit, at) => {
    const odd = ODD_DIGITS[digit] ?? '';
    const right = odd.replace(/./g, (bit) => (bit === '1' ? '0' : '1'));
    if (at >= 6) return right;
    return PARITIES[first]?.[at] === 'G' ? [...right].reverse().join('') : odd;
  });
  const bits = ['101', ...drawn.slice(0, 6), '01010', ...drawn.slice(6), '101'].join('');
  const bars = [...bits].map((bit, at) => (bit === '1' ? `M${130 + 4 * at} 150h4v180h-4z` : ''));
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="640" height="480">
    <rect width="640" height="480" fill="#e9e2d4"/>
    <path transform="rotate(4 320 240)" fill="#222" d="${bars.join('')}"/></svg>`;
  return sharp(Buffer.from(picture)).jpeg().toBuffer();
};

const ODD_DIGITS =
  '0001101 0011001 0010011 0111101 0100011 0110001 0101111 0111011 0110111 0001011'.split(' ');
const PARITIES = 'LLLLLL LLGLGG LLGGLG LLGGGL LGLLGG LGGLLG LGGGLL LGLGLG LGLGGL LGGLGL'.split(' ');
