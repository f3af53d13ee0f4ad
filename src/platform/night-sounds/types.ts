/** How loud the 100 ms before `at` were, in decibels of full scale. Null for pure silence. */
export type Level = { at: number; db: number | null };

export const LEVEL_MS = 100;

export type MicrophoneListener = {
  onLevel: (level: Level) => void;
  /** The microphone is gone for good: unplugged, or its permission withdrawn. */
  onEnded: () => void;
};

/** Answers with the way to release it. Fails when there is none, or it is busy. */
export type OpenMicrophone = (listener: MicrophoneListener) => Promise<(() => void) | 'denied'>;

export type NightKey = 'sleep.listening' | `sleep.night_sounds.${string}`;

/** Small texts that stay on this phone, each under its key. */
export type NightStorage = {
  keys: (prefix: NightKey) => NightKey[];
  get: (key: NightKey) => string | null;
  set: (key: NightKey, text: string) => void;
  remove: (key: NightKey) => void;
};

export type NightSoundsStatus = {
  running: boolean;
  startedAt: number | null;
  /** The last listening is over and was not kept, since the microphone gave nothing. */
  heardNothing: boolean;
};

/** The recorder of night sounds. None of its operations fails. */
export type NightSoundsDevice = {
  status: () => Promise<NightSoundsStatus>;
  start: () => Promise<'started' | 'denied' | 'failed'>;
  stop: () => Promise<void>;
  /** The recorded nights as a JSON list. */
  nights: () => Promise<string>;
  forget: (id: string) => Promise<void>;
  /** Tells of every change of the status or the nights. The answer ends it. */
  subscribe: (listener: () => void) => () => void;
  /** To be called when the storage may have been emptied: a running night goes with it. */
  dropIfErased: () => void;
};
