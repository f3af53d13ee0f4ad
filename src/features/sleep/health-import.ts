import type { Database } from '@/data/database';
import type { HealthAvailability, SleepSource, SleepSourceKind } from '@/platform/health';
import { type Clock, DAY_MS } from '@/platform/time';
import {
  clearImported,
  isImportEnabled,
  replaceImportedWindow,
  setImportEnabled,
} from './imported';

export const IMPORT_WINDOW_DAYS = 30;

export type ImportState = {
  importEnabled: boolean;
  availability: HealthAvailability | 'unknown';
  /** While the health store is being asked. */
  busy: boolean;
  notice: 'denied' | 'revoked' | 'failed' | null;
};

/** None of these fails for the health store's sake: the state tells what happened. */
export type HealthImport = {
  checkAvailability: () => Promise<HealthAvailability>;
  /** Asks for access, switches the import on and imports at once. */
  connect: () => Promise<void>;
  /** Switches the import off and removes every imported night. */
  disconnect: () => void;
  /** Imports the last days again, if the import is on. One at a time. */
  refresh: () => Promise<void>;
};

type Options = {
  db: Database;
  clock: Clock;
  source: SleepSource;
  setState: (state: Partial<ImportState>) => void;
  /** The imported nights are others now. */
  changed: () => void;
};

export const createHealthImport = (options: Options): HealthImport => {
  const { db, clock, source, setState, changed } = options;
  let running: Promise<void> | null = null;

  const isAvailable = async () => {
    const availability = await source.availability();
    setState({ availability });
    return availability === 'available';
  };

  /** False also when the health store failed. */
  const whileBusy = async (work: () => Promise<boolean>): Promise<boolean> => {
    setState({ busy: true });
    try {
      return await work();
    } catch {
      setState({ notice: 'failed' });
      return false;
    } finally {
      setState({ busy: false });
    }
  };

  const switchOff = (notice: ImportState['notice']) => {
    db.transaction(() => {
      setImportEnabled(db, false);
      clearImported(db);
    });
    setState({ importEnabled: false, notice });
    changed();
  };

  const switchOn = async () => {
    setState({ notice: null });
    if (!(await isAvailable())) return false;
    if ((await source.requestPermission()) === 'denied') {
      setState({ notice: 'denied' });
      return false;
    }
    setImportEnabled(db, true);
    setState({ importEnabled: true });
    return true;
  };

  // The switch is read again after each wait: the person may have turned it off meanwhile.
  const importWindow = async (kind: SleepSourceKind) => {
    if (!(await isAvailable())) return false;
    if (!(await source.hasPermission())) {
      if (isImportEnabled(db)) switchOff('revoked');
      return false;
    }
    const now = clock();
    const from = new Date(now.getTime() - IMPORT_WINDOW_DAYS * DAY_MS).toISOString();
    const sessions = await source.readSessions(from, now.toISOString());
    if (!isImportEnabled(db)) return false;
    db.transaction(() => replaceImportedWindow(db, kind, from, sessions, now.toISOString()));
    setState({ notice: null });
    changed();
    return true;
  };

  const refresh = (): Promise<void> => {
    const { kind } = source;
    if (kind && !running && isImportEnabled(db)) {
      running = whileBusy(() => importWindow(kind)).then(() => {
        running = null;
      });
    }
    return running ?? Promise.resolve();
  };

  return {
    checkAvailability: async () => {
      const availability = await source.availability().catch(() => 'unavailable' as const);
      setState({ availability });
      return availability;
    },
    connect: async () => {
      if (source.kind && (await whileBusy(switchOn))) await refresh();
    },
    disconnect: () => switchOff(null),
    refresh,
  };
};
