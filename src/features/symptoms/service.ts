import { emitCareAction, emitWhenMoved } from '@/data/care-actions';
import type { Database } from '@/data/database';
import { createTableSyncStore, type SyncStore } from '@/data/sync';
import { createWriter, type Revised, type ServiceOptions } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type Clock, dayOf } from '@/platform/time';
import { type Checkin, type CheckinInput, type Mood, SYMPTOM_TABLES } from './records';
import * as store from './store';

/**
 * The only writer of check-ins and own symptoms. A write that throws (`ValidationError`,
 * `NotFoundError`) has stored nothing; a change answers false when everything was so already.
 */
export type SymptomsService = {
  readonly db: Database;
  readonly clock: Clock;
  readonly store: ObservableStore<Revised>;
  readonly syncStores: readonly SyncStore[];
  /** The id of the new check-in. */
  createCheckin: (input: CheckinInput) => string;
  updateCheckin: (id: string, input: CheckinInput, opened?: CheckinInput) => boolean;
  deleteCheckin: (id: string) => boolean;
  /** Changes today's newest check-in when it holds a mood alone, and else makes a new one. */
  logMood: (mood: Mood) => void;
  /** The id of the new symptom. */
  addCustomSymptom: (name: string) => string;
  renameCustomSymptom: (id: string, name: string) => boolean;
  setCustomSymptomArchived: (id: string, archived: boolean) => boolean;
};

export const createSymptomsService = (options: ServiceOptions): SymptomsService => {
  const { db, clock } = options;
  const state = createObservableStore<Revised>({ revision: 0 });
  const { write, changed } = createWriter(options, state);
  const updateCheckin = write(store.updateCheckin);

  const createCheckin = (input: CheckinInput): string => {
    const id = write(store.createCheckin)(input);
    emitCareAction('checkin', { at: input.loggedAt ?? undefined });
    return id;
  };

  return {
    db,
    clock,
    store: state,
    syncStores: SYMPTOM_TABLES.map((table) => createTableSyncStore(table, changed)),
    createCheckin,
    updateCheckin: (id, ...change) => {
      const read = () => {
        const checkin = store.getCheckin(db, id);
        return checkin && { at: checkin.loggedAt, localDate: checkin.localDate };
      };
      return emitWhenMoved('checkin', read, () => updateCheckin(id, ...change));
    },
    deleteCheckin: write(store.deleteCheckin),
    logMood: (mood) => {
      const now = clock();
      const [newest] = store.listTodaysCheckins(db, now);
      const alone = { mood, scores: {}, customScores: [], notes: '' };
      // After travelling, its instant can lie on another day, to which an edit would move it.
      if (newest && holdsMoodAlone(newest) && dayOf(new Date(newest.loggedAt)) === dayOf(now)) {
        updateCheckin(newest.id, { ...alone, loggedAt: newest.loggedAt });
      } else {
        createCheckin({ ...alone, loggedAt: now.toISOString() });
      }
    },
    addCustomSymptom: write(store.addCustomSymptom),
    renameCustomSymptom: write(store.renameCustomSymptom),
    setCustomSymptomArchived: write(store.setCustomSymptomArchived),
  };
};

const holdsMoodAlone = ({ scores, customScores, notes }: Checkin): boolean =>
  Object.keys(scores).length === 0 && customScores.length === 0 && !notes;
