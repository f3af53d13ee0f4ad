export type NightSoundsStatus = { running: boolean; startedAt: number | null };

/** The recorder of night sounds. None of its operations fails. */
export type NightSoundsDevice = {
  status: () => Promise<NightSoundsStatus>;
  start: () => Promise<'started' | 'denied' | 'failed'>;
  stop: () => Promise<void>;
  /** The recorded nights as a JSON list. */
  nights: () => Promise<string>;
  forget: (id: string) => Promise<void>;
};
