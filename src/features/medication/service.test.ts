/*
 * Checks the medication service through its public methods, then looks at what they left behind:
 * stored rows, pending sync operations and the signals that were sent. Each test opens its own
 * service with openMedication, and one opens a second service on the same database to play a
 * restart. Listeners on the signals are registered outside the service, so the tests that add them
 * also take them off again.
 */
import { expect, it, vi } from 'vitest';
import { onCareAction } from '@/data/care-actions';
import { NO_PENDING, pendingOps } from '@/data/sync';
import type { DoseLogDraft } from './records';
import { NotFoundError, ValidationError } from './records/errors';
import { onDoseLogged, onScheduleChanged } from './signals';
import { getDoseLog, getRegimen, isDoseChangedSince, listDoseLogs, listMedications } from './store';
import { DAILY, MONDAYS, openMedication, PEN, TABLET, taken } from './test-medication';

const NOON = '2026-06-01T12:00:00.000Z';

it('sends what a change has changed, and nothing for none', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  // The draft equals what is stored, so the answer is false and no operation is queued; the list
  // below starts with the creation and goes straight on to the archiving.
  expect(service.updateMedication(id, PEN)).toBe(false);
  expect(service.setActive(id, false)).toBe(true);
  expect(service.saveRegimen(id, DAILY)).toBe(true);
  // Only the time differs, yet recurrence, time, zone and start date are sent as a group. The late
  // policy and the reminder fields stay out of it.
  expect(service.saveRegimen(id, { ...DAILY, timeOfDay: '10:00' })).toBe(true);
  expect(pendingOps(db, 9).map(({ entity, fields }) => [entity, Object.keys(fields)])).toEqual([
    [
      'medication',
      ['catalog_id', 'custom_name', 'form', 'dose_amount', 'dose_unit', 'active', 'color'],
    ],
    ['medication', ['active']],
    [
      'regimen',
      [
        'recurrence',
        'time_of_day',
        'time_zone',
        'start_date',
        'late_policy',
        'reminders_enabled',
        'reminder_shows_name',
      ],
    ],
    ['regimen', ['recurrence', 'time_of_day', 'time_zone', 'start_date']],
  ]);
});

it('refuses what is not valid or gone, and then changes nothing', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  const { revision } = service.store.getState();
  const bad = { ...PEN, doseAmount: 0 };
  // The draft is checked before the id: a bad draft for an unknown medication is a
  // ValidationError, and only a good one gets as far as NotFoundError.
  expect(() => service.updateMedication('unknown', bad)).toThrow(ValidationError);
  expect(() => service.updateMedication('unknown', PEN)).toThrow(NotFoundError);
  expect(() => service.saveRegimen('unknown', DAILY)).toThrow('medication.not_found');
  // Logging checks the other way round: the unknown medication is reported although the dose of 0
  // is wrong too. The same dose for a known id then gives the dose error.
  expect(() => service.logDose({ ...taken('unknown', NOON), doseAmount: 0 })).toThrow(
    NotFoundError,
  );
  expect(() => service.logDose({ ...taken(id, NOON), doseAmount: 0 })).toThrow(
    expect.objectContaining({ errors: ['medication.log.errors.dose'] }),
  );
  // The revision was read after the creation, so an equal one means that no refused call told the
  // store of a change. The one pending operation is the creation itself.
  expect(service.store.getState().revision).toBe(revision);
  expect(pendingOps(db, 9)).toHaveLength(1);
});

it('deletes a medication with all that belongs to it, also what cannot be read', () => {
  const { db, service } = openMedication();
  const [id, other] = [service.createMedication(PEN), service.createMedication(PEN)];
  service.saveRegimen(id, DAILY);
  const logs = [service.logDose(taken(id, NOON)), service.logDose(taken(id, NOON))];
  const kept = service.logDose(taken(other, NOON));
  // Written past the service, which would not take these values. Deleting has to find the rows by
  // id, without first reading them as valid records.
  db.run("UPDATE dose_logs SET status = 'later' WHERE id = ?", [logs[1] ?? '']);
  db.run("UPDATE medications SET color = 'pink' WHERE id = ?", [id]);
  // Counted just before the deletion, so the slice below holds only the operations that the
  // deletion adds.
  const before = pendingOps(db, 99).length;
  expect(service.deleteMedication(id)).toBe(true);
  expect(
    pendingOps(db, 99)
      .slice(before)
      .map((op) => [op.kind, op.entity, op.entity_id]),
  ).toEqual([
    ['delete', 'medication', id],
    ['delete', 'regimen', id],
    ['delete', 'dose_log', logs[0]],
    ['delete', 'dose_log', logs[1]],
  ]);
  // A second deletion is no error and answers false, while saving a regimen for the deleted
  // medication throws.
  expect(service.deleteMedication(id)).toBe(false);
  expect(() => service.saveRegimen(id, DAILY)).toThrow(NotFoundError);
  expect(listDoseLogs(db).map((log) => log.id)).toEqual([kept]);
});

it('drops the zone with the site, and sends them together', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  const draft: DoseLogDraft = { ...taken(id, NOON), injectionSite: 'thigh_left' };
  const log = service.logDose({ ...draft, injectionZone: 'upper' });
  // This draft names a new site and no zone. The upper zone belonged to the thigh, so it has to
  // become null instead of staying with the arm.
  service.updateDoseLog(log, { ...draft, injectionSite: 'arm_left' });
  expect(getDoseLog(db, log)).toMatchObject({ injectionSite: 'arm_left', injectionZone: null });
  service.updateDoseLog(log, { ...draft, injectionSite: 'arm_left', notes: 'Sore' });
  // The first two operations are the creation of the medication and of the log. The third is the
  // move, the fourth the note, which sends neither site nor zone again.
  const [, , moved, noted] = pendingOps(db, 9);
  expect(moved?.fields).toEqual({ injection_zone: null, injection_site: 'arm_left' });
  expect(noted?.fields).toEqual({ notes: 'Sore' });
});

it('lists active medications first and the latest doses first', () => {
  const { db, service } = openMedication();
  const archived = service.createMedication({ ...PEN, active: false });
  const active = service.createMedication(TABLET);
  // The archived one was created first and still comes second.
  expect(listMedications(db).map(({ id }) => id)).toEqual([active, archived]);
  // The hour goes into the text without padding, so it needs two digits.
  const at = (hour: number) => `2026-06-01T${hour}:00:00.000Z`;
  const late = service.logDose({ ...taken(active, at(11)), status: 'skipped' });
  // This log carries two times, 12:00 and 10:00, and still comes after the one at 11:00: its place
  // follows from the 10:00.
  const early = service.logDose(taken(active, at(12), at(10)));
  // Belongs to the other medication, so it must not turn up in the list for the active one.
  service.logDose(taken(archived, at(12)));
  expect(listDoseLogs(db, active).map(({ id }) => id)).toEqual([late, early]);
});

it('tells of a taken dose in a fixed order, and of other changes only that there was one', () => {
  const told: unknown[] = [];
  const { service } = openMedication({ onLocalChange: () => told.push('sync') });
  const id = service.createMedication(PEN);
  const stop = [
    service.store.subscribe(() => told.push('revision')),
    onScheduleChanged(() => told.push('schedule')),
    onDoseLogged(() => told.push('dose')),
    onCareAction((kind, detail) => told.push([kind, detail])),
  ];
  // The list is shared by all listeners, so it is emptied before each change and copied
  // afterwards; without the copy, a later call would clear an earlier result.
  const toldBy = (change: () => void) => {
    told.length = 0;
    change();
    return [...told];
  };
  // The order is part of the check: the revision grows first, then the schedule signal goes out,
  // and sync hears of it last.
  const changed = ['revision', 'schedule', 'sync'];
  const skipped: DoseLogDraft = { ...taken(id, NOON), status: 'skipped' };
  let log = '';
  expect(toldBy(() => service.logDose(taken(id, null, NOON)))).toEqual([
    ...changed,
    'dose',
    ['dose', { at: NOON }],
  ]);
  expect(
    toldBy(() => {
      log = service.logDose(skipped);
    }),
  ).toEqual(changed);
  // Its day counts from now on, and once.
  expect(toldBy(() => service.updateDoseLog(log, taken(id, NOON)))).toEqual([
    ...changed,
    ['dose', { at: NOON }],
  ]);
  // The same update once more leaves the day of the dose where it was, so no care action follows,
  // but the write itself is still told.
  expect(toldBy(() => service.updateDoseLog(log, taken(id, NOON)))).toEqual(changed);
  expect(toldBy(() => service.updateMedication(id, PEN))).toEqual(changed);
  // A change that came in through sync renews what is shown, but is not reported as a local one,
  // so 'sync' is absent.
  expect(toldBy(() => service.syncStores[2]?.onChanged?.())).toEqual(['revision', 'schedule']);
  for (const each of stop) each();
  // After unsubscribing, only the callback given as an option is left to hear of the deletion.
  expect(toldBy(() => service.deleteDoseLog(log))).toEqual(['sync']);
});

it('keeps a dose that was stored, whoever fails to hear of it', () => {
  const silence = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = () => {
    throw new Error('broken');
  };
  // The callback throws from the first write on, so even creating the medication has to survive
  // it.
  const { db, service } = openMedication({ onLocalChange: fail });
  const id = service.createMedication(PEN);
  const heard = vi.fn();
  // On each signal the failing listener is registered ahead of the counting one, which shows that
  // a throw does not keep the next listener from being called.
  const stop = [onScheduleChanged, onDoseLogged, onCareAction].flatMap((on) => [
    on(fail),
    on(heard),
  ]);
  service.store.subscribe(fail);
  expect(getDoseLog(db, service.logDose(taken(id, NOON)))).not.toBeNull();
  expect(listDoseLogs(db)).toHaveLength(1);
  // One call for each of the three signals, all from the logged dose: the medication was created
  // before anyone listened.
  expect(heard).toHaveBeenCalledTimes(3);
  for (const each of stop) each();
  silence.mockRestore();
});

it('shows what another device has changed', () => {
  const { db, service } = openMedication();
  const id = service.createMedication(PEN);
  service.saveRegimen(id, DAILY);
  // A regimen is addressed by the id of its medication. The weekday arrives as the number 1 under
  // 'type' and is read back as 'mon' under 'kind'.
  const change = {
    entity: 'regimen',
    entity_id: id,
    kind: 'upsert' as const,
    server_seq: 1,
    fields: { recurrence: { type: 'weekly', weekdays: [1] } },
  };
  service.syncStores[1]?.applyRemote(db, id, [change], NO_PENDING);
  expect(getRegimen(db, id)?.recurrence).toEqual({ kind: 'weekly', weekdays: ['mon'] });
});

it('takes a brand up again with its history, but without its old schedule, and only while no other is in use', () => {
  const { db, service } = openMedication();
  // Three pens are archived and the tablet alone is active. Comparing with TABLET works by
  // reference, since map passes on the very same object.
  const [first, id, unused, tablet] = [PEN, PEN, PEN, TABLET].map((draft) => {
    const made = service.createMedication({ ...draft, active: draft === TABLET });
    service.saveRegimen(made, MONDAYS);
    return made;
  }) as [string, string, string, string];
  const lastTaken = '2026-05-25T09:00:00.000Z';
  service.logDose(taken(first, '2026-05-18T09:00:00.000Z'));
  service.logDose(taken(id, lastTaken));
  // Refused while the tablet is in use; archiving it is all that changes before the next attempt
  // succeeds.
  expect(service.resumeMedication(PEN)).toBeNull();
  service.setActive(tablet, false);
  // Of the three pens this one has the latest dose, 25 May against 18 May, and the unused one has
  // none.
  expect(service.resumeMedication(PEN)).toBe(id);
  expect(listMedications(db).map((each) => [each.id, each.active])).toEqual([
    [id, true],
    [first, false],
    [unused, false],
    [tablet, false],
  ]);
  expect(getRegimen(db, id)).toBeNull();
  // What was taken before says nothing of the dose that was chosen now.
  expect(isDoseChangedSince(db, id, lastTaken)).toBe(true);
});

it('makes one medication on the welcome journey, however often it is walked back', () => {
  const { db, service } = openMedication();
  const mine = service.createMedication(PEN);
  // The medication made above did not come from the journey, so there is nothing to drop and it
  // stays.
  expect(service.dropFirstMedication()).toBe(false);
  const first = service.createFirstMedication(PEN);
  service.saveRegimen(first, DAILY);
  // The refused draft must not cost the medication it would have replaced: the first one still has
  // its schedule afterwards.
  expect(() => service.createFirstMedication({ ...PEN, doseAmount: 0 })).toThrow(ValidationError);
  expect(getRegimen(db, first)).not.toBeNull();
  // The phone closes the page, and the journey begins anew.
  const reopened = Object.assign(openMedication({ db }), {
    now: '2026-06-02T08:00:00.000Z',
  }).service;
  // The id of the first one is kept in the database, not in the service, so the reopened service
  // can still replace it, schedule included.
  const second = reopened.createFirstMedication(TABLET);
  expect(listMedications(db).map(({ id }) => id)).toEqual([mine, second]);
  expect(getRegimen(db, first)).toBeNull();
  // Dropping leaves the stored id in place, so the next creation starts from an id whose
  // medication is already gone.
  expect(reopened.dropFirstMedication()).toBe(true);
  expect(listMedications(db).map(({ id }) => id)).toEqual([mine]);
  // At its end the one that was made is theirs, whoever walks it next.
  const third = reopened.createFirstMedication(PEN);
  // Forgets the stored id, so the drop that follows finds nothing and the third medication stays.
  reopened.awaitAccount(true);
  expect(reopened.dropFirstMedication()).toBe(false);
  expect(listMedications(db).map(({ id }) => id)).toEqual([mine, third]);
});
