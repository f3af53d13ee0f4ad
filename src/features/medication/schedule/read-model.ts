import type { TakenDose } from '@native/gelto-core-rn';
import type { Database } from '@/data/database';
import { compareTexts } from '@/data/order';
import { loadExplicitPreferences } from '@/data/preferences';
import { detectDefaultLanguage } from '@/i18n';
import { displayName, readCachedCatalog } from '../catalog';
import {
  type DoseLogEntry,
  type DoseStatus,
  type DoseUnit,
  type InjectionSite,
  type Medication,
  type MedicationForm,
  type Recurrence,
  type Regimen,
  type Schedule,
  toCoreRegimen,
} from '../records';
import {
  getMedication,
  getRegimen,
  listDoseLogs,
  listDoseLogsByMedication,
  listDoseLogsNear,
  listMedications,
  listRegimens,
  readComingAmount,
} from '../store';
import { answeredTimes, regimenWeek } from '.';

export type { TakenDose };

export type ScheduleItem = {
  readonly medicationId: string;
  /** In the language of the person. */
  readonly displayName: string;
  readonly remindersEnabled: boolean;
  readonly reminderShowsName: boolean;
  readonly regimen: Schedule;
  /** The instants for which nobody needs to be reminded any more, sorted. */
  readonly answered: readonly string[];
  readonly form: MedicationForm;
  /** Of the coming dose; null when it is not known. */
  readonly doseAmount: number | null;
  readonly doseUnit: DoseUnit;
  /** Null before the first one. */
  readonly lastTakenAt: string | null;
  /** Nothing was ever taken here, of no medication. */
  readonly isNewcomer: boolean;
  /** Where the latest injection went; null when that was not noted, and for tablets. */
  readonly lastSite: InjectionSite | null;
};

export type ScheduleSnapshot = { readonly items: readonly ScheduleItem[] };

export type DoseMarker = {
  readonly at: string;
  readonly medicationId: string;
  readonly status: DoseStatus;
};

export type LastTakenDose = {
  readonly at: string;
  /** Null when the medication is gone. */
  readonly form: MedicationForm | null;
  /** Null when it has no schedule. */
  readonly recurrence: Recurrence | null;
};

/** One item for each active medication that has a schedule. */
export const readScheduleSnapshot = (db: Database): ScheduleSnapshot => {
  const language = loadExplicitPreferences(db).language ?? detectDefaultLanguage();
  const catalog = readCachedCatalog(db);
  const regimens = regimensById(db);
  const logs = listDoseLogsByMedication(db);
  const isNewcomer = [...logs.values()].every((own) =>
    own.every(({ status }) => status !== 'taken'),
  );
  const items = listMedications(db).flatMap((medication): ScheduleItem[] => {
    const regimen = regimens.get(medication.id);
    if (!medication.active || !regimen) return [];
    const { remindersEnabled, reminderShowsName } = regimen;
    const { id, form, doseUnit } = medication;
    const own = logs.get(id) ?? [];
    const lastTaken = latestTaken(own);
    return [
      {
        medicationId: id,
        displayName: displayName(medication, catalog, language),
        remindersEnabled,
        reminderShowsName,
        regimen: toCoreRegimen(regimen),
        answered: answeredTimes(regimen, own),
        form,
        doseAmount: readComingAmount(db, medication),
        doseUnit,
        lastTakenAt: lastTaken && timeOf(lastTaken),
        isNewcomer,
        lastSite: form === 'injectable' ? (lastTaken?.injectionSite ?? null) : null,
      },
    ];
  });
  return { items };
};

/** The week of the treatment; null before it, and while medications were begun on different days. */
export const readScheduleWeek = (db: Database, now: Date): number | null => {
  const active = new Set(activeMedications(db).map(({ id }) => id));
  const [first, ...others] = listRegimens(db).filter(({ medicationId }) =>
    active.has(medicationId),
  );
  const isOne = others.every(({ startDate }) => startDate === first?.startDate);
  return first && isOne ? regimenWeek(first, now) : null;
};

/** From `from` up to but not at `to`, earliest first; also those of archived medications. */
export const readTakenDoses = (db: Database, from: string, to: string): TakenDose[] =>
  logsBetween(db, from, to)
    .filter(({ log }) => log.status === 'taken')
    .map(({ at, log }) => ({
      at,
      amount: log.doseAmount,
      unit: log.doseUnit,
      medicationId: log.medicationId,
    }));

/** The same window and order, for doses of every status. */
export const readDoseMarkers = (db: Database, from: string, to: string): DoseMarker[] =>
  logsBetween(db, from, to).map(({ at, log: { medicationId, status } }) => ({
    at,
    medicationId,
    status,
  }));

export const readLastTakenDose = (db: Database, now: string): LastTakenDose | null => {
  const present = Date.parse(now);
  const last = latestTaken(listDoseLogs(db).filter((log) => Date.parse(timeOf(log)) <= present));
  if (!last) return null;
  return {
    at: timeOf(last),
    form: getMedication(db, last.medicationId)?.form ?? null,
    recurrence: getRegimen(db, last.medicationId)?.recurrence ?? null,
  };
};

export const hasActiveMedication = (db: Database): boolean => activeMedications(db).length > 0;

export const hasActiveInjectableMedication = (db: Database): boolean =>
  activeMedications(db).some(({ form }) => form === 'injectable');

const activeMedications = (db: Database): Medication[] =>
  listMedications(db).filter(({ active }) => active);

const regimensById = (db: Database): Map<string, Regimen> =>
  new Map(listRegimens(db).map((regimen) => [regimen.medicationId, regimen]));

/** Empty for a log without any time, which no date can be read from. */
const timeOf = ({ takenAt, scheduledFor }: DoseLogEntry): string => takenAt ?? scheduledFor ?? '';

/** Of doses taken at the same time, the one that is listed first. */
const latestTaken = (logs: readonly DoseLogEntry[]): DoseLogEntry | null =>
  logs
    .filter(({ status }) => status === 'taken')
    .reduce<DoseLogEntry | null>(
      (latest, log) =>
        !latest || Date.parse(timeOf(log)) > Date.parse(timeOf(latest)) ? log : latest,
      null,
    );

const logsBetween = (db: Database, from: string, to: string) => {
  const [start, end] = [Date.parse(from), Date.parse(to)];
  return listDoseLogsNear(db, start, end)
    .map((log) => ({ log, at: timeOf(log), time: Date.parse(timeOf(log)) }))
    .filter(({ time }) => time >= start && time < end)
    .sort((a, b) => a.time - b.time || compareTexts(a.at, b.at));
};
