import { describe, expect, it, test } from 'vitest';
import { DAILY, PEN, taken } from '../test-medication';
import {
  doseLogFields,
  medicationFields,
  parseDoseLog,
  parseMedication,
  parseRegimen,
  type RegimenDraft,
  recurrenceFromWire,
  recurrenceToWire,
  regimenFields,
  validateDoseLog,
  validateMedication,
  validateRegimen,
  weekdayFromIso,
  weekdayToIso,
} from '.';

const ID = '0199a000-0000-7000-8000-000000000001';
const NOON = '2026-06-01T12:00:00.000Z';

describe('recurrences', () => {
  test.each([
    [{ type: 'daily' }, { kind: 'daily' }],
    [
      { weekdays: [4, 1], type: 'weekly' },
      { kind: 'weekly', weekdays: ['thu', 'mon'] },
    ],
    [
      { type: 'every_n_days', n: 366 },
      { kind: 'every_n_days', n: 366 },
    ],
    [
      { type: 'custom', times: [{ weekday: 7, time: '08:00' }] },
      { kind: 'custom', times: [{ weekday: 'sun', time: '08:00' }] },
    ],
  ])('reads %j', (wire, recurrence) => {
    expect(recurrenceFromWire(wire)).toEqual(recurrence);
  });

  const time = { weekday: 1, time: '08:00' };
  test.each([
    null,
    [],
    'daily',
    { type: 'monthly' },
    { type: 'daily', n: 1 },
    { type: 'weekly', weekdays: [1], n: 1 },
    ...[[], [1, 1], [0], [8], [1.5], ['mon'], 'mon'].map((weekdays) => ({
      type: 'weekly',
      weekdays,
    })),
    ...[0, 367, 1.5, '2'].map((n) => ({ type: 'every_n_days', n })),
    ...[
      [],
      [time, time],
      [{ ...time, note: '' }],
      [{ ...time, time: '24:00' }],
      Array.from({ length: 29 }, (_, hour) => ({
        weekday: 1 + (hour % 7),
        time: `${String(hour % 24).padStart(2, '0')}:00`,
      })),
    ].map((times) => ({ type: 'custom', times })),
  ])('refuses %j', (wire) => {
    expect(recurrenceFromWire(wire)).toBeNull();
  });

  it('writes weekdays and times in one order, so that the same schedule has the same text', () => {
    expect(JSON.stringify(recurrenceToWire({ kind: 'weekly', weekdays: ['thu', 'mon'] }))).toBe(
      '{"type":"weekly","weekdays":[1,4]}',
    );
    const times = [
      { weekday: 'sun', time: '08:00' },
      { weekday: 'mon', time: '21:00' },
      { weekday: 'mon', time: '07:30' },
    ] as const;
    expect(JSON.stringify(recurrenceToWire({ kind: 'custom', times }))).toBe(
      '{"type":"custom","times":[{"weekday":1,"time":"07:30"},{"weekday":1,"time":"21:00"},{"weekday":7,"time":"08:00"}]}',
    );
  });

  it('numbers weekdays from Monday', () => {
    expect([1, 7, 0, 8, 1.5].map(weekdayFromIso)).toEqual(['mon', 'sun', null, null, null]);
    expect(['mon', 'sun', 'noday'].map(weekdayToIso)).toEqual([1, 7, 0]);
  });
});

describe('what is stored', () => {
  it('reads back what was written', () => {
    expect(parseMedication(ID, medicationFields(PEN))).toEqual({ id: ID, ...PEN });
    expect(parseRegimen(ID, regimenFields(DAILY))).toEqual({
      medicationId: ID,
      latePolicy: 'fixed',
      ...DAILY,
    });
    const draft = { ...taken(ID, NOON), injectionSite: 'abdomen_right', notes: ' ' } as const;
    const zoned = { ...draft, injectionZone: 'upper_right', injectionPain: 0 } as const;
    expect(parseDoseLog(ID, doseLogFields(zoned, 'injectable'))).toEqual({
      id: ID,
      ...zoned,
      notes: null,
    });
    expect(parseDoseLog(ID, doseLogFields(zoned, 'oral'))).toMatchObject({
      injectionSite: null,
      injectionZone: null,
      injectionPain: null,
    });
  });

  test.each([
    ['medication', { color: 'pink' }],
    ['medication', { catalog_id: null }],
    ['medication', { catalog_id: 'Ozempic' }],
    ['medication', { custom_name: 'x'.repeat(81) }],
    ['medication', { dose_amount: 0 }],
    ['medication', { active: null }],
    ['regimen', { late_policy: 'shift' }],
    ['regimen', { time_of_day: '9:00' }],
    ['regimen', { start_date: '2026-02-30' }],
    ['regimen', { time_zone: '' }],
    ['log', { taken_at: null }],
    ['log', { medication_id: 'm1' }],
    ['log', { scheduled_for: '2026-06-01' }],
    ['log', { injection_pain: 11 }],
    ['log', { notes: 'x'.repeat(501) }],
  ] as const)('hides a %s with %j', (kind, fields) => {
    const read = {
      medication: () => parseMedication(ID, { ...medicationFields(PEN), ...fields }),
      regimen: () => parseRegimen(ID, { ...regimenFields(DAILY), ...fields }),
      log: () => parseDoseLog(ID, { ...doseLogFields(taken(ID, NOON), 'oral'), ...fields }),
    };
    expect(read[kind]()).toBeNull();
  });

  it('drops a zone that its site does not have, not the dose', () => {
    const fields = doseLogFields({ ...taken(ID, NOON), injectionSite: 'arm_left' }, 'injectable');
    const zoneOf = (zone: string) =>
      parseDoseLog(ID, { ...fields, injection_zone: zone })?.injectionZone;
    expect(['upper', 'upper_left', 'middle'].map(zoneOf)).toEqual(['upper', null, null]);
  });

  it('corrects only the capitals of a time zone', () => {
    const zoneOf = (timeZone: string) => regimenFields({ ...DAILY, timeZone }).time_zone;
    expect(['asia/tehran', 'Asia/Kolkata'].map(zoneOf)).toEqual(['Asia/Tehran', 'Asia/Kolkata']);
  });
});

describe('what a form may save', () => {
  test.each([
    [{}, []],
    [{ catalogId: 'Pen ' }, ['name']],
    [{ catalogId: null }, ['name']],
    [{ catalogId: null, customName: ` ${'x'.repeat(80)} ` }, []],
    [{ catalogId: null, customName: 'x'.repeat(81) }, ['name']],
    [{ customName: 'x'.repeat(81) }, ['name']],
    [{ form: null, doseAmount: null, doseUnit: null }, ['form', 'dose', 'unit']],
  ] as const)('a medication with %j: %j', (change, errors) => {
    expect(validateMedication({ ...PEN, ...change })).toEqual(
      errors.map((error) => `medication.errors.${error}`),
    );
  });

  const time = { weekday: 'mon', time: '08:00' } as const;
  test.each<[Partial<RegimenDraft>, string[]]>([
    [{}, []],
    [{ recurrence: { kind: 'weekly', weekdays: [] } }, ['weekdays']],
    [{ recurrence: { kind: 'every_n_days', n: 0 }, startDate: '' }, ['interval', 'startDate']],
    [{ recurrence: { kind: 'custom', times: [time, time] } }, ['customTimes']],
    [{ recurrence: { kind: 'custom', times: [time] }, timeOfDay: '' }, []],
    [{ timeOfDay: '24:00', timeZone: 'Tehran' }, ['time', 'timeZone']],
    // The platform takes this one, the calculation of doses does not.
    [{ timeZone: '+03:30' }, ['timeZone']],
  ])('a schedule with %j: %j', (change, errors) => {
    expect(validateRegimen({ ...DAILY, ...change })).toEqual(
      errors.map((error) => `medication.regimen.errors.${error}`),
    );
  });

  test.each([
    [{}, 'oral', []],
    [{ takenAt: 'yesterday', doseAmount: null }, 'oral', ['takenAt', 'dose']],
    [{ status: 'skipped', takenAt: 'yesterday' }, 'oral', []],
    [{ injectionPain: 11 }, 'oral', []],
    [{ injectionPain: 11, notes: 'x'.repeat(501) }, 'injectable', ['pain', 'notes']],
  ] as const)('a dose with %j of an %s medication: %j', (change, form, errors) => {
    expect(validateDoseLog({ ...taken(ID, NOON), ...change }, form)).toEqual(
      errors.map((error) => `medication.log.errors.${error}`),
    );
  });
});
