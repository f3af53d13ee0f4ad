export const FORMS = ['injectable', 'oral'] as const;
export const DOSE_UNITS = ['mg', 'mcg', 'ml', 'units'] as const;
export const COLORS = ['teal', 'coral', 'violet', 'amber', 'sky'] as const;
export const DOSE_STATUSES = ['taken', 'skipped', 'missed'] as const;
/** The person's own left and right. */
export const INJECTION_SITES = [
  'abdomen_left',
  'abdomen_right',
  'thigh_left',
  'thigh_right',
  'arm_left',
  'arm_right',
] as const;
export const INJECTION_ZONE_VALUES = [
  'upper',
  'lower',
  'upper_left',
  'upper_middle',
  'upper_right',
  'lower_left',
  'lower_middle',
  'lower_right',
] as const;
export const RECURRENCE_KINDS = ['daily', 'weekly', 'every_n_days', 'custom'] as const;
export const WEEKDAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

/** Lengths count UTF-16 code units. */
export const CUSTOM_NAME_MAX = 80;
export const NOTES_MAX = 500;
export const CUSTOM_TIMES_MAX = 28;
export const INTERVAL_DAYS = { min: 1, max: 366 } as const;
export const INJECTION_PAIN_MAX = 10;
export const DEFAULT_REMINDER_TIME = '09:00';

export type MedicationForm = (typeof FORMS)[number];
export type DoseUnit = (typeof DOSE_UNITS)[number];
export type MedicationColor = (typeof COLORS)[number];
export type DoseStatus = (typeof DOSE_STATUSES)[number];
export type InjectionSite = (typeof INJECTION_SITES)[number];
export type InjectionZone = (typeof INJECTION_ZONE_VALUES)[number];
export type RecurrenceKind = (typeof RECURRENCE_KINDS)[number];
export type Weekday = (typeof WEEKDAYS)[number];

export type CustomTime = { readonly weekday: Weekday; readonly time: string };

export type Recurrence =
  | { readonly kind: 'daily' }
  | { readonly kind: 'weekly'; readonly weekdays: readonly Weekday[] }
  | { readonly kind: 'every_n_days'; readonly n: number }
  | { readonly kind: 'custom'; readonly times: readonly CustomTime[] };

/** What a form hands over to create or change a medication. */
export type MedicationDraft = {
  /** The catalog's record, or null for a medication of the person's own. */
  catalogId: string | null;
  customName: string | null;
  form: MedicationForm;
  doseAmount: number;
  doseUnit: DoseUnit;
  /** False is archived: no reminders, the history stays. */
  active: boolean;
  color: MedicationColor;
};

export type Medication = Readonly<MedicationDraft> & { readonly id: string };

/** What the calculation of dose times needs of a schedule. */
export type Schedule = {
  readonly recurrence: Recurrence;
  /** HH:MM on the clocks of `timeZone`; a custom recurrence brings its own times. */
  readonly timeOfDay: string;
  /** IANA name. The schedule stays in its zone when the person travels. */
  readonly timeZone: string;
  /** YYYY-MM-DD. */
  readonly startDate: string;
  /** While the medication is archived, no dose is due after its last entry. */
  readonly isArchived?: boolean;
};

export type RegimenDraft = Schedule & {
  remindersEnabled: boolean;
  /** Off unless asked for: reminders show on lock screens. */
  reminderShowsName: boolean;
};

export type Regimen = Readonly<RegimenDraft> & {
  /** Also the regimen's own id: a medication has one schedule. */
  readonly medicationId: string;
  /** A dose logged late does not move the next one. */
  readonly latePolicy: 'fixed';
};

export type DoseLogDraft = {
  medicationId: string;
  /** The instant of the dose that this answers, or null for an extra one. */
  scheduledFor: string | null;
  status: DoseStatus;
  /** Needed when taken, dropped otherwise. */
  takenAt: string | null;
  doseAmount: number;
  doseUnit: DoseUnit;
  injectionSite: InjectionSite | null;
  injectionZone?: InjectionZone | null;
  /** 0 to 10. */
  injectionPain: number | null;
  notes: string | null;
};

export type DoseLogEntry = Readonly<Required<DoseLogDraft>> & { readonly id: string };
