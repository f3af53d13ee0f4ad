import { getWeightEntry } from '@/features/body/store';
import { getDoseLog, getMedication, getRegimen } from '@/features/medication/store';
import { DAILY, PEN, taken } from '@/features/medication/test-medication';
import { itemOf, logOf } from '@/features/nutrition/test-nutrition';
import { getSleepEntry } from '@/features/sleep/store';
import { getCheckin } from '@/features/symptoms/store';
import type { Device } from './test-devices';

/** One form that edits an entry, while another device changes the same entry. */
export type FormCase = {
  /** Makes the entry, and answers its id. */
  create: (device: Device) => string;
  /** What its screen does: opens the form, and answers how it is saved with one thing changed. */
  open: (device: Device, id: string) => () => unknown;
  elsewhere: (device: Device, id: string) => unknown;
  read: (device: Device, id: string) => unknown;
  /** What is left of the two changes. */
  both: object;
  remove: (device: Device, id: string) => unknown;
};

export const SLOT = '2026-06-01T09:00:00.000Z';
export const LATER = '2026-06-01T10:30:00.000Z';
export const PILL = { ...PEN, catalogId: null, customName: 'Pill' };

const NIGHT = { startAt: '2026-06-01T01:00:00.000Z', endAt: SLOT, quality: null, notes: null };
const CHECKIN = { loggedAt: SLOT, mood: 'okay', customScores: [], notes: null } as const;
const MEAL = logOf({ loggedAt: SLOT, localDate: '2026-06-01' });

export const FORMS = {
  medication: {
    create: ({ medication }) => medication.createMedication(PILL),
    open: ({ db, medication }, id) => {
      const opened = getMedication(db, id)!;
      return () => medication.updateMedication(id, { ...opened, customName: 'Mine' }, opened);
    },
    elsewhere: ({ medication }, id) =>
      medication.updateMedication(id, { ...PILL, doseAmount: 500, doseUnit: 'mcg' }),
    read: ({ db }, id) => getMedication(db, id),
    both: { customName: 'Mine', doseAmount: 500, doseUnit: 'mcg' },
    remove: ({ medication }, id) => medication.deleteMedication(id),
  },
  'dose entry': {
    create: ({ medication }) => medication.logDose(taken(medication.createMedication(PEN), SLOT)),
    open: ({ db, medication }, id) => {
      const opened = getDoseLog(db, id)!;
      return () => medication.updateDoseLog(id, { ...opened, notes: 'Mine' }, opened);
    },
    elsewhere: ({ db, medication }, id) => {
      const change = { takenAt: LATER, doseAmount: 1, injectionPain: 2 };
      medication.updateDoseLog(id, { ...getDoseLog(db, id)!, ...change });
    },
    read: ({ db }, id) => getDoseLog(db, id),
    both: { notes: 'Mine', takenAt: LATER, doseAmount: 1, injectionPain: 2 },
    remove: ({ medication }, id) => medication.deleteDoseLog(id),
  },
  schedule: {
    create: ({ medication }) => {
      const id = medication.createMedication(PEN);
      medication.saveRegimen(id, DAILY);
      return id;
    },
    open: ({ db, medication }, id) => {
      const opened = getRegimen(db, id)!;
      return () => medication.saveRegimen(id, { ...opened, remindersEnabled: false }, opened);
    },
    elsewhere: ({ medication }, id) => medication.saveRegimen(id, { ...DAILY, timeOfDay: '21:00' }),
    read: ({ db }, id) => getRegimen(db, id),
    both: { remindersEnabled: false, timeOfDay: '21:00' },
    remove: ({ medication }, id) => medication.deleteMedication(id),
  },
  'check-in': {
    create: ({ symptoms }) => symptoms.createCheckin({ ...CHECKIN, scores: { nausea: 1 } }),
    open: ({ db, symptoms }, id) => {
      const opened = getCheckin(db, id)!;
      return () => symptoms.updateCheckin(id, { ...opened, notes: 'Mine' }, opened);
    },
    elsewhere: ({ symptoms }, id) =>
      symptoms.updateCheckin(id, { ...CHECKIN, mood: 'sad', scores: { nausea: 3 } }),
    read: ({ db }, id) => getCheckin(db, id),
    both: { notes: 'Mine', mood: 'sad', scores: { nausea: 3 } },
    remove: ({ symptoms }, id) => symptoms.deleteCheckin(id),
  },
  night: {
    create: ({ sleep }) => sleep.createEntry(NIGHT),
    open: ({ db, sleep }, id) => {
      const opened = getSleepEntry(db, id)!;
      return () => sleep.updateEntry(id, { ...opened, notes: 'Mine' }, opened);
    },
    elsewhere: ({ sleep }, id) => sleep.updateEntry(id, { ...NIGHT, quality: 4, endAt: LATER }),
    read: ({ db }, id) => getSleepEntry(db, id),
    both: { notes: 'Mine', quality: 4, endAt: LATER },
    remove: ({ sleep }, id) => sleep.deleteEntry(id),
  },
  meal: {
    create: ({ nutrition }) => nutrition.createLog(MEAL),
    open: ({ nutrition }, id) => {
      nutrition.editDraft(nutrition.getLog(id)!);
      nutrition.setDraft({ notes: 'Mine' });
      return nutrition.saveDraft;
    },
    elsewhere: ({ nutrition }, id) =>
      nutrition.updateLog(id, { ...MEAL, meal: 'snack', items: [itemOf({ name: 'Tea' })] }),
    read: ({ nutrition }, id) => nutrition.getLog(id),
    both: { notes: 'Mine', meal: 'snack', items: [{ name: 'Tea' }] },
    remove: ({ nutrition }, id) => nutrition.deleteLog(id),
  },
  weight: {
    create: ({ body }) => body.logWeight(80),
    open: ({ db, body }, id) => {
      const opened = getWeightEntry(db, id)!;
      return () => body.updateWeight(id, { weightKg: 80, notes: 'Mine' }, opened);
    },
    elsewhere: ({ body }, id) => body.updateWeight(id, { weightKg: 79, notes: null }),
    read: ({ db }, id) => getWeightEntry(db, id),
    both: { notes: 'Mine', weightKg: 79 },
    remove: ({ body }, id) => body.deleteWeight(id),
  },
} satisfies Record<string, FormCase>;
