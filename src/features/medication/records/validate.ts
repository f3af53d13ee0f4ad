import {
  isInstant,
  isIsoDate,
  isOneOf,
  isPositiveAmount,
  isTimeOfDay,
  isWholeNumber,
} from '@/data/values';
import type { PlainKey } from '@/i18n';
import {
  CUSTOM_NAME_MAX,
  CUSTOM_TIMES_MAX,
  DOSE_UNITS,
  type DoseLogDraft,
  FORMS,
  INJECTION_PAIN_MAX,
  INTERVAL_DAYS,
  type MedicationDraft,
  type MedicationForm,
  NOTES_MAX,
  type Recurrence,
  type RegimenDraft,
} from './model';
import { hasRepeatedTime } from './recurrence';
import { isCatalogId, isTimeZone } from './values';

/** What a screen shows under its form: text keys, in the order of the form. */
export type ErrorKey = PlainKey;

/** A form's state before it is complete: nothing chosen yet is null. */
export type Unchecked<Draft> = { [Field in keyof Draft]: Draft[Field] | null };

export const validateMedication = (draft: Unchecked<MedicationDraft>): ErrorKey[] =>
  errorsOf([
    [hasName(draft), 'medication.errors.name'],
    [isOneOf(FORMS, draft.form), 'medication.errors.form'],
    [isPositiveAmount(draft.doseAmount), 'medication.errors.dose'],
    [isOneOf(DOSE_UNITS, draft.doseUnit), 'medication.errors.unit'],
  ]);

export const validateRegimen = ({
  recurrence,
  timeOfDay,
  timeZone,
  startDate,
}: RegimenDraft): ErrorKey[] => [
  ...recurrenceErrors(recurrence),
  ...errorsOf([
    [recurrence.kind === 'custom' || isTimeOfDay(timeOfDay), 'medication.regimen.errors.time'],
    [isTimeZone(timeZone), 'medication.regimen.errors.timeZone'],
    [isIsoDate(startDate), 'medication.regimen.errors.startDate'],
  ]),
];

export const validateDoseLog = (
  draft: Unchecked<DoseLogDraft>,
  form: MedicationForm,
): ErrorKey[] => {
  const { status, takenAt, doseAmount, injectionPain: pain, notes } = draft;
  return errorsOf([
    [status !== 'taken' || isInstant(takenAt), 'medication.log.errors.takenAt'],
    [isPositiveAmount(doseAmount), 'medication.log.errors.dose'],
    [
      form !== 'injectable' || pain === null || isWholeNumber(pain, 0, INJECTION_PAIN_MAX),
      'medication.log.errors.pain',
    ],
    [notes === null || notes.length <= NOTES_MAX, 'medication.log.errors.notes'],
  ]);
};

/** The name of a record that left the catalog is optional, but never too long to be read again. */
const hasName = ({ catalogId, customName }: Unchecked<MedicationDraft>): boolean => {
  const { length } = customName?.trim() ?? '';
  if (length > CUSTOM_NAME_MAX) return false;
  return catalogId === null ? length > 0 : isCatalogId(catalogId);
};

const recurrenceErrors = (recurrence: Recurrence): ErrorKey[] => {
  switch (recurrence.kind) {
    case 'daily':
      return [];
    case 'weekly': {
      const { weekdays } = recurrence;
      const isValid = weekdays.length > 0 && new Set(weekdays).size === weekdays.length;
      return errorsOf([[isValid, 'medication.regimen.errors.weekdays']]);
    }
    case 'every_n_days': {
      const isValid = isWholeNumber(recurrence.n, INTERVAL_DAYS.min, INTERVAL_DAYS.max);
      return errorsOf([[isValid, 'medication.regimen.errors.interval']]);
    }
    case 'custom': {
      const { times } = recurrence;
      const isValid =
        isWholeNumber(times.length, 1, CUSTOM_TIMES_MAX) &&
        times.every(({ time }) => isTimeOfDay(time)) &&
        !hasRepeatedTime(times);
      return errorsOf([[isValid, 'medication.regimen.errors.customTimes']]);
    }
  }
};

const errorsOf = (rules: readonly (readonly [isKept: boolean, error: ErrorKey])[]): ErrorKey[] =>
  rules.filter(([isKept]) => !isKept).map(([, error]) => error);
