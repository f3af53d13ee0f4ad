import type { Database } from '@/data/database';
import type { DoseLogDraft, MedicationDraft, RegimenDraft } from '@/features/medication/records';
import { createMedication, logDose, saveRegimen } from '@/features/medication/store';
import {
  addDays,
  dayOf,
  instantFromLocal,
  MINUTE_MS,
  startOfDay,
  weekdayOf,
} from '@/platform/time';
import { deviceTimeZone } from '@/platform/time-zone';
import { clock } from '../moment';
import { seedContext } from './context';

const SITES = ['abdomen_left', 'thigh_right', 'abdomen_right', 'arm_left'] as const;

type Treatment = {
  medication?: Partial<MedicationDraft>;
  regimen?: Partial<RegimenDraft> | null;
  /** How many days back the doses reach, and how far apart they are. */
  days?: number;
  every?: number;
  /** On the clocks of this machine, and not on those of UTC. */
  isLocal?: boolean;
};

/** Weekly injections, and a tablet of the person's own without a schedule. */
export const fillDoses = (db: Database, days: number): void => {
  const weekdays = [weekdayOf(startOfDay(clock(), -days))];
  fillTreatment(db, { days, isLocal: true, regimen: { recurrence: { kind: 'weekly', weekdays } } });
  fillTreatment(db, {
    medication: {
      catalogId: null,
      customName: 'Vitamin D',
      form: 'oral',
      doseAmount: 20,
      doseUnit: 'mcg',
      color: 'amber',
    },
    regimen: null,
    days: 0,
  });
};

/** Writes a treatment of the past into a phone's database, as if it had been logged there. */
export const fillTreatment = (
  db: Database,
  { medication, regimen = {}, days = 364, every = 7, isLocal = false }: Treatment = {},
): string => {
  const now = clock();
  const context = seedContext(db);
  const id = createMedication(context, {
    catalogId: 'wegovy',
    customName: null,
    form: 'injectable',
    doseAmount: 1.7,
    doseUnit: 'mg',
    active: true,
    color: 'teal',
    ...medication,
  });
  const startDate = addDays(isLocal ? dayOf(now) : now.toISOString().slice(0, 10), -days);
  if (regimen) {
    saveRegimen(context, id, {
      recurrence: every === 1 ? { kind: 'daily' } : { kind: 'every_n_days', n: every },
      timeOfDay: '08:00',
      timeZone: isLocal ? deviceTimeZone() : 'UTC',
      startDate,
      remindersEnabled: true,
      reminderShowsName: false,
      ...regimen,
    });
  }
  const isInjected = medication?.form !== 'oral';
  db.transaction(() => {
    for (let count = 0; count * every < days; count += 1) {
      if (count % 11 === 7) continue;
      const day = addDays(startDate, count * every);
      const at = (isLocal && instantFromLocal(day, '08:00')) || `${day}T08:00:00.000Z`;
      const isTaken = count % 9 !== 5;
      logDose(context, {
        medicationId: id,
        scheduledFor: at,
        status: isTaken ? 'taken' : 'skipped',
        takenAt: isTaken ? new Date(Date.parse(at) + 12 * MINUTE_MS).toISOString() : null,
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
