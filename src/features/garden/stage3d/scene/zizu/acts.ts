import { type Pose, wave } from '@design/zizu';
import { alive } from '@design/zizu/alive';
import * as pictures from '@design/zizu/pictures/poses';
import { stand } from '@design/zizu/poses';
import type { Actor, Picture } from '@design/zizu/studio/picture';
import type { FaceName } from './faces';
import type { Held } from './held';

/** Something that Zizu does on the spot. */
export type Act = {
  /** So long after it began. */
  at: (ms: number) => Pose;
  /** They take turns, evenly over `loopMs`. */
  faces: readonly FaceName[];
  loopMs: number;
  holds?: readonly Held[];
  /** He sits or jumps, so he can neither walk nor turn meanwhile. */
  needsFeet?: boolean;
};

const looped = (loopMs: number, at: (t: number) => Pose) => ({
  loopMs,
  at: (ms: number) => at((ms / loopMs) % 1),
});

/** He moves as he does in the picture of that name. */
const filmed = ({ at, loop }: Picture, loopMs = loop!.ms) =>
  looped(loopMs, (t) => (at(t).zizu as Actor).pose);

const LIFE = { breaths: 2, tail: 0.09, swings: 2, blinks: [] };

const QUIET: Pose = {
  ...stand,
  spine: [0.03, 0, 0],
  head: [0.04, 0, 0.08],
  hands: [
    [0.03, -0.24, 0.22],
    [0.03, -0.24, 0.22],
  ],
  elbows: [0.14, 0.14],
  ears: [0.25, 0.2],
};

const REACHING: Pose = {
  ...stand,
  spine: [0.14, 0, 0],
  head: [0.02, 0, 0],
  hands: [
    [0.03, -0.02, 0.44],
    [0.03, -0.02, 0.44],
  ],
  scarf: [0.4, 0.3],
};

/** Seen from above, the paw must be higher than in his picture. */
const waving = (t: number): Pose => {
  const pose = wave.at(t);
  const [left, [out, up, forward]] = pose.hands;
  return { ...pose, hands: [left, [out, up + 0.16, forward - 0.06]] };
};

export const ACTS = {
  rest: { ...looped(6000, (t) => alive(stand, t, LIFE)), faces: ['open'] },
  /** While he turns round for something that needs his feet. */
  eager: { ...looped(6000, (t) => alive(stand, t, LIFE)), faces: ['grin'] },
  quiet: { ...looped(8000, (t) => alive(QUIET, t, { ...LIFE, tail: 0.04 })), faces: ['quiet'] },
  wave: { ...looped(wave.seconds * 1000, waving), faces: ['grin'] },
  reach: { ...looped(1000, () => REACHING), faces: ['bright'] },
  cheer: { ...filmed(pictures.cheer, 860), faces: ['glad'], needsFeet: true },
  good: { ...filmed(pictures.good), faces: ['content'] },
  great: { ...filmed(pictures.great), faces: ['bright', 'bright', 'glad'], holds: ['heart'] },
  water: { ...filmed(pictures.water, 4200), faces: ['sip', 'grin'], holds: ['glass'] },
  calm: { ...filmed(pictures.calm), faces: ['asleep'], needsFeet: true },
  food: {
    ...filmed(pictures.food),
    faces: ['grin', 'grin', 'content', 'blink', 'content', 'blink', 'content', 'grin'],
    holds: ['bowl'],
    needsFeet: true,
  },
  journal: {
    ...filmed(pictures.journal),
    faces: ['reading', 'reading', 'grin'],
    holds: ['book', 'pencil'],
    needsFeet: true,
  },
} satisfies Record<string, Act>;

export type ActName = keyof typeof ACTS;

/** On a hard day he does not jump. */
export const QUIETER: Partial<Record<ActName, ActName>> = {
  rest: 'quiet',
  eager: 'quiet',
  cheer: 'good',
};
