import { expect, it } from 'vitest';
import { saveErrors } from '@/app/services/use-saving';
import { countPendingOps } from '@/data/sync';
import { getWeightEntry } from '@/features/body/store';
import type { DoseLogDraft } from '@/features/medication/records';
import { getDoseLog, getMedication, getRegimen } from '@/features/medication/store';
import { DAILY, MONDAYS, PEN, taken } from '@/features/medication/test-medication';
import { itemOf } from '@/features/nutrition/test-nutrition';
import { getSleepEntry } from '@/features/sleep/store';
import { getCheckin } from '@/features/symptoms/store';
import { systemClock } from '@/platform/time';
import { startTestServer } from '../../../server/test-server';
import { type Device, openTwoDevices } from './test-devices';

type Case = {
  /** Makes the entry, and answers its id. */
  create: (phone: Device) => string;
  /** Opens the form on the entry. The answer saves it, with one thing changed. */
  open: (phone: Device, id: string) => () => unknown;
  /** Meanwhile, on the other device. */
  elsewhere: (tablet: Device, id: string) => unknown;
  read: (device: Device, id: string) => unknown;
  remove: (device: Device, id: string) => unknown;
  both: object;
};

const SLOT = '2026-06-01T09:00:00.000Z';
const LATER = '2026-06-01T10:30:00.000Z';
const PILL = { ...PEN, catalogId: null, customName: 'Pill' };
const NIGHT = { startAt: '2026-06-01T01:00:00.000Z', endAt: SLOT, quality: null, notes: null };
const CHECKIN = { loggedAt: SLOT, mood: 'okay', customScores: [], notes: 'Hm' } as const;
const MEAL = { loggedAt: SLOT, localDate: '2026-06-01', items: [itemOf()], notes: null };

const FORMS: Record<string, Case> = {
  medication: {
    create: ({ medication }) => medication.createMedication(PILL),
    open: ({ db, medication }, id) => {
      const opened = getMedication(db, id)!;
      return () => medication.updateMedication(id, { ...opened, customName: 'Mine' }, opened);
    },
    elsewhere: ({ medication }, id) =>
      medication.updateMedication(id, { ...PILL, doseAmount: 500, doseUnit: 'mcg' }),
    read: ({ db }, id) => getMedication(db, id),
    remove: ({ medication }, id) => medication.deleteMedication(id),
    both: { customName: 'Mine', doseAmount: 500, doseUnit: 'mcg' },
  },
  'dose entry': {
    create: ({ medication }) => medication.logDose(taken(medication.createMedication(PEN), SLOT)),
    open: ({ db, medication }, id) => {
      const opened = getDoseLog(db, id)!;
      return () => medication.updateDoseLog(id, { ...opened, injectionPain: 2 }, opened);
    },
    elsewhere: ({ db, medication }, id) =>
      medication.updateDoseLog(id, {
        ...getDoseLog(db, id)!,
        takenAt: LATER,
        doseAmount: 1,
        notes: 'Late',
      }),
    read: ({ db }, id) => getDoseLog(db, id),
    remove: ({ medication }, id) => medication.deleteDoseLog(id),
    both: { injectionPain: 2, takenAt: LATER, doseAmount: 1, notes: 'Late' },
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
    remove: ({ medication }, id) => medication.deleteMedication(id),
    both: { remindersEnabled: false, timeOfDay: '21:00' },
  },
  'check-in': {
    create: ({ symptoms }) =>
      symptoms.createCheckin({ ...CHECKIN, scores: { nausea: 1, mood: 4 } }),
    open: ({ db, symptoms }, id) => {
      const opened = getCheckin(db, id)!;
      return () =>
        symptoms.updateCheckin(id, { ...opened, scores: { nausea: 5, mood: 4 } }, opened);
    },
    elsewhere: ({ symptoms }, id) => {
      const customScores = [{ symptomId: symptoms.addCustomSymptom('Dry mouth'), score: 3 }];
      const scores = { nausea: 2, headache: 2 };
      symptoms.updateCheckin(id, { ...CHECKIN, mood: 'sad', scores, customScores, notes: null });
    },
    read: ({ db }, id) => getCheckin(db, id),
    remove: ({ symptoms }, id) => symptoms.deleteCheckin(id),
    both: {
      mood: 'sad',
      scores: { nausea: 5, headache: 2 },
      customScores: [{ score: 3 }],
      notes: null,
    },
  },
  'check-in that would end empty': {
    create: ({ symptoms }) => symptoms.createCheckin({ ...CHECKIN, scores: {} }),
    open: ({ db, symptoms }, id) => {
      const opened = getCheckin(db, id)!;
      return () => symptoms.updateCheckin(id, { ...opened, notes: '' }, opened);
    },
    elsewhere: ({ symptoms }, id) =>
      symptoms.updateCheckin(id, { ...CHECKIN, scores: {}, mood: null }),
    read: ({ db }, id) => getCheckin(db, id),
    remove: ({ symptoms }, id) => symptoms.deleteCheckin(id),
    both: { mood: 'okay', notes: null },
  },
  night: {
    create: ({ sleep }) => sleep.createEntry(NIGHT),
    open: ({ db, sleep }, id) => {
      const opened = getSleepEntry(db, id)!;
      return () => sleep.updateEntry(id, { ...opened, quality: 4 }, opened);
    },
    elsewhere: ({ sleep }, id) => sleep.updateEntry(id, { ...NIGHT, endAt: LATER }),
    read: ({ db }, id) => getSleepEntry(db, id),
    remove: ({ sleep }, id) => sleep.deleteEntry(id),
    both: { quality: 4, endAt: LATER },
  },
  meal: {
    create: ({ nutrition }) => nutrition.createLog({ ...MEAL, meal: 'lunch', method: 'search' }),
    open: ({ nutrition }, id) => {
      nutrition.editDraft(nutrition.getLog(id)!);
      nutrition.setDraft({ meal: 'snack' });
      return nutrition.saveDraft;
    },
    elsewhere: ({ nutrition }, id) =>
      nutrition.updateLog(id, { ...MEAL, meal: 'lunch', method: 'search', notes: 'With Ali' }),
    read: ({ nutrition }, id) => nutrition.getLog(id),
    remove: ({ nutrition }, id) => nutrition.deleteLog(id),
    both: { meal: 'snack', notes: 'With Ali' },
  },
  weight: {
    create: ({ body }) => body.logWeight(80),
    open: ({ db, body }, id) => {
      const opened = getWeightEntry(db, id)!;
      return () => body.updateWeight(id, { weightKg: 80, notes: 'Early' }, opened);
    },
    elsewhere: ({ body }, id) => body.updateWeight(id, { weightKg: 79, notes: null }),
    read: ({ db }, id) => getWeightEntry(db, id),
    remove: ({ body }, id) => body.deleteWeight(id),
    both: { weightKg: 79, notes: 'Early' },
  },
};

const open = async () => openTwoDevices((await startTestServer({ clock: systemClock })).url);

it('an open form keeps what another device has changed since, and both end the same', async () => {
  const { phone, tablet, sync } = await open();
  const forms = Object.entries(FORMS).map(([name, form]) => ({
    ...form,
    name,
    id: form.create(phone),
  }));
  await sync();
  const opened = forms.map((form) => ({ ...form, save: form.open(phone, form.id) }));
  for (const { elsewhere, id } of opened) elsewhere(tablet, id);
  await sync();
  for (const { save } of opened) save();
  await sync();
  expect([phone, tablet].map(({ db }) => countPendingOps(db))).toEqual([0, 0]);
  for (const { name, read, id, both } of opened) {
    expect({ name, entry: read(phone, id) }).toMatchObject({ name, entry: both });
    expect(read(tablet, id)).toEqual(read(phone, id));
  }
});

it('a form whose entry another device has deleted says so, and stores nothing', async () => {
  const { phone, tablet, sync } = await open();
  for (const [name, form] of Object.entries(FORMS)) {
    const id = form.create(phone);
    await sync();
    const save = form.open(phone, id);
    form.remove(tablet, id);
    await sync();
    const told: unknown[] = [];
    try {
      save();
    } catch (error) {
      told.push(...saveErrors(error));
    }
    expect([name, told, countPendingOps(phone.db)]).toEqual([name, ['errors.gone'], 0]);
  }
});

it('of two changes made offline, what belongs together comes from one device', async () => {
  const { phone, tablet, sync } = await open();
  const id = phone.medication.createMedication(PILL);
  phone.medication.saveRegimen(id, DAILY);
  const dose: DoseLogDraft = {
    ...taken(id, SLOT),
    injectionSite: 'abdomen_left',
    injectionZone: 'upper_left',
  };
  const log = phone.medication.logDose(dose);
  await sync();
  phone.medication.updateMedication(id, { ...PILL, doseAmount: 500, doseUnit: 'mcg' });
  phone.medication.saveRegimen(id, { ...MONDAYS, startDate: '2026-06-08' });
  phone.medication.updateDoseLog(log, {
    ...dose,
    status: 'skipped',
    doseAmount: 500,
    doseUnit: 'mcg',
    injectionSite: 'arm_left',
    injectionZone: 'lower',
    notes: 'From the phone',
  });
  tablet.medication.updateMedication(id, { ...PILL, doseAmount: 1 });
  tablet.medication.saveRegimen(id, { ...DAILY, timeOfDay: '21:00' });
  const changed = { takenAt: LATER, doseAmount: 1, injectionZone: 'lower_left' } as const;
  tablet.medication.updateDoseLog(log, { ...dose, ...changed });
  await sync();
  for (const { db } of [phone, tablet]) {
    expect(getMedication(db, id)).toMatchObject({ ...PILL, doseAmount: 1 });
    expect(getRegimen(db, id)).toMatchObject({ ...DAILY, timeOfDay: '21:00' });
    expect(getDoseLog(db, log)).toMatchObject({ ...dose, ...changed, notes: 'From the phone' });
  }
});
