/*
 * Holds the switch for the health import and runs the import itself. The switch and the time of
 * the last import live in local keys, and each run reads them afresh. Enabling, starting and
 * returning to the foreground all lead to `importFromHealth`, which keeps one shared promise,
 * reads the source outside the transaction and writes inside it.
 */
import type { Database } from '@/data/database';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import type { WriteContext } from '@/data/sync';
import type { SubscribeForeground } from '@/platform/foreground';
import type { BodyHealthSource } from '@/platform/health';

export type HealthImportState = { enabled: boolean; last: string | null };

export type HealthImportAnswer = 'enabled' | 'denied' | 'unavailable' | 'needs_update';

export type HealthImport = {
  readonly healthSourceKind: BodyHealthSource['kind'];
  /** Asks for access and imports. When that first import fails it rejects, and the switch stays on. */
  enableHealthImport: () => Promise<HealthImportAnswer>;
  disableHealthImport: () => void;
  /** The number of new rows. One at a time: whoever asks meanwhile shares it. */
  importFromHealth: () => Promise<number>;
  /** Imports now and at each return to the foreground, until `dispose`. */
  start: () => void;
  dispose: () => void;
};

export const readHealthImport = (db: Database): HealthImportState => ({
  enabled: getLocal(db, ENABLED_KEY) === '1',
  last: getLocal(db, LAST_KEY),
});

type Options = {
  context: WriteContext;
  source: BodyHealthSource;
  subscribeForeground?: SubscribeForeground;
  onSwitched: () => void;
  onImported: () => void;
};

export const createHealthImport = (options: Options): HealthImport => {
  const { context, source, onSwitched, onImported } = options;
  const { db, clock } = context;
  const { kind } = source;
  let running: Promise<number> | null = null;
  let stopFollowing: (() => void) | undefined;

  const importFromHealth = (): Promise<number> => {
    // The switch is checked before `running`, so a call made after switching off gets 0 at once,
    // even while an older run is still waiting for its records.
    if (kind === 'none' || !readHealthImport(db).enabled) return Promise.resolve(0);
    const run = async () => {
      // Taken before the reading and stored as the last import, so a record that arrives during
      // the reading is not older than the time the next window counts from.
      const now = clock();
      const { importWindowStart, storeHealthRecords } = await import('./import');
      const from = importWindowStart(readHealthImport(db).last, now);
      const records = await source.read(from.toISOString(), now.toISOString());
      // Switched off meanwhile, by hand or by another account that signed in.
      if (!readHealthImport(db).enabled) return 0;
      // The time and the rows are written together. If storing throws, the time is rolled back
      // too, and the next run asks for the same window again.
      const added = db.transaction(() => {
        setLocal(db, LAST_KEY, now.toISOString());
        return storeHealthRecords(context, kind, records, now.toISOString());
      });
      if (added > 0) onImported();
      return added;
    };
    // `run()` is only called when nothing is running. `finally` clears the field after a failure
    // as well; otherwise every later call would get the old rejection.
    running ??= run().finally(() => {
      running = null;
    });
    return running;
  };

  return {
    healthSourceKind: kind,
    importFromHealth,
    start: () => {
      // Nobody waits for these imports, so a failure is swallowed here and the next return to the
      // foreground tries again.
      const importQuietly = () => void importFromHealth().catch(() => {});
      // A second `start` keeps the existing subscription but still imports once more. After
      // `dispose` it can subscribe anew.
      stopFollowing ??= options.subscribeForeground?.(importQuietly);
      importQuietly();
    },
    dispose: () => {
      stopFollowing?.();
      stopFollowing = undefined;
    },
    enableHealthImport: async () => {
      const availability = await source.availability();
      if (availability !== 'available') return availability;
      if ((await source.requestPermission()) !== 'granted') return 'denied';
      // Must come before the import, which would otherwise find the switch off and give 0.
      setLocal(db, ENABLED_KEY, '1');
      onSwitched();
      await importFromHealth();
      return 'enabled';
    },
    disableHealthImport: () => {
      // The time of the last import stays, so switching on again continues 7 days before it and
      // does not go back to the full first window.
      deleteLocal(db, ENABLED_KEY);
      onSwitched();
    },
  };
};

const ENABLED_KEY = 'body.health_import_enabled';
const LAST_KEY = 'body.health_import_last';
