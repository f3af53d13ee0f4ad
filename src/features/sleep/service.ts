/*
 * Builds the sleep service, which joins the stored nights, the health import and the night
 * recorder behind one object. Entry writes go through `createWriter`, and the import and the sync
 * store share its `changed` callback. Building it subscribes to nothing: `start` does that and
 * asks the health source, and `dispose` undoes it.
 */
import { onLocalDataCleared } from '@/data/account';
import { emitCareAction, emitWhenMoved } from '@/data/care-actions';
import type { Database } from '@/data/database';
import { createTableSyncStore, type SyncStore } from '@/data/sync';
import { createWriter, type Revised, type ServiceOptions } from '@/data/writer';
import type { SubscribeForeground } from '@/platform/foreground';
import type { SleepSource, SleepSourceKind } from '@/platform/health';
import type { NightSoundsDevice } from '@/platform/night-sounds';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { Clock } from '@/platform/time';
import { createHealthImport, type HealthImport, type ImportState } from './health-import';
import { isImportEnabled } from './imported';
import { SLEEP_ENTRIES, type SleepEntryInput } from './records';
import { emitSleepChanged } from './signals';
import * as store from './store';

export type SleepState = Revised & ImportState;

/**
 * The only writer of nights. A write of an entry throws a `SleepValidationError` or a
 * `SleepNotFoundError`, and has then stored nothing.
 */
export type SleepService = HealthImport & {
  readonly db: Database;
  readonly clock: Clock;
  readonly store: ObservableStore<SleepState>;
  readonly syncStores: readonly SyncStore[];
  readonly sourceKind: SleepSourceKind | null;
  readonly nightSounds: NightSoundsDevice | null;
  createEntry: (input: SleepEntryInput) => string;
  /**
   * `opened` is what the form began with; without it the stored entry takes that role. Gives false
   * when nothing has changed.
   */
  updateEntry: (id: string, input: SleepEntryInput, opened?: SleepEntryInput) => boolean;
  deleteEntry: (id: string) => boolean;
  openSourceSettings: () => void;
  /** Imports now and at each return to the foreground. May be called again. */
  start: () => void;
  dispose: () => void;
};

type Options = ServiceOptions & {
  source: SleepSource;
  nightSounds?: NightSoundsDevice | null;
  subscribeForeground?: SubscribeForeground;
};

export const createSleepService = (options: Options): SleepService => {
  const { db, clock, source, nightSounds = null, subscribeForeground } = options;
  // Without a source the import is off, whatever the database says.
  const readSwitch = () => source.kind !== null && isImportEnabled(db);
  const state = createObservableStore<SleepState>({
    revision: 0,
    importEnabled: readSwitch(),
    availability: 'unknown',
    busy: false,
    notice: null,
  });
  const { write, changed } = createWriter(options, state, emitSleepChanged);
  const health = createHealthImport({ db, clock, source, setState: state.setState, changed });
  const createEntry = write(store.createSleepEntry);
  const updateEntry = write(store.updateSleepEntry);
  // The availability is known before a screen asks, so that no offer shows up only to vanish.
  const askStore = () => {
    void health.checkAvailability();
    void health.refresh();
  };
  // Null while not started; this is what keeps `start` from subscribing twice.
  let stops: ((() => void) | undefined)[] | null = null;

  return {
    ...health,
    db,
    clock,
    store: state,
    syncStores: [createTableSyncStore(SLEEP_ENTRIES, changed)],
    sourceKind: source.kind,
    nightSounds,
    // The action follows the write, so refused input throws before anything is emitted.
    createEntry: (input) => {
      const id = createEntry(input);
      emitCareAction('sleep', { at: input.endAt ?? undefined, timed: false });
      return id;
    },
    // `read` fetches the stored end afresh at each call and gives null for an id without a
    // readable entry. The rest parameter passes `opened` on only if the caller gave it.
    updateEntry: (id, ...change) => {
      const read = () => {
        const entry = store.getSleepEntry(db, id);
        return entry && { at: entry.endAt, timed: false };
      };
      return emitWhenMoved('sleep', read, () => updateEntry(id, ...change));
    },
    deleteEntry: write(store.deleteSleepEntry),
    openSourceSettings: () => source.openSettings?.(),
    start: () => {
      // A second call keeps the subscriptions it finds, but still rereads the switch and asks the
      // source again.
      stops ??= [
        subscribeForeground?.(askStore),
        onLocalDataCleared(() => {
          // Clearing the local data may have changed the stored switch, so it is read again rather
          // than assumed.
          state.setState({ importEnabled: readSwitch(), notice: null });
          nightSounds?.dropIfErased();
        }),
      ];
      // An interrupted erase may have been finished since the service was built.
      state.setState({ importEnabled: readSwitch() });
      askStore();
    },
    // Resetting to null lets a later `start` subscribe anew. An entry is undefined when no
    // `subscribeForeground` was given, hence the optional call.
    dispose: () => {
      for (const stop of stops ?? []) stop?.();
      stops = null;
      void nightSounds?.stop();
    },
  };
};
