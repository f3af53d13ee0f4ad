import { emitCareAction, emitWhenMoved } from '@/data/care-actions';
import type { Database } from '@/data/database';
import type { Fetch } from '@/data/http';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { createTableSyncStore, type SyncStore } from '@/data/sync';
import { createWriter, type ServiceOptions } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { Clock, Timers } from '@/platform/time';
import {
  BUNDLED_CATALOG,
  type CatalogStatus,
  type MedicationCatalog,
  readCachedCatalog,
  refreshCatalog,
} from './catalog';
import { awaitAccount, noteAdded, settleEarlyMedications } from './early-medications';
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
  /** The id of the brand's own one, if it is taken up again; else add a new one. */
  resumeMedication: (draft: MedicationDraft) => string | null;
  /**
   * For the welcome journey, which makes one medication however often it is walked back: this takes
   * the place of the one made before it, with its schedule.
   */
  createFirstMedication: (draft: MedicationDraft) => string;
  /** The same journey's answer "none yet". False when there was none to drop. */
  dropFirstMedication: () => boolean;
  /** In the commit that binds an account: until it has arrived, its own medications come first. */
  awaitAccount: (isJourney: boolean) => void;
  syncCompleted: () => void;
  /** Like the other changes, false when everything was so already. */
  updateMedication: (id: string, draft: MedicationDraft, opened?: MedicationDraft) => boolean;
  /** Archives it or takes it up again. */
  setActive: (id: string, active: boolean) => boolean;
  /** Those whose place the medication takes are archived with it. */
  saveRegimen: (
    medicationId: string,
    draft: RegimenDraft,
    opened?: RegimenDraft | null,
    replaced?: readonly string[],
  ) => boolean;
  /** With its schedule and all its dose logs. False when it was gone already. */
  deleteMedication: (id: string) => boolean;
  /** The id of the new log. */
  logDose: (draft: DoseLogDraft) => string;
  updateDoseLog: (id: string, draft: DoseLogDraft, opened?: DoseLogDraft) => boolean;
  deleteDoseLog: (id: string) => boolean;
};

type Options = ServiceOptions & {
  fetch: Fetch;
  apiBaseUrl: string;
  /** What there is until the server has sent a catalog. */
  bundledCatalog?: MedicationCatalog;
  timers?: Timers;
};

export const createMedicationService = (options: Options): MedicationService => {
  const { db, clock, fetch, apiBaseUrl, bundledCatalog = BUNDLED_CATALOG, timers } = options;
  const state = createObservableStore<MedicationState>({
    revision: 0,
    catalog: readCachedCatalog(db, bundledCatalog),
    catalogStatus: 'idle',
  });

  const { write, writeIfChanged, changed } = createWriter(options, state, emitScheduleChanged);
  const logDose = write(store.logDose);
  const updateDoseLog = write(store.updateDoseLog);
  const deleteMedication = write(store.deleteMedication);
  const settleEarly = writeIfChanged(settleEarlyMedications);

  const refresh = async (force = false): Promise<CatalogStatus> => {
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
    syncStores: MEDICATION_TABLES.map((table) => createTableSyncStore(table, changed)),
    refreshCatalog: refresh,
    createMedication: write((context, draft) =>
      context.db.transaction(() => {
        const id = store.createMedication(context, draft);
        noteAdded(context.db, id, state.getState().catalog);
        return id;
      }),
    ),
    resumeMedication: writeIfChanged(store.resumeMedication),
    createFirstMedication: write((context, draft) =>
      context.db.transaction(() => {
        const id = store.replaceMedication(context, getLocal(db, FIRST_KEY), draft);
        setLocal(db, FIRST_KEY, id);
        return id;
      }),
    ),
    dropFirstMedication: () => {
      const dropped = getLocal(db, FIRST_KEY);
      return dropped !== null && deleteMedication(dropped);
    },
    awaitAccount: (isJourney) => {
      deleteLocal(db, FIRST_KEY);
      awaitAccount(db, isJourney);
    },
    syncCompleted: () => void settleEarly(state.getState().catalog),
    updateMedication: write(store.updateMedication),
    setActive: write(store.setMedicationActive),
    saveRegimen: write((context, id, draft, opened, replaced = []) =>
      context.db.transaction(() => {
        for (const each of replaced) store.setMedicationActive(context, each, false);
        return store.saveRegimen(context, id, draft, opened);
      }),
    ),
    deleteMedication,
    logDose: (draft) => {
      const id = logDose(draft);
      if (draft.status === 'taken') {
        emitDoseLogged();
        emitCareAction('dose', careOf(draft));
      }
      return id;
    },
    updateDoseLog: (id, ...change) => {
      const read = () => {
        const log = store.getDoseLog(db, id);
        return log?.status === 'taken' ? careOf(log) : null;
      };
      return emitWhenMoved('dose', read, () => updateDoseLog(id, ...change));
    },
    deleteDoseLog: write(store.deleteDoseLog),
  };
};

/** Kept, since a phone can close the page in the middle of the journey, which then begins anew. */
const FIRST_KEY = 'medication.first_id';

const careOf = ({ takenAt, scheduledFor }: Pick<DoseLogDraft, 'takenAt' | 'scheduledFor'>) => ({
  at: takenAt ?? scheduledFor ?? undefined,
});
