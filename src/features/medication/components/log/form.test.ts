import { describe, expect, it } from 'vitest';
import { deviceTimeZone } from '@/platform/time-zone';
import type { DoseLogEntry, Medication } from '../../records';
import { DAILY, PEN, taken } from '../../test-medication';
import { intakeDays, openingOf, slotOf, startForm, toDoseDraft } from './form';

const medication: Medication = { ...PEN, id: 'm1' };
/**
 * Months count from zero, so 5 is June. The 42.5 seconds are there to be cut off: a new form must
 * start at 21:07:00 exactly.
 */
const now = new Date(2026, 5, 10, 21, 7, 42, 500);
const at = (...[hours, minutes, seconds]: [number, number, number?]) =>
  new Date(2026, 5, 10, hours, minutes, seconds ?? 0).toISOString();

/**
 * Has a site and a zone, so that the tests can tell whether these are carried over: a new form
 * must not take them from the last dose, while an edited entry must keep them.
 */
const entry = (takenAt: string): DoseLogEntry => ({
  ...taken('m1', at(9, 0), takenAt),
  id: 'l1',
  injectionSite: 'arm_left',
  injectionZone: 'upper',
});

describe('a new entry', () => {
  it('proposes this minute, the last dose and no site', () => {
    // Given as the last dose, not as the entry to edit: its amount is taken over, its site and its
    // time are not.
    const last = { ...entry(at(9, 0)), doseAmount: 1 };
    const form = startForm(null, last, medication, now);
    expect(form).toMatchObject({ status: 'taken', time: '21:07', amount: 1, site: null });
    expect(toDoseDraft(form, 'm1', at(9, 0))).toMatchObject({
      takenAt: at(21, 7),
      scheduledFor: at(9, 0),
    });
    expect(toDoseDraft({ ...form, status: 'skipped' }, 'm1', null).takenAt).toBeNull();
  });

  // The columns are the name, when the form is opened, the dose's slot, whether that slot's time
  // is proposed, and whether the dose was picked in the history. For a picked dose the day turns
  // at five in the morning: at 07:30 on the 10th, the slot of the 9th is of a past day and brings
  // its own time. At 00:30, five hours back is still the 9th, so the present time stays.
  it.each([
    ['tonight’s', '10 21:07', '10 21:00', false],
    ['tonight’s, long before it', '10 09:00', '10 21:00', false],
    ['last evening’s, the next morning', '10 07:30', '09 21:00', false],
    ['last evening’s, shortly before tonight’s', '10 20:30', '09 21:00', true],
    ['one of days ago', '10 07:30', '07 21:00', true],
    ['one of days ago that is logged already', '10 07:30', '08 21:00', false],
    ['last evening’s, picked the next morning', '10 07:30', '09 21:00', true, true],
    ['last evening’s, picked that night', '10 00:30', '09 21:00', false, true],
    ['the evening’s, picked an hour later', '10 22:00', '10 21:00', false, true],
    ['one of next week, picked while last evening’s is open', '10 07:30', '17 21:00', false, true],
  ])('proposes the dose’s own time for an earlier one: %s', (...row) => {
    const [, opened, slot, isOwnTime, isChosen] = row;
    const { earlierDose } = openEvening(opened, slot, null, isChosen);
    expect(earlierDose).toBe(isOwnTime ? time(slot) : null);
  });

  // At 22:00 a reminder of the 9th is pressed, while the dose of the 10th is logged already.
  // Putting the time back to 14:00 makes the intake earlier than the opening, so slotOf does not
  // look for a later dose and the answer still belongs to the 9th.
  it('stays with the dose of an old reminder when its time is put back', () => {
    const schedule = evening();
    const logs = [{ ...entry(time('10 20:45')), scheduledFor: time('10 21:00') }];
    const opened = startForm(null, null, medication, new Date(time('10 22:00')));
    const slot = time('09 21:00');
    const opening = openingOf(opened, { log: null, slot, isLink: true }, schedule, logs);
    expect(slotOf({ ...opened, time: '14:00' }, opening, schedule, logs)).toBe(slot);
  });
});

/** "10 21:00" is that time in June. */
const time = (short: string) => new Date(`2026-06-${short}`).toISOString();

/**
 * Uses the device's zone because time() reads its text as local time; with another zone, 21:00 in
 * the schedule and 21:00 in a test would be different instants.
 */
const evening = () => ({ ...DAILY, timeOfDay: '21:00', timeZone: deviceTimeZone() });

/** Of a tablet that is due at 21:00, and was taken on the 8th. */
const openEvening = (opened: string, slot: string, log: DoseLogEntry | null, isChosen = false) => {
  const schedule = evening();
  const logs = [{ ...entry(time('08 21:05')), scheduledFor: time('08 21:00') }];
  // openingOf reads only the instant of this form: the minute of opening, or the stored intake
  // when the log has one.
  const form = startForm(log, null, medication, new Date(time(opened)));
  return openingOf(form, { log, slot: time(slot), isLink: false, isChosen }, schedule, logs);
};

describe('an entry that is edited', () => {
  const form = startForm(entry(at(9, 4, 31)), null, medication, now);

  it('proposes the time of an earlier dose that was taken after all', () => {
    // Needs an id of its own: openingOf leaves out the entry with the edited one's id, and with
    // "l1" the dose of the 8th would drop out of the logs as well.
    const log = { ...entry(time('07 21:05')), scheduledFor: time('07 21:00'), id: 'l7' };
    const missed = { ...log, status: 'missed', takenAt: null } as const;
    expect(openEvening('10 07:30', '07 21:00', missed).earlierDose).toBe(log.scheduledFor);
    // The same dose with an intake on record proposes nothing, since its time is known already.
    expect(openEvening('10 07:30', '07 21:00', log).earlierDose).toBeNull();
  });

  it('keeps its second and its zone while only the note changes', () => {
    expect(toDoseDraft({ ...form, notes: 'calm' }, 'm1', null)).toMatchObject({
      takenAt: at(9, 4, 31),
      injectionZone: 'upper',
    });
    // A changed minute gives a new instant at the full minute: 09:04:31 becomes 09:05:00, not
    // 09:05:31.
    expect(toDoseDraft({ ...form, time: '09:05' }, 'm1', null).takenAt).toBe(at(9, 5));
  });

  // The stored entry is a skipped one without a slot. Left as skipped, it keeps its null; turned
  // into missed, it no longer matches its stored status, so slotOf looks for an untaken dose and
  // finds the one of 09:00.
  it.each([
    ['skipped', null],
    ['missed', at(9, 0)],
  ] as const)('of no dose, and not taken, is %s for %s', (status, slot) => {
    const log = { ...entry(at(21, 0)), scheduledFor: null, status: 'skipped' } as const;
    const schedule = { ...DAILY, startDate: '2026-06-10', timeZone: deviceTimeZone() };
    const opening = openingOf(form, { log, slot: null, isLink: false }, schedule, [log]);
    expect(slotOf({ ...form, status }, opening, schedule, [log])).toBe(slot);
  });

  it('can keep its day, however long ago that was', () => {
    const old = entry(new Date(2020, 0, 5, 12).toISOString());
    // The bounds are the first and last of three sorted dates: a year back, the entry's day and
    // today. Here 2020-01-05 sorts before 2025-06-10 and becomes the minimum; without an entry,
    // the year back does.
    expect(intakeDays(old, '2026-06-10')).toEqual({ min: '2020-01-05', max: '2026-06-10' });
    expect(intakeDays(null, '2026-06-10')).toEqual({ min: '2025-06-10', max: '2026-06-10' });
  });
});
