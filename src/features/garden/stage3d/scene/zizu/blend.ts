import type { Pose } from '@design/zizu';
import { mix } from '@design/zizu/form/sdf';

const MOVING = [
  'lift',
  'spine',
  'head',
  'hands',
  'elbows',
  'palms',
  'feet',
  'toes',
  'tail',
  'ears',
  'scarf',
] as const;

type Numbers = number | readonly Numbers[];

/** The pose that lies `share` of the way from one to the other. It keeps the first one's face. */
export const blend = (from: Pose, to: Pose, share: number): Pose => {
  const between = (a: Numbers, b: Numbers): Numbers =>
    typeof a === 'number'
      ? mix(a, b as number, share)
      : a.map((value, i) => between(value, (b as readonly Numbers[])[i]!));
  return {
    ...from,
    ...Object.fromEntries(MOVING.map((key) => [key, between(from[key], to[key])])),
  };
};
