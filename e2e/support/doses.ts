import type { Database } from '@/data/database';
import { createUuidV7Generator } from '@/data/ids';
import type { DoseLogDraft, MedicationDraft, RegimenDraft } from '@/features/medication/records';
import { createMedicationService } from '@/features/medication/service';

const DAY_MS = 86_400_000;
const SITES = ['abdomen_left', 'thigh_right', 'abdomen_right', 'arm_left'] as const;

type Treatment = {
  medication?: Partial<MedicationDraft>;
  regimen?: Partial<RegimenDraft> | null;
  /** How many days back the doses reach, and how far apart they are. */
  days?: number;
  every?: number;
};

/** Writes a treatment of the past into a phone's database, as if it had been logged there. */
export const fillTreatment = (
  db: Database,
  { medication, regimen = {}, days = 364, every = 7 }: Treatment = {},
): string => {
  const now = new Date();
  const service = createMedicationService({
    db,
    newId: createUuidV7Generator(
      () => new Date(),
      (count) => crypto.getRandomValues(new Uint8Array(count)),
    ),
    clock: () => new Date(),
    fetch: () => Promise.reject(new Error('offline')),
    apiBaseUrl: 'https://api.example',
    onLocalChange: () => {},
  });
  const id = service.createMedication({
    catalogId: 'wegovy',
    customName: null,
    form: 'injectable',
    doseAmount: 1.7,
    doseUnit: 'mg',
    active: true,
    color: 'teal',
    ...medication,
  });
  // Half a day from now, so that the next dose is a plain one to come.
  const start = new Date(now.getTime() - days * DAY_MS);
  start.setUTCHours(8, 0, 0, 0);
  if (regimen) {
    service.saveRegimen(id, {
      recurrence: every === 1 ? { kind: 'daily' } : { kind: 'every_n_days', n: every },
      timeOfDay: '08:00',
      timeZone: 'UTC',
      startDate: start.toISOString().slice(0, 10),
      remindersEnabled: true,
      reminderShowsName: false,
      ...regimen,
    });
  }
  const isInjected = medication?.form !== 'oral';
  db.transaction(() => {
    for (let count = 0; count * every < days; count += 1) {
      if (count % 11 === 7) continue;
      const at = new Date(start.getTime() + count * every * DAY_MS).toISOString();
      const isTaken = count % 9 !== 5;
      service.logDose({
        medicationId: id,
        scheduledFor: at,
        status: isTaken ? 'taken' : 'skipped',
        takenAt: isTaken ? at.replace(':00:00', ':12:00') : null,
        doseAmount: medication?.doseAmount ?? 1.7,
        doseUnit: 'mg',
        injectionSite: isInjected && isTaken ? (SITES[count % SITES.length] ?? null) : null,
        injectionPain: null,
        notes: null,
      } satisfies DoseLogDraft);
    }
  });
  return id;
};
