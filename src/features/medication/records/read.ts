import type { WireFields } from '@/data/sync';
import {
  isInstant,
  isIsoDate,
  isOneOf,
  isPositiveAmount,
  isRecordId,
  isTimeOfDay,
  isWholeNumber,
} from '@/data/values';
import {
  COLORS,
  CUSTOM_NAME_MAX,
  DOSE_STATUSES,
  DOSE_UNITS,
  type DoseLogEntry,
  FORMS,
  INJECTION_PAIN_MAX,
  INJECTION_SITES,
  INJECTION_ZONE_VALUES,
  type InjectionSite,
  type InjectionZone,
  type Medication,
  NOTES_MAX,
  type Regimen,
} from './model';
import { recurrenceFromWire } from './recurrence';
import { isCatalogId, zoneFitsSite } from './values';

// Rows come from other devices and versions too. One that breaks a rule is not shown, and stays as
// it is in the table for a version that understands it.

export const parseMedication = (id: string, fields: Readonly<WireFields>): Medication | null => {
  const { form, dose_amount, dose_unit, active, color } = fields;
  const catalogId = fields.catalog_id ?? null;
  const customName = fields.custom_name ?? null;
  if (catalogId === null ? !customName : !isCatalogId(catalogId)) return null;
  if (!isTextOrNull(customName, CUSTOM_NAME_MAX)) return null;
  if (!isOneOf(FORMS, form) || !isOneOf(DOSE_UNITS, dose_unit)) return null;
  if (!isPositiveAmount(dose_amount)) return null;
  if (typeof active !== 'boolean' || !isOneOf(COLORS, color)) return null;
  return {
    id,
    catalogId: catalogId as string | null,
    customName,
    form,
    doseAmount: dose_amount,
    doseUnit: dose_unit,
    active,
    color,
  };
};

export const parseRegimen = (
  medicationId: string,
  fields: Readonly<WireFields>,
): Regimen | null => {
  const { time_of_day, time_zone, start_date, late_policy, reminders_enabled } = fields;
  const recurrence = recurrenceFromWire(fields.recurrence);
  if (!recurrence || !isTimeOfDay(time_of_day) || !isIsoDate(start_date)) return null;
  if (typeof time_zone !== 'string' || time_zone === '') return null;
  if (late_policy !== 'fixed' || typeof reminders_enabled !== 'boolean') return null;
  return {
    medicationId,
    recurrence,
    timeOfDay: time_of_day,
    timeZone: time_zone,
    startDate: start_date,
    latePolicy: late_policy,
    remindersEnabled: reminders_enabled,
    reminderShowsName: fields.reminder_shows_name === true,
  };
};

export const parseDoseLog = (id: string, fields: Readonly<WireFields>): DoseLogEntry | null => {
  const { medication_id, status, dose_amount, dose_unit } = fields;
  const scheduledFor = fields.scheduled_for ?? null;
  const takenAt = fields.taken_at ?? null;
  const site = fields.injection_site ?? null;
  const pain = fields.injection_pain ?? null;
  const notes = fields.notes ?? null;
  if (!isRecordId(medication_id) || !isOneOf(DOSE_STATUSES, status)) return null;
  if (scheduledFor !== null && !isInstant(scheduledFor)) return null;
  if (takenAt === null ? status === 'taken' : !isInstant(takenAt)) return null;
  if (!isPositiveAmount(dose_amount) || !isOneOf(DOSE_UNITS, dose_unit)) return null;
  if (site !== null && !isOneOf(INJECTION_SITES, site)) return null;
  if (pain !== null && !isWholeNumber(pain, 0, INJECTION_PAIN_MAX)) return null;
  if (!isTextOrNull(notes, NOTES_MAX)) return null;
  return {
    id,
    medicationId: medication_id,
    scheduledFor,
    status,
    takenAt: takenAt as string | null,
    doseAmount: dose_amount,
    doseUnit: dose_unit,
    injectionSite: site,
    injectionZone: fittingZone(site, fields.injection_zone),
    injectionPain: pain,
    notes,
  };
};

/** The zone, if it is one that the site has. */
export const fittingZone = (site: InjectionSite | null, zone: unknown): InjectionZone | null =>
  site !== null && isOneOf(INJECTION_ZONE_VALUES, zone) && zoneFitsSite(site, zone) ? zone : null;

const isTextOrNull = (value: unknown, max: number): value is string | null =>
  value === null || (typeof value === 'string' && value.length <= max);
