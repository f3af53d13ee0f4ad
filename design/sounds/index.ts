/** The feedback sounds: each animal has a voice, each kind a little tune. */
import { level } from './loudness';
import { type Note, play, type Voice } from './synth';
import { toWav } from './wav';

interface Animal {
  voice: Voice;
  /** frequency of its own note */
  base: number;
  /** stretches or tightens its tunes */
  pace: number;
}

const animals: Record<string, Animal> = {
  /** warm wood */
  panda: {
    base: 466.16,
    pace: 1,
    voice: {
      partials: [
        [1, 1, 1],
        [4, 0.32, 4],
        [9.8, 0.05, 9],
      ],
      attack: 0.007,
      decay: 0.13,
    },
  },
  /** a drop on ice */
  penguin: {
    base: 783.99,
    pace: 0.9,
    voice: {
      partials: [
        [1, 1, 1],
        [2.76, 0.2, 2.5],
      ],
      attack: 0.007,
      decay: 0.12,
      bend: -3,
      slide: 0.018,
    },
  },
  /** a deep thumb piano */
  turtle: {
    base: 392,
    pace: 1.1,
    voice: {
      partials: [
        [1, 1, 1],
        [2, 0.45, 1.4],
        [5.4, 0.12, 7],
      ],
      attack: 0.008,
      decay: 0.2,
    },
  },
  /** a small soft organ */
  koala: {
    base: 523.25,
    pace: 1.05,
    voice: {
      partials: [
        [1, 1, 1],
        [2, 0.35, 1.3],
        [3, 0.12, 2],
      ],
      attack: 0.022,
      decay: 0.16,
    },
  },
  /** bubbles */
  otter: {
    base: 587.33,
    pace: 0.85,
    voice: {
      partials: [
        [1, 1, 1],
        [2, 0.08, 2],
      ],
      attack: 0.008,
      decay: 0.09,
      bend: -8,
      slide: 0.035,
    },
  },
  /** a plucked string */
  fox: {
    base: 659.26,
    pace: 0.9,
    voice: {
      partials: [
        [1, 1, 1],
        [2, 0.4, 1.8],
        [3, 0.18, 3],
        [4, 0.08, 4.5],
      ],
      attack: 0.006,
      decay: 0.12,
    },
  },
  /** a clay flute */
  sloth: {
    base: 440,
    pace: 1.15,
    voice: {
      partials: [
        [1, 1, 1],
        [2, 0.12, 1],
        [3, 0.1, 1.5],
      ],
      attack: 0.035,
      decay: 0.22,
      bend: -1.5,
      slide: 0.05,
      breath: 0.5,
      waver: [0.12, 5.5],
    },
  },
};

interface Tune {
  notes: Note[];
  seconds: number;
}

const tunes: Record<string, Tune> = {
  tap: { notes: [{ at: 0, pitch: 7 }], seconds: 0.22 },
  /** two steps up: well done */
  care: {
    notes: [
      { at: 0, pitch: 0, strength: 0.8 },
      { at: 0.11, pitch: 7 },
    ],
    seconds: 0.42,
  },
  /** a run up a chord */
  celebrate: {
    notes: [
      { at: 0, pitch: 0, strength: 0.75 },
      { at: 0.08, pitch: 4, strength: 0.8 },
      { at: 0.16, pitch: 7, strength: 0.85 },
      { at: 0.25, pitch: 12 },
    ],
    seconds: 0.58,
  },
  /** a little hop: down, and up again */
  swap: {
    notes: [
      { at: 0, pitch: 7, strength: 0.8 },
      { at: 0.07, pitch: 4, strength: 0.7 },
      { at: 0.14, pitch: 9 },
    ],
    seconds: 0.36,
  },
};

function render({ voice, base, pace }: Animal, { notes, seconds }: Tune): Float64Array {
  const timed = notes.map((note) => ({ ...note, at: note.at * pace }));
  return level(play(voice, base, timed, seconds * pace));
}

/** Every sound by its file name, without the ending. */
export const sounds: Record<string, () => Float64Array> = Object.fromEntries(
  Object.entries(tunes).flatMap(([kind, tune]) =>
    Object.entries(animals).map(([name, animal]) => [
      `${kind}_${name}`,
      () => render(animal, tune),
    ]),
  ),
);

export const soundFile = (name: string): Uint8Array => toWav(sounds[name]!());
