/*
 * Runs findNextDose and findTodaysIntakes against a medication store at fixed moments in June and
 * July 2026. A test creates medications, saves their regimens and logs doses through the service,
 * then calls the finder on the db that belongs to the same openMedication call. Nothing reads the
 * real clock: the moment is passed in, so the same data can be asked about at several times. Most
 * instants carry +02:00 or are in UTC, and Berlin is two hours ahead of UTC on these dates.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { formatDateTime, translatorFor } from '@/i18n';
import { formatWhen } from '../format';
import { DAILY, MONDAYS, openMedication, PEN, TABLET, taken } from '../test-medication';
import { readScheduleSnapshot } from './read-model';
import { findNextDose, findTodaysIntakes } from './soonest';

const zone = process.env.TZ;
// Calendar days are compared without a zone argument, so "today" and "tomorrow" depend on the zone
// of the process.
beforeEach(() => {
  process.env.TZ = 'Europe/Berlin';
});
afterEach(() => {
  // Values of process.env are strings; assigning undefined would leave the text "undefined" as the
  // zone for later tests.
  if (zone === undefined) delete process.env.TZ;
  else process.env.TZ = zone;
});

const t = translatorFor('en');
const PREFERENCES = { calendar: 'gregorian', digits: 'latin' } as const;
/**
 * Spread over a schedule, it pins the slots to Berlin: 09:00 in June is then 07:00Z.
 */
const BERLIN = { timeZone: 'Europe/Berlin' };

const open = () => {
  const { db, service } = openMedication();
  return {
    service,
    // Gives the raw result together with its two instants as text. Both texts are null when there
    // is no next dose, and logs is also null when a log made now would answer no slot.
    at: (now: string) => {
      const date = new Date(now);
      // The name is built from the record handed to the callback, so "Pen in mg" shows that the
      // right medication reached it.
      const next = findNextDose(db, date, ({ doseUnit }) => `Pen in ${doseUnit}`);
      const { logScheduledFor = null } = next ?? {};
      return {
        next,
        when: next && formatWhen(new Date(next.at), date, PREFERENCES, t),
        logs: logScheduledFor && formatDateTime(logScheduledFor, PREFERENCES, t),
      };
    },
  };
};

it('takes a weekly dose two days late, and then waits for the next Monday', () => {
  const { service, at } = open();
  const id = service.createMedication(PEN);
  service.saveRegimen(id, { ...MONDAYS, ...BERLIN });
  service.logDose(taken(id, '2026-06-01T07:00:00.000Z'));
  const wednesday = '2026-06-10T10:00:00+02:00';
  const { next, logs } = at(wednesday);
  expect(logs).toBe('8 June 2026, 09:00');
  // Logs for the slot that the finder itself offered, with Wednesday as the time of intake, as a
  // late dose would be.
  service.logDose(taken(id, next?.logScheduledFor ?? null, new Date(wednesday).toISOString()));
  // From Wednesday 10:00 to Monday 15 June 09:00 is one hour short of five days. Day 2 counts from
  // Monday 8 June, the slot, and not from the intake on Wednesday.
  expect(at(wednesday)).toMatchObject({
    when: 'Mon, 09:00',
    logs: null,
    next: {
      medicationId: id,
      displayName: 'Pen in mg',
      countdown: { days: 4, hours: 23, minutes: 0, due: false },
      cycle: { length: 7, day: 2 },
      week: 2,
      day: 'other',
    },
  });
});

it('never asks twice for a dose whose time was moved after it was taken', () => {
  const { service, at } = open();
  const id = service.createMedication(TABLET);
  service.saveRegimen(id, { ...DAILY, ...BERLIN });
  service.logDose(taken(id, '2026-06-10T07:00:00.000Z', '2026-06-10T07:05:00.000Z'));
  // The log still points to 09:00, a slot that the new schedule no longer has. It must count for
  // the day all the same, or 20:00 would be asked for today.
  service.saveRegimen(id, { ...DAILY, ...BERLIN, timeOfDay: '20:00' });
  expect(at('2026-06-10T12:00:00+02:00').when).toBe('Tomorrow, 20:00');
});

it('speaks of active medications with a schedule only', () => {
  const { service, at } = open();
  const now = '2026-06-10T12:00:00+02:00';
  const [first, second] = [service.createMedication(PEN), service.createMedication(PEN)];
  expect(at(now).next).toBeNull();
  service.saveRegimen(second, DAILY);
  // Saved in reverse on purpose: both doses fall at the same time, and the tie must not go to the
  // regimen that was saved first.
  service.saveRegimen(first, DAILY);
  expect(at(now).next?.medicationId).toBe(first);
  service.setActive(first, false);
  expect(at(now).next?.medicationId).toBe(second);
  service.deleteMedication(second);
  expect(at(now).next).toBeNull();
});

// Two minutes before its time the dose can already be logged, and it stays wanted for days. The
// cycle holds at day 7, counted from 6 June, even on Monday the 15th; by Tuesday 05:01 it counts
// from the missed Saturday, which gives 3.
it.each([
  ['2026-06-13T20:58', 'Today, 21:00', 7],
  ['2026-06-13T21:03', 'Today, 21:00', 7],
  ['2026-06-14T00:10', 'Yesterday, 21:00', 7],
  ['2026-06-15T09:00', 'Sat, 21:00', 7],
  ['2026-06-16T05:01', 'Sat, 21:00', 3],
])('at %s an injection of Saturday evening reads "%s", day %i', (now, when, day) => {
  const { service, at } = open();
  const id = service.createMedication(PEN);
  const recurrence = { kind: 'weekly', weekdays: ['sat'] } as const;
  service.saveRegimen(id, { ...DAILY, ...BERLIN, recurrence, timeOfDay: '21:00' });
  service.logDose(taken(id, '2026-06-06T19:00:00.000Z'));
  expect(at(`${now}:00+02:00`)).toMatchObject({
    when,
    next: { cycle: { day }, isLogWanted: true, logScheduledFor: '2026-06-13T19:00:00.000Z' },
  });
});

it('speaks of the dose that came first while it is fresh, and then of the other', () => {
  const { service, at } = open();
  const [pen, tablet] = [service.createMedication(PEN), service.createMedication(TABLET)];
  service.saveRegimen(pen, { ...MONDAYS, ...BERLIN, timeOfDay: '21:00' });
  service.saveRegimen(tablet, { ...DAILY, ...BERLIN, timeOfDay: '21:30' });
  const scheduledFor = '2026-06-08T19:00:00.000Z';
  // Flattens the answer to the medication spoken of, whether its log is wanted, and then the
  // medications with open doses elsewhere.
  const spoken = (now: string) => {
    const { medicationId, isLogWanted, openElsewhere = [] } = at(now).next ?? {};
    return [medicationId, isLogWanted, ...openElsewhere.map((dose) => dose.medicationId)];
  };
  expect(spoken('2026-06-08T21:31:00+02:00')).toEqual([pen, true, tablet]);
  service.logDose(taken(tablet, '2026-06-08T19:30:00.000Z'));
  // The pen was due at 21:00, so 04:59 is the last minute before eight hours are over. At 05:00
  // the tablet takes its place, and the open pen dose moves to openElsewhere instead of vanishing.
  expect(spoken('2026-06-09T04:59:00+02:00')).toEqual([pen, true]);
  expect(spoken('2026-06-09T05:00:00+02:00')).toEqual([tablet, false, pen]);
  service.logDose(taken(pen, scheduledFor));
  expect(spoken('2026-06-09T05:00:00+02:00')).toEqual([tablet, false]);
});

it('names the amount of the coming dose unless another one was taken last', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  service.saveRegimen(id, MONDAYS);
  // However long ago the last one was.
  const now = new Date('2026-07-20T12:00:00.000Z');
  // Two separate readers name the amount, the finder and the snapshot, and they must agree at
  // every step.
  const named = () => {
    const [item] = readScheduleSnapshot(db).items;
    return [findNextDose(db, now, () => 'Pen')?.doseAmount, item?.doseAmount];
  };
  const log = (takenAt: string, doseAmount: number) =>
    service.logDose({ ...taken(id, takenAt), doseAmount });
  log('2026-05-18T09:00:00.000Z', 0.5);
  expect(named()).toEqual([0.5, 0.5]);
  const raised = log('2026-05-25T09:00:00.000Z', 1);
  expect(named()).toEqual([null, null]);
  // A newly set amount counts again although the latest log still says 1; only a differing log
  // made after it brings back null.
  service.updateMedication(id, { ...PEN, doseAmount: 2 });
  expect(named()).toEqual([2, 2]);
  const slip = log('2026-06-08T09:00:00.000Z', 1);
  expect(named()).toEqual([null, null]);
  // Leaves just the log of 0.5, which differs from 2 and still does not hide it.
  for (const one of [slip, raised]) service.deleteDoseLog(one);
  expect(named()).toEqual([2, 2]);
});

it('knows the latest dose of today of each medication, so that the pen hides no tablet', () => {
  const { db, service } = openMedication();
  const intakes = (now: string) =>
    findTodaysIntakes(db, new Date(now), ({ form }) => form).map(({ displayName, at }) => [
      displayName,
      at,
    ]);
  const [pen, tablet] = [service.createMedication(PEN), service.createMedication(TABLET)];
  for (const takenAt of ['2026-06-10T05:00:00.000Z', '2026-06-10T06:00:00.000Z']) {
    service.logDose(taken(tablet, null, takenAt));
  }
  service.logDose(taken(pen, null, '2026-06-10T19:05:00.000Z'));
  // Skipped for 22:00 tonight, later than both tablets taken. A dose that was taken goes before
  // it, so the tablet keeps reading 08:00.
  service.logDose({
    ...taken(tablet, '2026-06-10T20:00:00.000Z'),
    status: 'skipped',
    takenAt: null,
  });
  const ofTablet = ['oral', '2026-06-10T06:00:00.000Z'];
  // The pen's log says 21:05, still to come at noon, so it is left out until then.
  expect(intakes('2026-06-10T12:00:00+02:00')).toEqual([ofTablet]);
  expect(intakes('2026-06-10T23:59:00+02:00')).toEqual([
    ['injectable', '2026-06-10T19:05:00.000Z'],
    ofTablet,
  ]);
  expect(intakes('2026-06-11T00:00:00+02:00')).toEqual([]);
});

it('says of a dose of today that it was not taken, until one is', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(TABLET);
  service.saveRegimen(id, DAILY);
  const now = new Date('2026-06-10T10:00:00.000Z');
  const slot = '2026-06-10T09:00:00.000Z';
  const found = () => findTodaysIntakes(db, now, () => '');
  for (const scheduledFor of ['2026-06-09T09:00:00.000Z', slot]) {
    service.logDose({ ...taken(id, scheduledFor), status: 'skipped', takenAt: null });
  }
  expect(found()).toMatchObject([{ status: 'skipped', at: slot }]);
  // Today's slot, but taken at 22:00 the evening before. Nothing was taken today, yet saying "not
  // taken" would invite a second dose, so the list is empty.
  const lastEvening = service.logDose(taken(id, slot, '2026-06-09T20:00:00.000Z'));
  expect(found()).toEqual([]);
  service.deleteDoseLog(lastEvening);
  // A skipped dose is reported for active medications only, while one taken today is named even
  // after the medication was stopped.
  service.setActive(id, false);
  expect(found()).toEqual([]);
  service.logDose(taken(id, null, now.toISOString()));
  expect(found()).toMatchObject([{ status: 'taken', at: now.toISOString() }]);
});

// The columns are schedule, time of day, time taken on Tuesday, now, and the instant shown.
// Monday's slot is shown if today's dose can still be taken: 07:30 to 21:00 leaves 13.5 hours, but
// 13:30 leaves 7.5, too few. An overdue dose is measured from now, so 10:00 against 10:05 is five
// minutes and the intake is shown.
it.each([
  ['tonight’s comes long after it', DAILY, '21:00', '07:30', '07:31', '08T21:00'],
  ['it was taken after midnight', DAILY, '23:00', '00:10', '23:05', '08T23:00'],
  ['tonight’s would follow too closely', DAILY, '21:00', '13:30', '13:31', '09T13:30'],
  ['one more now would follow too closely', DAILY, '09:00', '10:00', '10:05', '09T10:00'],
  ['nothing is due today', MONDAYS, '21:00', '07:30', '07:31', '09T07:30'],
])('names the dose of Monday that was taken on Tuesday when %s', (...of) => {
  const [, schedule, timeOfDay, takenAt, now, shown] = of;
  const at = (short: string) => new Date(`2026-06-${short}:00+02:00`).toISOString();
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  service.saveRegimen(id, { ...schedule, ...BERLIN, timeOfDay });
  service.logDose(taken(id, at(`08T${timeOfDay}`), at(`09T${takenAt}`)));
  const intakes = findTodaysIntakes(db, new Date(at(`09T${now}`)), () => '');
  expect(intakes).toMatchObject([{ at: at(shown) }]);
});

it('names what was taken today for a dose of days ago, or as a second one', () => {
  const { db, service } = openMedication();
  const [pen, tablet] = [service.createMedication(PEN), service.createMedication(TABLET)];
  const times = (['mon', 'tue', 'wed'] as const).flatMap((weekday) => [
    { weekday, time: '08:00' },
    { weekday, time: '20:00' },
  ]);
  service.saveRegimen(pen, { ...DAILY, ...BERLIN, timeOfDay: '21:00' });
  service.saveRegimen(tablet, { ...DAILY, ...BERLIN, recurrence: { kind: 'custom', times } });
  const noon = '2026-06-09T10:00:00.000Z';
  // Four days late: only a slot of yesterday can stand in for the time of intake, so noon is
  // shown.
  service.logDose(taken(pen, '2026-06-05T19:00:00.000Z', noon));
  service.logDose(taken(tablet, '2026-06-09T06:00:00.000Z'));
  // Monday's 20:00 dose, yesterday's slot, but the tablet of 08:00 was also taken today. With two
  // intakes today the latest keeps its own time.
  service.logDose(taken(tablet, '2026-06-08T18:00:00.000Z', noon));
  const intakes = findTodaysIntakes(db, new Date(noon), () => '');
  expect(intakes).toMatchObject([{ at: noon }, { at: noon }]);
});
