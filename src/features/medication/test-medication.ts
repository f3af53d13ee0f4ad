import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { createUuidV7Generator } from '@/data/ids';
import type { DoseLogDraft, MedicationDraft, Regimen, RegimenDraft } from './records';
import { createMedicationService } from './service';

export const PEN: MedicationDraft = {
  catalogId: 'ozempic',
  customName: null,
  form: 'injectable',
  doseAmount: 0.5,
  doseUnit: 'mg',
  active: true,
  color: 'teal',
};

export const TABLET: MedicationDraft = { ...PEN, catalogId: 'rybelsus-round', form: 'oral' };

export const DAILY: RegimenDraft = {
  recurrence: { kind: 'daily' },
  timeOfDay: '09:00',
  timeZone: 'UTC',
  startDate: '2026-06-01',
  remindersEnabled: true,
  reminderShowsName: false,
};

export const MONDAYS: RegimenDraft = {
  ...DAILY,
  recurrence: { kind: 'weekly', weekdays: ['mon'] },
};

export const regimenOf = (draft: RegimenDraft, medicationId = 'm1'): Regimen => ({
  ...draft,
  medicationId,
  latePolicy: 'fixed',
});

export const taken = (medicationId: string, scheduledFor: string | null, takenAt = scheduledFor) =>
  ({
    medicationId,
    scheduledFor,
    status: 'taken',
    takenAt: takenAt ?? '2026-06-01T09:00:00.000Z',
    doseAmount: 0.5,
    doseUnit: 'mg',
    injectionSite: null,
    injectionPain: null,
    notes: null,
  }) satisfies DoseLogDraft;

/** The service over a database of its own, at a time that the test moves. */
export const openMedication = (
  options: Partial<Parameters<typeof createMedicationService>[0]> = {},
) => {
  const db = options.db ?? openMemoryDatabase();
  migrate(db);
  const phone = { now: '2026-06-01T08:00:00.000Z' };
  const clock = () => new Date(phone.now);
  const service = createMedicationService({
    db,
    newId: createUuidV7Generator(clock, (count) => new Uint8Array(count)),
    clock,
    fetch: () => Promise.reject(new Error('offline')),
    apiBaseUrl: 'https://api.example',
    onLocalChange: () => {},
    ...options,
  });
  return Object.assign(phone, { db, service });
};
