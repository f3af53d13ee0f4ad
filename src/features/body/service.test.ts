/*
 * Drives a real body service, opened by openBody over its own database, and checks what each write
 * leaves behind: the rows read back through the store, the fields queued for the server, the
 * revision that followers watch, and the care actions it earned. The groups cover weights with the
 * welcome journey, settings, scans, and numbers typed in from a scale. Two tests open a second
 * service, one of them over the first one's database, as after a restart. Care actions are
 * gathered in one array for the whole file, which is emptied after each test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { emitLocalDataCleared } from '@/data/account';
import { onCareAction } from '@/data/care-actions';
import { openMemoryDatabase } from '@/data/database/node';
import { NO_PENDING } from '@/data/sync';
import { readBodyEntryMoments, readLatestComposition, readLatestWeight } from './reads';
import { BODY_SETTINGS_ENTITY_ID, type BodyShape, DEFAULT_BODY_SETTINGS } from './records';
import { onBodySettingsChanged, saveScanResult } from './signals';
import {
  addWeightEntry,
  getScanSession,
  listMeasurements,
  listScaleReadings,
  listWeightEntries,
  readBodySettings,
  readLatestScanDate,
  stampOf,
} from './store';
import { openBody, SCAN } from './test-body';

/**
 * The listener below is registered once and stays for the whole file, so without the reset one
 * test would see the care of the test before it.
 */
const cared: string[] = [];
onCareAction((kind) => cared.push(kind));
afterEach(() => {
  cared.length = 0;
  // Puts TZ back, so that the tests after the one in Tehran take their days from the usual zone
  // again.
  vi.unstubAllEnvs();
});

describe('weights', () => {
  it('logs under the day of the phone, and sends only what an edit changed', () => {
    vi.stubEnv('TZ', 'Asia/Tehran');
    const phone = openBody();
    // Tehran is 3.5 hours ahead, so 20:45 UTC on the 19th is 00:15 on the 20th there. The instant
    // stays in UTC while local_date names the phone's day.
    phone.now = '2024-03-19T20:45:00.000Z';
    const id = phone.service.logWeight(70.5);
    // The same weight and notes leave no field to send, so this answers false and adds neither an
    // operation nor a revision.
    expect(phone.service.updateWeight(id, { weightKg: 70.5, notes: null })).toBe(false);
    expect(phone.service.updateWeight(id, { weightKg: 70.5, notes: 'Early' })).toBe(true);
    expect(phone.operations()).toEqual([
      {
        measured_at: phone.now,
        local_date: '2024-03-20',
        weight_kg: 70.5,
        source: 'manual',
        notes: null,
      },
      { notes: 'Early' },
    ]);
    // One new entry and one real edit make two revisions and two sync requests. Care is earned by
    // logging alone, not by editing.
    expect([phone.revision(), phone.syncRequests, cared]).toEqual([2, 2, ['weight']]);

    // Deleting twice is harmless and answers false, but editing a deleted entry throws, because
    // there is no row left to merge the patch into.
    expect([phone.service.deleteWeight(id), phone.service.deleteWeight(id)]).toEqual([true, false]);
    expect(() => phone.service.updateWeight(id, { weightKg: 71, notes: null })).toThrow(
      'weight_entry.not_found',
    );
  });

  it('stores and tells nothing of what it refuses', () => {
    const { service, operations, revision } = openBody();
    // A valid waist does not rescue a measurement whose neck is refused: the set is stored whole
    // or not at all.
    const refused: [() => unknown, string][] = [
      [() => service.logWeight(19.99), 'body.weight_invalid'],
      [() => service.logWeight(Number.NaN), 'body.weight_invalid'],
      [() => service.logWeight(80, 'x'.repeat(501)), 'body.notes_invalid'],
      [() => service.logMeasurement({}), 'body.measurement_empty'],
      [() => service.logMeasurement({ waist: 88, neck: 9.5 }), 'body.measurement_invalid'],
      [() => service.setSettings({ sex: 'female', heightCm: 273 }), 'body.settings_invalid'],
      [() => service.setSettings({ weightUnit: null as never }), 'body.settings_invalid'],
    ];
    for (const [write, message] of refused) expect(write).toThrow(message);
    // Care is emitted after the write returns, so a write that throws never gets that far.
    expect([operations(), revision(), cared]).toEqual([[], 0, []]);
  });

  it('finds the latest by its instant, whatever its offset, and passes over unreadable rows', () => {
    const { service, db } = openBody();
    // The three share one instant, so the order of their ids decides and the last one logged
    // counts as the latest.
    const [first, second, third] = [80, 81, 82].map((kg) => service.logWeight(kg));
    expect(readLatestWeight(db)?.weightKg).toBe(82);
    // 05:00 at -04:00 is 09:00 UTC. Compared as text it would sort by its 05:00, so this passes
    // only if the offset is reckoned with.
    db.run("UPDATE weight_entries SET measured_at = '2026-06-01T05:00:00-04:00' WHERE id = ?", [
      first!,
    ]);
    expect(readLatestWeight(db)?.weightKg).toBe(80);
    // This source is not a known one, so the row no longer parses. It is still in the table as the
    // newest, and the readers have to step past it to 82.
    db.run("UPDATE weight_entries SET source = 'bathroom' WHERE id = ?", [first!]);
    expect(listWeightEntries(db).map(({ id }) => id)).toEqual([third, second]);
    expect(readLatestWeight(db)?.weightKg).toBe(82);

    service.logMeasurement({ arm: 31 });
    expect(listMeasurements(db)[0]?.values).toEqual({ arm: 31 });
    expect(readBodyEntryMoments(db).map(({ kind }) => kind)).toEqual([
      'weight',
      'weight',
      'measurement',
    ]);
  });

  it('makes one entry in the welcome journey, and leaves the start weight of an account alone', () => {
    const newcomer = openBody();
    // The first call logs 70 and makes it the start weight. The second finds that entry less than
    // a day old and corrects both to 95.5.
    for (const kg of [70, 95.5]) newcomer.service.logFirstWeight(kg);
    expect(listWeightEntries(newcomer.db)).toMatchObject([{ weightKg: 95.5 }]);
    expect(readBodySettings(newcomer.db).startWeightKg).toBe(95.5);

    const returning = openBody();
    returning.service.setSettings({ startWeightKg: 110 });
    // The start weight of 110 is already set, so the first call only logs. The second 90 changes
    // nothing, which does not count as a correction, and 110 stays.
    for (const kg of [90, 90]) returning.service.logFirstWeight(kg);
    expect(listWeightEntries(returning.db)).toHaveLength(1);
    expect(readBodySettings(returning.db).startWeightKg).toBe(110);
  });

  it.each([
    ['minutes', '2026-06-01T08:10:00.000Z', [95.5], 95.5],
    ['days', '2026-06-04T08:00:00.000Z', [95.5, 70], 70],
  ])('takes up a welcome journey that was closed %s ago', (_, now, weights, startKg) => {
    const closed = openBody();
    closed.service.logFirstWeight(70);
    // A second service over the same database has only what was stored to go by, so the journey's
    // entry must be found again through its saved id.
    const { service, db } = Object.assign(openBody({ db: closed.db }), { now });
    // Ten minutes later this corrects the 70. Three days later the old entry is past its day, so a
    // second one is logged and the start weight stays 70.
    service.logFirstWeight(95.5);
    expect(listWeightEntries(db).map(({ weightKg }) => weightKg)).toEqual(weights);
    expect(readBodySettings(db).startWeightKg).toBe(startKg);
  });

  it.each([
    [95, [95]],
    [76.9, [76.9, 70]],
    [60, [60, 70]],
  ])('takes a next weight of %s kg for the first when the journey had 70', (kg, weights) => {
    const { service, db } = openBody();
    service.logFirstWeight(70);
    // The limit is a tenth above the journey's weight, about 77 kg. 95 is over it and replaces the
    // 70, 76.9 stays just below, and 60 is lower, so both of those leave the 70 in place.
    service.logWeight(kg);
    expect(listWeightEntries(db).map(({ weightKg }) => weightKg)).toEqual(weights);
    // The list runs newest first, so its last entry is the one the start weight has to match, also
    // after the 70 was replaced.
    expect(readBodySettings(db).startWeightKg).toBe(weights.at(-1));
  });

  it.each([
    ['before a sign-in', false],
    ['until the account is known', true],
  ])('counts from the first weight as it was corrected, %s', (_, isHeld) => {
    const { service, db, clock, newId, operations } = openBody();
    const startKg = () => readBodySettings(db).startWeightKg;
    // Older than the journey's entry but not typed in by hand, so it must never be taken for the
    // first weight.
    const imported = { weightKg: 99, source: 'apple_health', notes: null } as const;
    addWeightEntry({ db, clock, newId }, { ...stampOf(new Date('2025-01-01')), ...imported });
    service.logFirstWeight(70);
    if (isHeld) service.holdJourneyAnswers();
    const first = listWeightEntries(db)[0]!.id;
    const later = service.logWeight(70);
    // The later entry has the same 70 kg as the start weight, yet it is not the first one, so
    // correcting it must not move the start.
    service.updateWeight(later, { weightKg: 91, notes: null });
    expect(startKg()).toBe(70);
    service.updateWeight(first, { weightKg: 92, notes: null });
    expect(startKg()).toBe(92);
    // Sent before the account is known, it would replace the start weight that this one has.
    expect(JSON.stringify(operations()).includes('start_weight_kg')).toBe(!isHeld);
    // With held answers this puts 92 back into the settings. Without any it does nothing, so both
    // cases go on alike.
    service.syncCompleted();
    expect(startKg()).toBe(92);
    service.deleteWeight(first);
    expect(startKg()).toBe(91);
    // Once the start weight differs from the first entry it is the person's own choice, and
    // deleting that entry no longer changes it.
    service.setSettings({ startWeightKg: 95 });
    service.deleteWeight(later);
    expect(startKg()).toBe(95);
  });
});

describe('settings', () => {
  it('tell of each real change, from here or from another device', () => {
    const { service, db, operations } = openBody();
    const heard = vi.fn();
    const stop = onBodySettingsChanged(heard);
    // Null is what sex already is, so nothing is written and nobody is told.
    expect(service.setSettings({ sex: null })).toBe(false);
    expect([1, 2].map(() => service.setSettings({ weightUnit: 'lb' }))).toEqual([true, false]);
    expect(operations()).toEqual([{ weight_unit: 'lb' }]);

    const settings = service.syncStores[2]!;
    // 300 cm and the unit "IN" are not accepted, so those two read as their defaults, while the
    // valid goal weight beside them is taken.
    const fields = { height_cm: 300, length_unit: 'IN', goal_weight_kg: 75 };
    settings.applyRemote(
      db,
      BODY_SETTINGS_ENTITY_ID,
      [
        {
          entity: settings.entity,
          entity_id: BODY_SETTINGS_ENTITY_ID,
          kind: 'upsert',
          fields,
          server_seq: 1,
        },
      ],
      NO_PENDING,
    );
    // Called by hand here, since applying the remote fields and telling of them are separate steps
    // of a sync.
    settings.onChanged?.();
    stop();
    expect(heard).toHaveBeenCalledTimes(2);
    expect(readBodySettings(db)).toEqual({
      ...DEFAULT_BODY_SETTINGS,
      weightUnit: 'lb',
      goalWeightKg: 75,
    });
  });

  it('are read again when local data was cleared', () => {
    const { revision } = openBody();
    emitLocalDataCleared();
    expect(revision()).toBe(1);
  });
});

describe('scans', () => {
  // The knee level of 1.2 and the hip width of 400 are out of range on purpose.
  const SHAPE: BodyShape = {
    levels: { neck: 0.15, shoulder: 0.2, chest: 0.3, waist: 0.4, hip: 0.5, knee: 1.2, ankle: 0.95 },
    widthsCm: { neck: 11, chest: 33, waist: 30, hip: 400, shoulders: 40 },
    depthsCm: { neck: 11, chest: 25, waist: 23, hip: 26, thigh: null },
  };

  it('keep what is plausible, on this phone alone', () => {
    const { db, operations, service } = openBody();
    const circumferencesCm = { ...SCAN.circumferencesCm, chest: 301 };
    const { sessionId } = saveScanResult(db, {
      ...SCAN,
      circumferencesCm,
      weightKg: 15,
      qualityScore: 1.3,
      shape: SHAPE,
    });
    // The id is null when a scan was refused. The empty fallback then finds no session and the
    // next check fails.
    const id = sessionId ?? '';
    // Implausible single values become null and a quality of 1.3 is cut to 1, while the rest of
    // the scan is kept.
    expect(getScanSession(db, id)).toMatchObject({
      weightKg: null,
      qualityScore: 1,
      circumferencesCm: { chest: null, waist: 88 },
      shape: { levels: { knee: null }, widthsCm: { hip: null, waist: 30 } },
    });
    expect([operations(), cared, readLatestScanDate(db, '2026-06-01')]).toEqual([
      [],
      ['measurement'],
      '2026-06-01',
    ]);
    // No parameters were released to this phone.
    expect(readLatestComposition(db)).toBeNull();

    // The note is stored trimmed, but its length is counted before that, so 501 spaces are
    // refused.
    service.setScanNote(id, '  Before breakfast ');
    expect(getScanSession(db, id)?.note).toBe('Before breakfast');
    expect(() => service.setScanNote(id, ' '.repeat(501))).toThrow('body_scan.note_too_long');
    expect([service.deleteScanSession(id), service.deleteScanSession(id)]).toEqual([true, false]);
  });

  it('drop a shape whose levels do not run downwards', () => {
    const { db } = openBody();
    // The waist now stands level with the chest at 0.3. Equal is not downwards, so the whole shape
    // goes, though the session itself is stored.
    const shape = { ...SHAPE, levels: { ...SHAPE.levels, waist: 0.3 } };
    expect(
      getScanSession(db, saveScanResult(db, { ...SCAN, shape }).sessionId ?? '')?.shape,
    ).toBeNull();
  });

  it.each([
    { heightCm: 45 },
    { measuredAt: 'today' },
    { qualityScore: Number.NaN },
    { methodVersion: '' },
  ])('earn no care when they are not stored: %o', (fault) => {
    const { service, revision } = openBody();
    expect(service.saveScanResult({ ...SCAN, ...fault })).toEqual({ sessionId: null });
    expect([cared, revision()]).toEqual([[], 0]);
  });

  // A bare database has no writer registered for it, so the call throws instead of losing the scan
  // in silence.
  it('need the service of their database', () => {
    expect(() => saveScanResult(openMemoryDatabase(), SCAN)).toThrow('body.not_ready');
  });
});

it('moves typed-in numbers as a set, and never replaces them by nothing', () => {
  const { service, db, operations } = openBody();
  const [morning, noon] = [new Date('2026-06-01T06:00:00Z'), new Date('2026-06-01T12:00:00Z')];
  // The bone mass of 7 kg is refused and the other two are stored, hence 2.
  expect(service.addScaleReading(morning, { body_fat_pct: 31, visceral: 8, bone_kg: 7 })).toBe(2);
  // No valid value is left in the replacement, so the old numbers stay where they are.
  expect(service.replaceScaleReading(morning.toISOString(), noon, { bone_kg: 7 })).toBe(0);
  expect(listScaleReadings(db)).toHaveLength(2);
  // One valid value is enough to replace the whole set: the visceral reading of the morning goes
  // too, though it has no successor.
  expect(service.replaceScaleReading(morning.toISOString(), noon, { body_fat_pct: 30 })).toBe(1);
  expect(listScaleReadings(db)).toMatchObject([{ value: 30, measuredAt: noon.toISOString() }]);
  expect([service.removeManualReadingsAt(noon.toISOString()), operations()]).toEqual([1, []]);
});
