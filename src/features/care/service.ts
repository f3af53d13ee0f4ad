import { type CareMood, companionCare } from '@native/gelto-core-rn';
import { onLocalDataCleared } from '@/data/account';
import { type CareActionKind, onCareAction } from '@/data/care-actions';
import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import { orElse, resultOf } from '@/data/or-else';
import type { Revised } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { Clock } from '@/platform/time';
import {
  appOpenedRecently,
  type CareEvent,
  type CareEventKind,
  insertCareEvent,
  readRecentCareEvents,
} from './store';

export const CARE_MOODS = ['idle', 'happy', 'sleepy', 'cozy'] as const satisfies CareMood[];

/** Zizu's short memory and the mood that follows from it. None of its operations fails. */
export type CareService = {
  db: Database;
  /** Moves with every care action, every return to the application, and when it has forgotten. */
  store: ObservableStore<Revised>;
  /** At the present instant, whatever time the entry itself has. */
  recordCareAction: (kind: CareActionKind) => void;
  /** Once an hour at most; answers whether it did. */
  recordAppOpen: () => boolean;
  foreground: () => void;
  /** Records every care action until the answer is called. */
  listen: () => () => void;
  likelyNextAction: () => CareActionKind | null;
  mood: () => CareMood;
};

type Options = { db: Database; clock: Clock; newId: IdGenerator };

export const createCareService = ({ db, clock, newId }: Options): CareService => {
  const store = createObservableStore({ revision: 0 });
  const bump = () => store.setState(({ revision }) => ({ revision: revision + 1 }));
  const record = (kind: CareEventKind) =>
    orElse(false, () => {
      insertCareEvent(db, newId(), kind, clock());
      return true;
    });
  const recordCareAction = (kind: CareActionKind) => {
    record(kind);
    bump();
  };
  const recordAppOpen = () =>
    !orElse(true, () => appOpenedRecently(db, clock())) && record('app_open');
  onLocalDataCleared(bump);
  return {
    db,
    store,
    recordCareAction,
    recordAppOpen,
    foreground: () => {
      recordAppOpen();
      bump();
    },
    listen: () => onCareAction(recordCareAction),
    likelyNextAction: () => orElse(null, () => likelyNextAction(readRecentCareEvents(db, clock()))),
    mood: () =>
      orElse<CareMood>('idle', () => {
        const now = clock();
        const events = readRecentCareEvents(db, now);
        return resultOf(companionCare(events, now.toISOString(), now.getHours())).mood;
      }),
  };
};

/** The kind done most often; of equals the one done last. The events come newest first. */
export const likelyNextAction = (events: readonly CareEvent[]): CareActionKind | null => {
  const counts = new Map<CareActionKind, number>();
  for (const { kind } of events) {
    if (kind !== 'app_open') counts.set(kind, (counts.get(kind) ?? 0) + 1);
  }
  return [...counts].sort(([, a], [, b]) => b - a)[0]?.[0] ?? null;
};
