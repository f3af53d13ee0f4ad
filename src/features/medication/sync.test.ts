import { expect, it } from 'vitest';
import { type Device, openDevices } from '@/app/composition/test-devices';
import { countPendingOps } from '@/data/sync';
import { systemClock } from '@/platform/time';
import { startTestServer } from '../../../server/test-server';
import { listHistory } from './schedule';
import { readTakenDoses } from './schedule/read-model';
import { getMedication, getRegimen, isDoseChangedSince, listDoseLogs } from './store';
import { DAILY, PEN, taken } from './test-medication';

const SLOT = '2026-06-01T09:00:00.000Z';

it('shows the same doses on two phones that both logged the same one offline', async () => {
  const { phone, tablet, sync } = await openDevices(
    (await startTestServer({ clock: systemClock })).url,
  );
  const shown = ({ db }: Device) => {
    const logs = listDoseLogs(db);
    const schedule = getRegimen(db, logs[0]?.medicationId ?? '');
    return { logs, history: listHistory(schedule, logs, new Date('2026-06-02T08:00:00Z')) };
  };
  const id = phone.medication.createMedication(PEN);
  phone.medication.saveRegimen(id, DAILY);
  await sync();

  const log = phone.medication.logDose(taken(id, SLOT));
  tablet.medication.logDose({ ...taken(id, SLOT), status: 'skipped' });
  await sync();
  tablet.medication.updateDoseLog(log, { ...taken(id, SLOT), notes: 'Fine' });
  await sync();

  expect([phone, tablet].map(({ db }) => countPendingOps(db))).toEqual([0, 0]);
  expect(shown(phone)).toEqual(shown(tablet));
  const first = shown(phone).history.entries.filter(({ scheduledFor }) => scheduledFor === SLOT);
  expect(first.map(({ state, isExtra, log: own }) => [state, isExtra, own?.notes])).toEqual([
    ['taken', false, 'Fine'],
    ['skipped', true, null],
  ]);
});

it('keeps no dose of a deleted medication that another device logged, or edited too, before it heard of that', async () => {
  const { phone, tablet, sync } = await openDevices(
    (await startTestServer({ clock: systemClock })).url,
  );
  const add = () => phone.medication.createMedication(PEN);
  const [gone, edited, kept] = [add(), add(), add()] as const;
  await sync();

  for (const each of [gone, edited]) phone.medication.deleteMedication(each);
  tablet.medication.updateMedication(edited, { ...PEN, form: 'oral', doseAmount: 1 });
  for (const each of [gone, edited, kept]) tablet.medication.logDose(taken(each, SLOT));
  await sync();

  for (const { db } of [phone, tablet]) {
    expect(listDoseLogs(db).map(({ medicationId }) => medicationId)).toEqual([kept]);
    expect(readTakenDoses(db, SLOT, '2026-06-02T00:00:00Z')).toHaveLength(1);
  }
});

it('knows on both phones since when the dose holds, and so which doses were taken before', async () => {
  const { phone, tablet, sync } = await openDevices(
    (await startTestServer({ clock: systemClock })).url,
  );
  const id = phone.medication.createMedication(PEN);
  const isChangedSince = (takenAt: string) =>
    [phone, tablet].map(({ db }) => isDoseChangedSince(db, id, takenAt));
  await sync();
  expect(isChangedSince(SLOT)).toEqual([false, false]);

  tablet.medication.updateMedication(id, { ...PEN, doseAmount: 1 });
  phone.medication.updateMedication(id, { ...PEN, color: 'sky' });
  await sync();
  expect([phone, tablet].map(({ db }) => getMedication(db, id)?.doseAmount)).toEqual([1, 1]);
  expect(isChangedSince(SLOT)).toEqual([true, true]);
  expect(isChangedSince(new Date().toISOString())).toEqual([false, false]);
});
