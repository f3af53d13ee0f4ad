/*
 * Lets a phone and a tablet, joined by one test server, change the same entries between two syncs,
 * and checks what is left afterwards. Each test creates on the phone and syncs first, so that both
 * devices start from the same entry. Most then open or read the entry on the phone before the
 * tablet's change arrives, and save only after it: this order is what leaves the phone with an
 * outdated view. The last test leaves out the sync between the two changes, so that neither device
 * knows of the other's.
 */
import { expect, it } from 'vitest';
import { saveErrors } from '@/app/services/use-saving';
import { countPendingOps } from '@/data/sync';
import type { DoseLogDraft } from '@/features/medication/records';
import { getDoseLog, getMedication, getRegimen } from '@/features/medication/store';
import { DAILY, MONDAYS, taken } from '@/features/medication/test-medication';
import { itemOf, logOf } from '@/features/nutrition/test-nutrition';
import type { CheckinInput } from '@/features/symptoms/records';
import { getCheckin } from '@/features/symptoms/store';
import { systemClock } from '@/platform/time';
import { startTestServer } from '../../../server/test-server';
import { openDevices } from './test-devices';
import { FORMS, type FormCase, LATER, PILL, SLOT } from './test-forms';

const forms: [string, FormCase][] = Object.entries(FORMS);

type Change = Partial<CheckinInput>;

const open = async () => openDevices((await startTestServer({ clock: systemClock })).url);

it('an open form keeps what another device has changed since, and both end the same', async () => {
  const { phone, tablet, sync } = await open();
  const created = forms.map(([name, form]) => ({ ...form, name, id: form.create(phone) }));
  await sync();
  // Opening gives back the function that saves. It is held until the tablet's change has arrived,
  // so the form still stands on the older entry.
  const saves = created.map((form) => form.open(phone, form.id));
  for (const { elsewhere, id } of created) elsewhere(tablet, id);
  await sync();
  for (const save of saves) save();
  await sync();
  expect([phone, tablet].map(({ db }) => countPendingOps(db))).toEqual([0, 0]);
  for (const { name, read, id, both } of created) {
    // The name is on both sides only so that a failing comparison tells which form it was.
    expect({ name, entry: read(phone, id) }).toMatchObject({ name, entry: both });
    expect(read(tablet, id)).toEqual(read(phone, id));
  }
});

it('each rating of a check-in counts by itself, and two changes that leave nothing do not both hold', async () => {
  const { phone, tablet, sync } = await open();
  const input = { loggedAt: SLOT, mood: null, scores: {}, customScores: [], notes: null };
  const own = ['Dry mouth', 'Itch'].map((name) => phone.symptoms.addCustomSymptom(name));
  // The place of a score picks the symptom: rated(1, 3) gives 'Dry mouth' 1 and 'Itch' 3.
  const rated = (...scores: number[]) =>
    scores.map((score, index) => ({ symptomId: own[index] ?? '', score }));
  // In the first case both change nausea from 1, the tablet to 2 and the phone to 5, and the
  // phone's later save wins. Headache, which only the tablet added, stays. The phone takes out
  // 'Dry mouth', so of the custom scores just 'Itch' with 3 is left. In the second the tablet
  // clears the mood and the phone the notes; both together would empty the check-in, so the mood
  // is kept.
  const cases: [was: Change, theirs: Change, mine: Change, end: object][] = [
    [
      { scores: { mood: 4, nausea: 1, fatigue: 2 }, customScores: rated(1) },
      { scores: { mood: 4, nausea: 2, headache: 2 }, customScores: rated(1, 3) },
      { scores: { mood: 4, nausea: 5, fatigue: 2 }, customScores: [] },
      { scores: { mood: 4, nausea: 5, headache: 2 }, customScores: rated(1, 3).slice(1) },
    ],
    [{ mood: 'sad', notes: 'Hm' }, { notes: 'Hm' }, { mood: 'sad' }, { mood: 'sad', notes: null }],
  ];
  const opened = cases.map(([was]) => {
    const id = phone.symptoms.createCheckin({ ...input, ...was });
    return getCheckin(phone.db, id)!;
  });
  await sync();
  cases.forEach(([, theirs], index) => {
    tablet.symptoms.updateCheckin(opened[index]!.id, { ...input, ...theirs });
  });
  await sync();
  cases.forEach(([, , mine, end], index) => {
    const entry = opened[index]!;
    // The entry as it was read before the tablet's change goes along, which lets a rating the
    // phone has changed be told from one it merely still shows.
    phone.symptoms.updateCheckin(entry.id, { ...input, ...mine }, entry);
    expect(getCheckin(phone.db, entry.id)).toMatchObject(end);
  });
});

it('a meal gets the foods of both devices, and one that both have changed as it is seen', async () => {
  const { phone, tablet, sync } = await open();
  const food = (name: string, amount = 1) => itemOf({ name, amount });
  const create = (...names: string[]) =>
    phone.nutrition.createLog(logOf({ items: names.map((name) => food(name)) }));
  // There is one draft at a time, so a meal must be saved before the next is opened. The key
  // returned is that of the first food.
  const edit = (id: string) => {
    phone.nutrition.editDraft(phone.nutrition.getLog(id)!);
    return phone.nutrition.draftStore.getState().entries[0]!.key;
  };
  const [shared, alone] = [create('Apple', 'Bread', 'Tea'), create('Rise', 'Tea')];
  await sync();
  const apple = edit(shared);
  const theirs = [food('Apple', 3), food('Bread', 2), food('Coffee')];
  tablet.nutrition.updateLog(shared, logOf({ items: theirs }));
  await sync();
  phone.nutrition.replaceDraftItem(apple, food('Apple', 2));
  phone.nutrition.addToDraft([food('Apple')], 'search');
  phone.nutrition.saveDraft();
  // Nobody else has changed this one: a corrected name keeps its place.
  phone.nutrition.replaceDraftItem(edit(alone), food('Rice'));
  phone.nutrition.saveDraft();
  await sync();
  const eaten = (id: string) =>
    tablet.nutrition.getLog(id)?.items.map(({ name, amount }) => `${amount} ${name}`);
  // Apple has the phone's 2 and not the tablet's 3, Bread the tablet's 2, and Tea is gone because
  // the tablet left it out. The second Apple was added on the phone and counts as a food of its
  // own.
  expect(eaten(shared)).toEqual(['2 Apple', '2 Bread', '1 Coffee', '1 Apple']);
  expect(eaten(alone)).toEqual(['1 Rice', '1 Tea']);
});

it('a form whose entry another device has deleted says so, and stores nothing', async () => {
  const { phone, tablet, sync } = await open();
  for (const [name, form] of forms) {
    const id = form.create(phone);
    await sync();
    const save = form.open(phone, id);
    form.remove(tablet, id);
    await sync();
    // Stays empty when saving does not throw, and the comparison below then fails too.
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
  // The tablet writes second, and its values are the ones expected wherever both have changed the
  // same thing. Amount and unit go together: 1 with the phone's 'mcg' would be a dose nobody
  // entered. The same holds for the site and zone of an injection, while the notes, changed by the
  // phone alone, survive.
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
