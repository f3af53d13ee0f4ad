import { describe, expect, test } from 'vitest';
import { sounds } from './index';
import { loudness } from './loudness';
import { SAMPLE_RATE } from './synth';

const made = Object.entries(sounds).map(([name, make]) => [name, make()] as const);

describe('feedback sounds', () => {
  test('there is one for each of seven animals and four kinds', () => {
    expect(made).toHaveLength(28);
    expect(new Set(made.map(([, sound]) => sound.join())).size).toBe(28);
  });

  test.each(made)('%s is short, never clips and ends in silence', (_, sound) => {
    expect(sound.length / SAMPLE_RATE).toBeLessThan(0.7);
    expect(Math.max(...sound.map(Math.abs))).toBeLessThanOrEqual(0.8);
    expect(Math.abs(sound[0]!)).toBeLessThan(0.01);
    expect(Math.abs(sound.at(-1)!)).toBeLessThan(0.001);
  });

  test('all are equally loud', () => {
    const levels = made.map(([, sound]) => 20 * Math.log10(loudness(sound)));
    expect(Math.max(...levels) - Math.min(...levels)).toBeLessThan(1);
  });
});
