import type { ConsentKeeper } from '@/data/ai';
import type { Database } from '@/data/database';
import type { Language } from '@/i18n/languages';
import type { Clock } from '@/platform/time';
import type { HintAnswer, HintApi } from './api';
import type { ReadFacts } from './facts';

/** What the daily hint and the chart insight both work with. */
export type Asking = {
  db: Database;
  clock: Clock;
  api: HintApi;
  consent: ConsentKeeper;
  language: () => Language;
  readFacts: ReadFacts;
  aiAllowed: () => boolean;
  changed: () => void;
  /** `dropped`: the guard fell, before the request or during it. A 403 has been acted on. */
  send: (
    stands: () => boolean,
    request: () => Promise<HintAnswer>,
  ) => Promise<HintAnswer | { kind: 'timeout' | 'dropped' }>;
};
