import { whenTouched } from './touched';

/** A sound of less than a second, held ready. */
export type ShortSound = {
  play: () => void;
  /** From 0 to 1. */
  setVolume: (volume: number) => void;
  release: () => void;
};

let openMicrophones = 0;

/**
 * Music of another application goes on, and a phone set to silent stays silent. An iPhone gives such
 * a page no microphone, so this has to wait until the last one is closed.
 */
export const mixWithOtherSound = (): void => {
  const { audioSession } = navigator as { audioSession?: { type: string } };
  if (audioSession) audioSession.type = openMicrophones > 0 ? 'play-and-record' : 'ambient';
};

/** To be called before a microphone is asked for; the answer, once it is closed. */
export const makeRoomForMicrophone = (): (() => void) => {
  openMicrophones += 1;
  mixWithOtherSound();
  return () => {
    openMicrophones -= 1;
    mixWithOtherSound();
  };
};

/**
 * For those who are heard long after a press: to be called at it. An iPhone lets sound begin only within
 * seconds of one, and leaves a later wish unanswered; once it has begun, it may do so again at any time.
 */
export const wakeSound = (): void => {
  const begin = async () => {
    mixWithOtherSound();
    await wake(openOutput());
  };
  begin().catch(() => {});
};

/**
 * Fetches a sound at once; it is ready once the person has touched the page, since browsers play
 * nothing before. `done` is told the error, or null.
 */
export const loadSound = (source: string, done: (error: unknown) => void): ShortSound => {
  let volume = 1;
  let buffer: AudioBuffer | null = null;
  let silence: (() => void) | null = null;

  const load = async () => {
    const bytes = await fetchBytes(source);
    await whenTouched();
    const output = openOutput();
    buffer = await output.decodeAudioData(bytes);
    // Never waited for: see `wakeSound`.
    wake(output).catch(() => {});
  };
  load().then(
    () => done(null),
    (error) => done(error),
  );

  return {
    play: () => {
      if (!buffer) return;
      const output = openOutput();
      const begin = () => {
        if (!buffer) return;
        silence?.();
        silence = start(output, buffer, volume);
      };
      if (output.state === 'running') return begin();
      // At rest, or taken away by a call, which may last.
      const askedAt = performance.now();
      const beginIfSoon = () => {
        if (performance.now() - askedAt <= LATEST_START_MS) begin();
      };
      wake(output).then(beginIfSoon, () => {});
    },
    setVolume: (next) => {
      volume = next;
    },
    release: () => {
      buffer = null;
    },
  };
};

let shared: AudioContext | undefined;

const openOutput = (): AudioContext => {
  shared ??= new AudioContext({ latencyHint: 'interactive' });
  return shared;
};

const wake = async (output: AudioContext) => {
  await output.resume();
  restLater(output);
};

let rest: ReturnType<typeof setTimeout> | undefined;

/** A phone's loudspeaker stays awake, and costs power, for as long as something may sound. */
const restLater = (output: AudioContext) => {
  clearTimeout(rest);
  rest = setTimeout(() => output.suspend().catch(() => {}), AWAKE_MS);
};

const AWAKE_MS = 20_000;

const fetchBytes = async (source: string): Promise<ArrayBuffer> => {
  const response = await fetch(source);
  if (!response.ok) throw new Error(`No sound at ${source}`);
  return response.arrayBuffer();
};

/** Answers how to end the sound before its time, without a crack. */
const start = (output: AudioContext, buffer: AudioBuffer, volume: number) => {
  const loudness = output.createGain();
  loudness.gain.value = volume;
  loudness.connect(output.destination);
  const sound = output.createBufferSource();
  sound.buffer = buffer;
  sound.connect(loudness);
  sound.start();
  restLater(output);
  return () => {
    loudness.gain.setTargetAtTime(0, output.currentTime, FADE_S);
    sound.stop(output.currentTime + 5 * FADE_S);
  };
};

const FADE_S = 0.01;

const LATEST_START_MS = 300;
