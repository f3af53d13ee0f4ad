import { emitCareAction } from '@/data/care-actions';
import type { Database } from '@/data/database';
import type { Fetch } from '@/data/http';
import { createObservableStore, type ObservableStore } from '@/data/observable';
import { createTableSyncStore, type SyncStore, type WriteContext } from '@/data/sync';
import type { Clock, Timers } from '@/platform/time';
import {
  BUNDLED_CATALOG,
  type CatalogStatus,
  type MedicationCatalog,
  readCachedCatalog,
  refreshCatalog,
} from './catalog';
import {
  type DoseLogDraft,
  MEDICATION_TABLES,
  type MedicationDraft,
  type RegimenDraft,
} from './records';
import { emitDoseLogged, emitScheduleChanged } from './signals';
import * as store from './store';

export type MedicationState = {
  /** Grows with every change of the three tables, from here or another device: read again. */
  revision: number;
  catalog: MedicationCatalog;
  catalogStatus: CatalogStatus;
};

/**
 * The only writer of medication data. Every write is stored when it returns, and has told everybody
 * who follows. It throws a `ValidationError` (its `errors` are text keys to show) or a
 * `NotFoundError`, and has then stored nothing.
 */
export type MedicationService = {
  readonly db: Database;
  readonly clock: Clock;
  readonly store: ObservableStore<MedicationState>;
  readonly syncStores: readonly SyncStore[];
  /** One request at a time; without `force` none within an hour of the last. Never asks twice. */
  refreshCatalog: (force?: boolean) => Promise<CatalogStatus>;
  /** The id of the new medication. */
  createMedication: (draft: MedicationDraft) => string;
  /**
   * For the welcome journey, which makes one medication however often it is walked back: this takes
   * the place of the one made before it, with its schedule.
   */
  createFirstMedication: (draft: MedicationDraft) => string;
  /** The same journey's answer "none yet". False when there was none to drop. */
  dropFirstMedication: () => boolean;
  /** Like the other changes, false when everything was so already. */
  updateMedication: (id: string, draft: MedicationDraft) => boolean;
  /** Archives it or takes it up again. */
  setActive: (id: string, active: boolean) => boolean;
  saveRegimen: (medicationId: string, draft: RegimenDraft) => boolean;
  /** With its schedule and all its dose logs. False when it was gone already. */
  deleteMedication: (id: string) => boolean;
  /** The id of the new log. */
  logDose: (draft: DoseLogDraft) => string;
  updateDoseLog: (id: string, draft: DoseLogDraft) => boolean;
  deleteDoseLog: (id: string) => boolean;
};

type Options = WriteContext & {
  fetch: Fetch;
  apiBaseUrl: string;
  /** What there is until the server has sent a catalog. */
  bundledCatalog?: MedicationCatalog;
  onLocalChange: () => void;
  timers?: Timers;
};

export const createMedicationService = ({
  db,
  newId,
  clock,
  fetch,
  apiBaseUrl,
  bundledCatalog = BUNDLED_CATALOG,
  onLocalChange,
  timers,
}: Options): MedicationService => {
  const context = { db, newId, clock };
  const state = createObservableStore<MedicationState>({
    revision: 0,
    catalog: readCachedCatalog(db, bundledCatalog),
    catalogStatus: 'idle',
  });
  let refreshing: Promise<CatalogStatus> | null = null;
  let firstMedication: string | null = null;

  const onChanged = () => {
    afterCommit(() => state.setState(({ revision }) => ({ revision: revision + 1 })));
    emitScheduleChanged();
  };

  /** Only a write that succeeded tells anybody. */
  const write =
    <Args extends unknown[], Result>(change: (context: WriteContext, ...args: Args) => Result) =>
    (...args: Args): Result => {
      const result = change(context, ...args);
      onChanged();
      afterCommit(onLocalChange);
      return result;
    };

  const logDose = write(store.logDose);
  const replaceMedication = write(store.replaceMedication);
  const deleteMedication = write(store.deleteMedication);

  const refresh = async (force: boolean): Promise<CatalogStatus> => {
    const catalogStatus = await refreshCatalog(
      { db, fetch, baseUrl: apiBaseUrl, clock, timers },
      force,
    );
    state.setState({ catalog: readCachedCatalog(db, bundledCatalog), catalogStatus });
    return catalogStatus;
  };

  return {
    db,
    clock,
    store: state,
    syncStores: MEDICATION_TABLES.map((table) => createTableSyncStore(table, onChanged)),
    refreshCatalog: (force = false) => {
      refreshing ??= refresh(force).finally(() => {
        refreshing = null;
      });
      return refreshing;
    },
    createMedication: write(store.createMedication),
    createFirstMedication: (draft) => {
      firstMedication = replaceMedication(firstMedication, draft);
      return firstMedication;
    },
    dropFirstMedication: () => {
      const dropped = firstMedication;
      firstMedication = null;
      return dropped !== null && deleteMedication(dropped);
    },
    updateMedication: write(store.updateMedication),
    setActive: write(store.setMedicationActive),
    saveRegimen: write(store.saveRegimen),
    deleteMedication,
    logDose: (draft) => {
      const id = logDose(draft);
      if (draft.status === 'taken') {
        emitDoseLogged();
        const at = draft.takenAt ?? draft.scheduledFor;
        emitCareAction('dose', at ? { at } : undefined);
      }
      return id;
    },
    updateDoseLog: write(store.updateDoseLog),
    deleteDoseLog: write(store.deleteDoseLog),
  };
};

/** What is stored is stored: a follower that fails must not make it look unsaved. */
const afterCommit = (tell: () => void): void => {
  try {
    tell();
  } catch (error) {
    console.error('A follower of the medication service failed', error);
  }
};
