/** Writes a sound as a WAV file: one channel, 16 bits. */
import { SAMPLE_RATE } from './synth';

const HEADER = 44;

export function toWav(sound: Float64Array): Uint8Array {
  const bytes = new Uint8Array(HEADER + sound.length * 2);
  const view = new DataView(bytes.buffer);
  const text = (at: number, word: string) => {
    for (let i = 0; i < word.length; i++) bytes[at + i] = word.charCodeAt(i);
  };
  text(0, 'RIFF');
  view.setUint32(4, bytes.length - 8, true);
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, SAMPLE_RATE, true);
  view.setUint32(28, SAMPLE_RATE * 2, true);
  view.setUint16(32, 2, true);
  view.setUint16(34, 16, true);
  text(36, 'data');
  view.setUint32(40, sound.length * 2, true);
  for (const [i, v] of sound.entries()) view.setInt16(HEADER + i * 2, Math.round(v * 32_767), true);
  return bytes;
}
