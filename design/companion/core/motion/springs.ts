import { clamp01, lerp, wrap01 } from './easing';

export type Curve = (t: number) => number;

/** Reads between the samples; in a loop the last one leads back to the first. */
export const table =
  (samples: readonly number[], loop: boolean): Curve =>
  (t) => {
    const count = samples.length;
    if (count < 2) return samples[0] ?? 0;
    const place = loop ? wrap01(t) * count : clamp01(t) * (count - 1);
    const index = loop ? Math.floor(place) : Math.min(Math.floor(place), count - 2);
    return lerp(samples[index % count] ?? 0, samples[(index + 1) % count] ?? 0, place - index);
  };

/** Where a damped spring is that chases the targets, each for `stepSeconds`. */
export const follow = (
  targets: readonly number[],
  stepSeconds: number,
  frequency: number,
  damping: number,
  loop: boolean,
): number[] => {
  const h = stepSeconds / SUBSTEPS;
  let position = targets[0] ?? 0;
  let velocity = 0;
  const chase = (target: number) => {
    for (let step = 0; step < SUBSTEPS; step += 1) {
      velocity += (frequency ** 2 * (target - position) - 2 * damping * frequency * velocity) * h;
      position += velocity * h;
    }
    return position;
  };
  // A loop is run through beforehand, until its end joins its start.
  for (let pass = 0; loop && pass < WARMING_PASSES; pass += 1) targets.forEach(chase);
  return targets.map(chase);
};

export const followCurve = (
  curve: Curve,
  durationMs: number,
  frequency: number,
  damping: number,
  loop: boolean,
  count = 240,
): Curve => {
  const targets = Array.from({ length: loop ? count : count + 1 }, (_, i) => curve(i / count));
  return table(follow(targets, durationMs / 1000 / count, frequency, damping, loop), loop);
};

/** Where a spring is, that many seconds after its target jumped from 0 to 1. */
export const springStep = (seconds: number, frequency: number, damping: number): number => {
  if (seconds <= 0) return 0;
  const ratio = Math.min(damping, 0.999);
  const decay = ratio * frequency;
  const swing = frequency * Math.sqrt(1 - ratio ** 2);
  const wave = Math.cos(swing * seconds) + (decay / swing) * Math.sin(swing * seconds);
  return 1 - Math.exp(-decay * seconds) * wave;
};

const SUBSTEPS = 8;
const WARMING_PASSES = 3;
