import type { SetKeepAwake } from '../keep-awake';
import { quietly } from '../quietly';
import type { Clock, TimerHandle, Timers } from '../time';
import { createArchive } from './archive';
import type { Night } from './night';
import type { Level, NightSoundsDevice, NightStorage, OpenMicrophone } from './types';

/** How long an open microphone may take to give its first level. */
export const START_WAIT_MS = 3000;
/** How long the screen stays awake for somebody who is asked about the microphone. */
const ANSWER_WAIT_MS = 60_000;
const WRITE_EVERY_MS = 60_000;
const WATCH_EVERY_MS = 1000;

type Options = {
  openMicrophone: OpenMicrophone;
  storage: NightStorage;
  /** A page cannot promise to hear while the phone is locked. */
  setKeepAwake: SetKeepAwake;
  clock: Clock;
  timers: Timers;
};

type Outcome = Awaited<ReturnType<NightSoundsDevice['start']>>;

type Listening = {
  outcome: Promise<Outcome>;
  answer: (outcome: Outcome) => void;
  /** Null until the first level has come. */
  night: Night | null;
  writtenMs: number;
  release?: () => void;
  timer?: TimerHandle;
};

export const createNightSoundsDevice = (options: Options): NightSoundsDevice => {
  const { openMicrophone, setKeepAwake, clock, timers } = options;
  const archive = createArchive(options.storage);
  const listeners = new Set<() => void>();
  let current: Listening | null = null;
  let heardNothing = false;

  const tell = () => {
    for (const listener of [...listeners]) listener();
  };

  /** False when nothing was heard. A write that fails is tried again a minute later. */
  const write = (night: Night): boolean => {
    const record = night.record();
    if (record) quietly(() => archive.write(record));
    return record !== null;
  };

  const end = (listening: Listening | null, fate: 'keep' | 'drop' = 'keep') => {
    if (!listening || listening !== current) return;
    current = null;
    timers.clear(listening.timer);
    listening.release?.();
    listening.answer('failed');
    setKeepAwake(false);
    if (listening.night && fate === 'keep') heardNothing = !write(listening.night);
    tell();
  };

  // Twice in a row: a page that was held up has not yet read the levels that wait for it.
  const watch = (listening: Listening, wasOver = false) => {
    listening.timer = timers.set(() => {
      const isOver = listening.night?.isOverAt(clock().getTime()) ?? true;
      if (isOver && wasOver) end(listening);
      else watch(listening, isOver);
    }, WATCH_EVERY_MS);
  };

  const begin = (listening: Listening, night: Night): Night => {
    listening.night = night;
    timers.clear(listening.timer);
    watch(listening);
    setKeepAwake(true);
    listening.answer('started');
    tell();
    return night;
  };

  const hear = (listening: Listening, night: Night, level: Level) => {
    if (!night.hear(level)) end(listening);
    else if (night.lengthMs() - listening.writtenMs >= WRITE_EVERY_MS) {
      listening.writtenMs = night.lengthMs();
      write(night);
      tell();
    }
  };

  const open = async (listening: Listening) => {
    archive.noteBegun();
    const { createNight } = await import('./night');
    const release = await openMicrophone({
      onLevel: (level) => {
        if (listening !== current) return;
        hear(listening, listening.night ?? begin(listening, createNight(level.at)), level);
      },
      onEnded: () => end(listening),
    });
    if (release === 'denied') {
      listening.answer('denied');
      end(listening);
    } else if (listening === current) {
      listening.release = release;
      if (listening.night) return;
      timers.clear(listening.timer);
      listening.timer = timers.set(() => end(listening), START_WAIT_MS);
    } else {
      // Stopped while the person was being asked.
      release();
    }
  };

  return {
    status: async () => {
      const startedAt = current?.night?.startedAt ?? null;
      return { running: startedAt !== null, startedAt, heardNothing };
    },
    start: () => {
      if (current) return current.outcome;
      let answer: Listening['answer'] = () => {};
      const outcome = new Promise<Outcome>((resolve) => {
        answer = resolve;
      });
      const listening: Listening = { outcome, answer, night: null, writtenMs: 0 };
      current = listening;
      heardNothing = false;
      // An iPhone grants this only at a press, and from then on at any time.
      setKeepAwake(true);
      listening.timer = timers.set(() => setKeepAwake(false), ANSWER_WAIT_MS);
      open(listening).catch(() => end(listening));
      return outcome;
    },
    stop: async () => end(current),
    nights: async () => quietly(archive.list) ?? '[]',
    forget: async (id) => {
      heardNothing = false;
      if (current?.night?.id === id) end(current, 'drop');
      quietly(() => archive.remove(id));
      tell();
    },
    subscribe: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    dropIfErased: () => {
      if (!archive.wasErased()) return;
      heardNothing = false;
      end(current, 'drop');
    },
  };
};
