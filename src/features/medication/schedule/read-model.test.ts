/*
 * Runs the readers of the read model against a database opened by `openMedication`, after the
 * records of a test were written through the service. Each test opens its own database and
 * service, so no state passes between them. Within a test the order counts: later saves and
 * switches change what the same reader returns for the same arguments.
 */
import { expect, it } from 'vitest';
import {
  hasActiveInjectableMedication,
  hasActiveMedication,
  readDoseMarkers,
  readLastTakenDose,
  readScheduleSnapshot,
  readTakenDoses,
} from '..';
import { DAILY, MONDAYS, openMedication, PEN, TABLET, taken } from '../test-medication';
import { readScheduleWeek } from './read-model';

/**
 * Full ISO text with milliseconds, because results are compared as texts: `at(3, 20)` is
 * `2026-06-03T20:00:00.000Z`.
 */
const at = (day: number, hour = 9) =>
  `2026-06-${String(day).padStart(2, '0')}T${String(hour).padStart(2, '0')}:00:00.000Z`;

it('tells reminders what is due and what is settled', () => {
  const { db, service } = openMedication();
  const pen = service.createMedication(PEN);
  const tablet = service.createMedication({ ...TABLET, catalogId: 'gone', customName: 'Mine' });
  const archived = service.createMedication({ ...PEN, active: false });
  // Active but without a regimen, so it yields no item; the archived one has a regimen and yields
  // none either.
  service.createMedication(PEN);
  for (const id of [pen, tablet, archived]) service.saveRegimen(id, DAILY);
  service.logDose({ ...taken(pen, at(2)), injectionSite: 'arm_left' });
  service.logDose(taken(pen, at(3)));
  service.logDose({ ...taken(pen, at(4)), status: 'skipped', injectionSite: 'thigh_left' });
  service.logDose({ ...taken(tablet, at(2)), status: 'missed' });
  service.logDose({ ...taken(tablet, at(2)), status: 'skipped' });
  const { items } = readScheduleSnapshot(db);
  // `lastSite` follows the latest taken dose, that of the 3rd, which noted no site; neither the
  // arm of the 2nd nor the thigh of the skipped 4th may show through. The tablet's two logs for
  // one instant give one answered time. It was never taken, yet it is no newcomer, since the pen's
  // doses count for both items.
  expect(items).toEqual([
    expect.objectContaining({
      medicationId: pen,
      displayName: 'Ozempic',
      answered: [at(2), at(3), at(4)],
      lastTakenAt: at(3),
      lastSite: null,
      regimen: {
        recurrence: { kind: 'daily' },
        timeOfDay: '09:00',
        timeZone: 'UTC',
        startDate: '2026-06-01',
      },
    }),
    expect.objectContaining({
      medicationId: tablet,
      displayName: 'Mine',
      answered: [at(2)],
      lastTakenAt: null,
      isNewcomer: false,
      lastSite: null,
    }),
  ]);
  // Moved to the evening, today's dose stays taken.
  service.saveRegimen(pen, { ...DAILY, timeOfDay: '20:00' });
  expect(readScheduleSnapshot(db).items[0]?.answered).toContain(at(3, 20));
});

it('reads a window of doses by the time taken, else due, also of archived medications', () => {
  const { db, service } = openMedication();
  const id = service.createMedication({ ...PEN, active: false });
  service.logDose(taken(id, at(2), at(3)));
  service.logDose({ ...taken(id, at(2)), status: 'skipped' });
  service.logDose({ ...taken(id, null), status: 'skipped' });
  service.logDose(taken(id, at(4)));
  // The dose due on the 2nd appears under the 3rd, when it was taken; that of the 4th falls on the
  // excluded end.
  expect(readTakenDoses(db, at(1), at(4))).toEqual([
    { at: at(3), amount: 0.5, unit: 'mg', medicationId: id },
  ]);
  expect(readDoseMarkers(db, at(2), at(5)).map(({ at: time, status }) => [time, status])).toEqual([
    [at(2), 'skipped'],
    [at(3), 'taken'],
    [at(4), 'taken'],
  ]);
  // An unreadable bound parses to NaN, and every comparison with NaN is false, so nothing is in
  // the window.
  expect(readDoseMarkers(db, 'never', at(5))).toEqual([]);
});

it('knows the last dose until now', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  expect(readLastTakenDose(db, at(5))).toBeNull();
  service.logDose(taken(id, at(2)));
  service.logDose(taken(id, at(6)));
  expect(readLastTakenDose(db, at(5))).toEqual({ at: at(2), form: 'injectable', recurrence: null });
  service.saveRegimen(id, MONDAYS);
  // A dose taken exactly at `now` counts, unlike one at the end of a window.
  expect(readLastTakenDose(db, at(6))).toMatchObject({ at: at(6), recurrence: MONDAYS.recurrence });
});

it('counts the weeks of a treatment whose medications were begun on one day', () => {
  const { db, service } = openMedication();
  const now = new Date(at(10, 12));
  expect(readScheduleWeek(db, now)).toBeNull();
  const weekly = service.createMedication(PEN);
  service.saveRegimen(weekly, { ...MONDAYS, startDate: '2026-06-08' });
  expect(readScheduleWeek(db, now)).toBe(1);
  const daily = service.createMedication(TABLET);
  service.saveRegimen(daily, DAILY);
  expect(readScheduleWeek(db, now)).toBeNull();
  service.saveRegimen(weekly, MONDAYS);
  // Both now begin on 1 June, and the 10th is nine days later, in the second week.
  expect(readScheduleWeek(db, now)).toBe(2);
  service.saveRegimen(weekly, { ...MONDAYS, startDate: '2026-06-08' });
  service.setActive(daily, false);
  expect(readScheduleWeek(db, now)).toBe(1);
  expect([hasActiveMedication(db), hasActiveInjectableMedication(db)]).toEqual([true, true]);
  service.setActive(weekly, false);
  expect([hasActiveMedication(db), hasActiveInjectableMedication(db)]).toEqual([false, false]);
});
