/** Brings sounds to the same loudness, as the ear hears it. */
import { SAMPLE_RATE } from './synth';

/** The ear takes in about this much at a time. */
const WINDOW = Math.round(0.1 * SAMPLE_RATE);
const TARGET = 0.13;
const PEAK = 0.8;

/** Loudest stretch of a sound, as a small loudspeaker and the ear weigh low and high notes. */
export function loudness(sound: Float64Array): number {
  const low = 1 - Math.exp((-2 * Math.PI * 350) / SAMPLE_RATE);
  const high = 1 - Math.exp((-2 * Math.PI * 1500) / SAMPLE_RATE);
  let bass = 0;
  let soft = 0;
  const power = Float64Array.from(sound, (v) => {
    bass += low * (v - bass);
    soft += high * (v - soft);
    return (v - bass + 0.6 * (v - soft)) ** 2;
  });
  let sum = 0;
  let most = 0;
  for (let i = 0; i < power.length; i++) {
    sum += power[i]! - (i >= WINDOW ? power[i - WINDOW]! : 0);
    most = Math.max(most, sum);
  }
  return Math.sqrt(most / WINDOW);
}

export function level(sound: Float64Array): Float64Array {
  const loud = TARGET / loudness(sound);
  const peak = sound.reduce((most, v) => Math.max(most, Math.abs(v)), 0);
  const gain = Math.min(loud, PEAK / peak);
  return sound.map((v) => v * gain);
}
