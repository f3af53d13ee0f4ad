/*
 * Binds the functions of the body store to one database and clock, and adds what has to follow a
 * write: a higher revision for those who watch, a sync request for rows that are copied to the
 * server, and a care action for something newly logged. Writes to synced tables go through the
 * shared writer, and those to tables of this phone alone go through a smaller helper that asks for
 * no sync. Changes that arrive by sync or health import, or through a clearing of local data,
 * raise the same revision. The factory also registers its scan writer under the database, so that
 * callers without the service can save scans.
 */
import { onLocalDataCleared } from '@/data/account';
import { emitCareAction } from '@/data/care-actions';
import type { Database } from '@/data/database';
import type { Fetch } from '@/data/http';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import type { RefreshStatus } from '@/data/released-document';
import { afterCommit } from '@/data/signal';
import { createSingletonSyncStore, createTableSyncStore, type SyncStore } from '@/data/sync';
import { createWriter, type Revised, type ServiceOptions } from '@/data/writer';
import type { SubscribeForeground } from '@/platform/foreground';
import { type BodyHealthSource, noBodyHealthSource } from '@/platform/health';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { noScaleBleSource, type ScaleBleSource } from '@/platform/scale';
import { type Clock, DAY_MS, type Timers } from '@/platform/time';
import { createHealthImport, type HealthImport } from './health/switch';
import { type BodySeed, readReleasedBodySeed, refreshBodyParams } from './params';
import {
  BODY_MEASUREMENTS,
  BODY_SETTINGS,
  BODY_SETTINGS_ENTITY_ID,
  type BodySettings,
  type Circumferences,
  type MetricValues,
  WEIGHT_ENTRIES,
  type WeightEntry,
  type WeightPatch,
} from './records';
import type { ScaleFrame } from './scale/decoder';
import { storeWeighIn, type WeighInOutcome } from './scale/save';
import { emitBodySettingsChanged, registerScanWriter, type ScanWriter } from './signals';
import * as store from './store';

/**
 * The only writer of body data. A write is stored when it returns, and has told everybody who
 * follows; one that answers false or 0 found nothing to change. One that throws has stored nothing,
 * and its message is a key such as "body.weight_invalid".
 */
export type BodyService = HealthImport & {
  readonly db: Database;
  readonly clock: Clock;
  /**
   * Carries a revision number and no data: whoever follows it reads the database again when the
   * number changes.
   */
  readonly store: ObservableStore<Revised>;
  /**
   * In the order weights, measurements, settings.
   */
  readonly syncStores: readonly SyncStore[];
  /** The id of the new entry. */
  logWeight: (weightKg: number, notes?: string | null) => string;
  /**
   * For the welcome journey, which makes one entry however often it is walked back or begun anew:
   * another call within a day corrects that entry and the start weight.
   */
  logFirstWeight: (weightKg: number) => void;
  /**
   * The journey's entry while it is less than a day old, otherwise null, as when it was deleted.
   */
  firstWeight: () => WeightEntry | null;
  /** In the commit that binds an account at the end of the journey: its own numbers come first. */
  holdJourneyAnswers: () => void;
  /**
   * To be called after a whole pull, since only then is it known which answers the account lacks.
   * Does nothing when none are held.
   */
  syncCompleted: () => void;
  /**
   * `opened` holds the values that the editor started from. Throws when the entry is gone.
   */
  updateWeight: (id: string, patch: WeightPatch, opened?: WeightPatch) => boolean;
  deleteWeight: (id: string) => boolean;
  logMeasurement: (values: Circumferences) => string;
  deleteMeasurement: (id: string) => boolean;
  setSettings: (patch: Partial<BodySettings>) => boolean;
  saveScanResult: ScanWriter;
  setScanNote: (id: string, note: string | null) => boolean;
  deleteScanSession: (id: string) => boolean;
  /** Typed-in numbers; the answer is how many were valid. */
  addScaleReading: (at: Date, values: MetricValues) => number;
  /**
   * Moves the set of one instant to another. When no value is valid it answers 0 and the old set
   * stays.
   */
  replaceScaleReading: (replacedAt: string, at: Date, values: MetricValues) => number;
  removeManualReadingsAt: (measuredAt: string) => number;
  removeScaleReading: (id: string) => boolean;
  readonly scaleBle: ScaleBleSource;
  rememberedScale: () => string | null;
  rememberScale: (scaleId: string) => void;
  forgetScale: () => void;
  saveScaleWeighIn: (scaleId: string, frame: ScaleFrame, at?: Date) => WeighInOutcome;
  releasedSeed: () => BodySeed | null;
  /** Never fails. Without `force` no request within an hour of the last. */
  refreshSeed: (force?: boolean) => Promise<RefreshStatus>;
};

type Options = ServiceOptions & {
  fetch: Fetch;
  apiBaseUrl: string;
  healthSource?: BodyHealthSource;
  scaleBle?: ScaleBleSource;
  subscribeForeground?: SubscribeForeground;
  timers?: Timers;
};

/**
 * The writer is registered per database, so a second service over the same one takes over the
 * scans saved through the signal.
 */
export const createBodyService = (options: Options): BodyService => {
  const { db, newId, clock, fetch, apiBaseUrl, timers } = options;
  const context = { db, newId, clock };
  const state = createObservableStore<Revised>({ revision: 0 });
  const { changed, writeIfChanged: write } = createWriter(options, state);

  // Goes through afterCommit, so that a write within a larger transaction does not start a sync
  // before its rows are committed.
  const askForSync = () => afterCommit(options.onLocalChange);
  // The settings have followers of their own besides the revision, and both must hear of a change,
  // whether it was made here or pulled.
  const settingsChanged = () => {
    changed();
    emitBodySettingsChanged();
  };
  /** After a write to a table of this phone alone. */
  const kept = <Result>(result: Result): Result => {
    // False, 0 and null all mean that nothing was written, so the revision stays. No sync is asked
    // for, since these rows are not sent.
    if (result) changed();
    return result;
  };

  // By default the journey's stored id goes along, so that a far higher weight can replace the
  // journey's untouched one. An explicit null turns that off, as a default steps in for undefined
  // only.
  const logWeight = (
    weightKg: number,
    notes: string | null = null,
    journeyId = getLocal(db, FIRST_WEIGHT_KEY),
  ) => {
    const entry = { ...store.stampOf(clock()), weightKg, source: 'manual', notes } as const;
    const id = write(store.addNextWeight)(entry, journeyId);
    // Comes after the write, so a refused weight throws first and earns nothing.
    emitCareAction('weight');
    return id;
  };
  // Wrapped so that correcting the first manual entry moves the start weight with it, in the same
  // transaction.
  const updateWeight = write(store.withStartWeight(store.updateWeightEntry));
  const firstWeight = () => {
    const entry = store.getWeightEntry(db, getLocal(db, FIRST_WEIGHT_KEY) ?? '');
    // Somebody who comes back days later is asked for the weight of another day.
    return entry && clock().getTime() - Date.parse(entry.measuredAt) < DAY_MS ? entry : null;
  };

  const setSettings = (patch: Partial<BodySettings>) => {
    // False means that each field already had its value, so neither followers nor the sync are
    // troubled.
    if (!store.setBodySettings(context, patch)) return false;
    settingsChanged();
    askForSync();
    return true;
  };

  const saveScanResult: ScanWriter = (result) => {
    const sessionId = kept(store.addScan(context, result));
    if (sessionId) emitCareAction('measurement');
    return { sessionId };
  };

  // From here on saveScanResult in the signals finds this service. Before it, that call throws
  // body.not_ready.
  registerScanWriter(db, saveScanResult);
  onLocalDataCleared(changed);

  return {
    db,
    clock,
    store: state,
    syncStores: [
      createTableSyncStore(WEIGHT_ENTRIES, changed),
      createTableSyncStore(BODY_MEASUREMENTS, changed),
      createSingletonSyncStore(BODY_SETTINGS, BODY_SETTINGS_ENTITY_ID, settingsChanged),
    ],
    logWeight,
    logFirstWeight: (weightKg) => {
      const logged = firstWeight();
      // The stored notes are passed along because a patch carries both fields, and the journey
      // asks only for the weight.
      const isCorrected = logged && updateWeight(logged.id, { weightKg, notes: logged.notes });
      // A journey that is begun anew days later leaves the weight of its first day alone.
      if (!logged) setLocal(db, FIRST_WEIGHT_KEY, logWeight(weightKg, null, null));
      // A start weight that the account already has is left alone by a first entry. It is set when
      // there is none, or when the journey's own entry was really corrected.
      if (isCorrected || store.readBodySettings(db).startWeightKg === null) {
        setSettings({ startWeightKg: weightKg });
      }
    },
    firstWeight,
    holdJourneyAnswers: () => store.holdJourneyAnswers(db),
    syncCompleted: () => {
      // Answers true whenever answers were held, even if the account had both already, because
      // unsent values may have been taken out of the row.
      if (!store.settleJourneyAnswers(context)) return;
      settingsChanged();
      askForSync();
    },
    updateWeight,
    deleteWeight: write(store.withStartWeight(store.deleteWeightEntry)),
    logMeasurement: (values) => {
      const measurement = { ...store.stampOf(clock()), values, source: 'manual' } as const;
      // Throws for an empty or implausible set, before any care is earned.
      const id = write(store.addMeasurement)(measurement);
      emitCareAction('measurement');
      return id;
    },
    deleteMeasurement: write(store.deleteMeasurement),
    setSettings,

    saveScanResult,
    setScanNote: (id, note) => kept(store.setScanNote(db, id, note)),
    deleteScanSession: (id) => kept(store.deleteScanSession(db, id)),

    addScaleReading: (at, values) => kept(store.putManualReadings(context, at, values)),
    replaceScaleReading: (replacedAt, at, values) =>
      kept(store.putManualReadings(context, at, values, replacedAt)),
    removeManualReadingsAt: (measuredAt) => kept(store.removeManualReadingsAt(db, measuredAt)),
    removeScaleReading: (id) => kept(store.removeScaleReading(db, id)),

    scaleBle: options.scaleBle ?? noScaleBleSource,
    rememberedScale: () => getLocal(db, SCALE_KEY),
    rememberScale: (scaleId) => {
      setLocal(db, SCALE_KEY, scaleId);
      changed();
    },
    forgetScale: () => {
      deleteLocal(db, SCALE_KEY);
      changed();
    },
    saveScaleWeighIn: (scaleId, frame, at = clock()) => {
      const { outcome, changed: wroteRows } = storeWeighIn(context, scaleId, frame, at);
      // Whether rows were written is reported apart from the outcome, so followers hear of them
      // even when the outcome is not "saved".
      kept(wroteRows);
      if (outcome.kind === 'saved') {
        askForSync();
        const { measuredAt, localDate } = store.stampOf(at);
        // Care is dated by the weigh-in and not by the moment of saving, as a frame can be stored
        // with an earlier `at`.
        emitCareAction('weight', { at: measuredAt, localDate });
      }
      return outcome;
    },

    ...createHealthImport({
      context,
      source: options.healthSource ?? noBodyHealthSource,
      subscribeForeground: options.subscribeForeground,
      onSwitched: changed,
      // Imported rows have to reach the server too, whereas switching the import on or off only
      // raises the revision.
      onImported: () => {
        changed();
        askForSync();
      },
    }),

    releasedSeed: () => readReleasedBodySeed(db),
    refreshSeed: (force) =>
      refreshBodyParams({ db, fetch, baseUrl: apiBaseUrl, clock, timers }, force),
  };
};

/**
 * Holds the id of the journey's entry, not its weight. Both keys are read only inside functions,
 * so they may stand below the factory.
 */
const FIRST_WEIGHT_KEY = 'body.first_weight_id';
const SCALE_KEY = 'body.mi_scale_id';
