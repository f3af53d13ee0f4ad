/** A small synthesiser: notes made of a few fading sines, with a touch of breath. */

/** Enough for sounds without sharp overtones, at half the size of a full recording. */
export const SAMPLE_RATE = 24_000;

export interface Voice {
  /** sines above the note: frequency as a multiple of it, strength, and how fast they fade (1 as the note) */
  partials: [ratio: number, strength: number, fade: number][];
  /** seconds until the note is full, and until it has fallen to a third */
  attack: number;
  decay: number;
  /** the note starts this many semitones away and slides into its pitch within `slide` seconds */
  bend?: number;
  slide?: number;
  /** strength of the breath in the attack */
  breath?: number;
  /** depth and speed of a slow wavering of the pitch, in semitones and hertz */
  waver?: [number, number];
}

export interface Note {
  /** seconds from the start of the sound */
  at: number;
  /** semitones above the voice's own note */
  pitch: number;
  strength?: number;
}

/** Length of the fade at the end: as long as a hand would take to damp the sound. */
const TAIL = 0.12;

/** A note falls to a third within this time once the next one is there, so that a tune stays clear. */
const DAMPED = 0.09;

/** Plays notes one after the other. `base` is the frequency of pitch 0, `seconds` the length of the whole. */
export function play(voice: Voice, base: number, notes: Note[], seconds: number): Float64Array {
  const sound = new Float64Array(Math.round(seconds * SAMPLE_RATE));
  for (const [i, note] of notes.entries()) {
    strike(sound, voice, base, note, notes[i + 1]?.at ?? seconds);
  }
  const tail = TAIL * SAMPLE_RATE;
  for (let i = 0; i < tail; i++) {
    const at = sound.length - 1 - i;
    sound[at]! *= Math.sin(((i / tail) * Math.PI) / 2) ** 2;
  }
  return sound;
}

function strike(
  sound: Float64Array,
  voice: Voice,
  base: number,
  { at, pitch, strength = 1 }: Note,
  until: number,
) {
  const { partials, attack, decay, bend = 0, slide = 0.05, breath = 0, waver = [0, 0] } = voice;
  const start = Math.round(at * SAMPLE_RATE);
  const hiss = noise();
  let phase = 0;
  let air = 0;
  for (let i = start; i < sound.length; i++) {
    const t = (i - start) / SAMPLE_RATE;
    const off = bend * Math.exp(-t / slide) + waver[0] * Math.sin(2 * Math.PI * waver[1] * t);
    phase += (base * 2 ** ((pitch + off) / 12)) / SAMPLE_RATE;
    const rise = t < attack ? Math.sin(((t / attack) * Math.PI) / 2) ** 2 : 1;
    let sum = 0;
    for (const [ratio, loud, fade] of partials) {
      sum += loud * Math.exp((-t * fade) / decay) * Math.sin(2 * Math.PI * phase * ratio);
    }
    // A gentle low pass takes the edge off the breath.
    air += 0.2 * (hiss() - air);
    sum += breath * air * Math.exp((-t * 5) / decay);
    const ring = Math.exp(-Math.max(0, at + t - until) / DAMPED);
    sound[i]! += strength * rise * ring * sum;
  }
}

/** The same noise each time, so that a sound comes out the same each time. */
function noise(): () => number {
  let seed = 1;
  return () => {
    seed = (seed * 48_271) % 2_147_483_647;
    return (seed / 2_147_483_647) * 2 - 1;
  };
}
