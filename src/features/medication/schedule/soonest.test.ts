import { afterEach, beforeEach, expect, it } from 'vitest';
import { formatDateTime, translatorFor } from '@/i18n';
import { formatWhen } from '../format';
import { DAILY, MONDAYS, openMedication, PEN, TABLET, taken } from '../test-medication';
import { findNextDose } from './soonest';

const zone = process.env.TZ;
beforeEach(() => {
  process.env.TZ = 'Europe/Berlin';
});
afterEach(() => {
  if (zone === undefined) delete process.env.TZ;
  else process.env.TZ = zone;
});

const t = translatorFor('en');
const PREFERENCES = { calendar: 'gregorian', digits: 'latin' } as const;
const BERLIN = { timeZone: 'Europe/Berlin' };

const open = () => {
  const { db, service } = openMedication();
  return {
    service,
    at: (now: string) => {
      const date = new Date(now);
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
  service.logDose(taken(id, next?.logScheduledFor ?? null, new Date(wednesday).toISOString()));
  expect(at(wednesday)).toMatchObject({
    when: 'Mon, 09:00',
    logs: null,
    next: {
      medicationId: id,
      displayName: 'Pen in mg',
      countdown: { days: 4, hours: 23, minutes: 0, due: false },
      cycle: { length: 7, day: 2 },
      week: 2,
      day: 'later',
    },
  });
});

it('never asks twice for a dose whose time was moved after it was taken', () => {
  const { service, at } = open();
  const id = service.createMedication(TABLET);
  service.saveRegimen(id, { ...DAILY, ...BERLIN });
  service.logDose(taken(id, '2026-06-10T07:00:00.000Z', '2026-06-10T07:05:00.000Z'));
  service.saveRegimen(id, { ...DAILY, ...BERLIN, timeOfDay: '20:00' });
  expect(at('2026-06-10T12:00:00+02:00').when).toBe('Tomorrow, 20:00');
});

it('speaks of active medications with a schedule only', () => {
  const { service, at } = open();
  const now = '2026-06-10T12:00:00+02:00';
  const [first, second] = [service.createMedication(PEN), service.createMedication(PEN)];
  expect(at(now).next).toBeNull();
  service.saveRegimen(second, DAILY);
  service.saveRegimen(first, DAILY);
  expect(at(now).next?.medicationId).toBe(first);
  service.setActive(first, false);
  expect(at(now).next?.medicationId).toBe(second);
  service.deleteMedication(second);
  expect(at(now).next).toBeNull();
});

it('keeps an injection in sight that waits for its entry behind a sooner tablet', () => {
  const { service, at } = open();
  const [pen, tablet] = [service.createMedication(PEN), service.createMedication(TABLET)];
  service.saveRegimen(pen, { ...MONDAYS, ...BERLIN });
  service.saveRegimen(tablet, { ...DAILY, ...BERLIN });
  const monday = '2026-06-08T09:30:00+02:00';
  const dose = {
    medicationId: pen,
    displayName: 'Pen in mg',
    scheduledFor: '2026-06-08T07:00:00.000Z',
  };
  expect(at(monday).next).toMatchObject({ medicationId: tablet, openElsewhere: [dose] });
  service.logDose(taken(pen, dose.scheduledFor));
  expect(at(monday).next?.openElsewhere).toEqual([]);
});
