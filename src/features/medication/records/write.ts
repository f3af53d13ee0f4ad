import type { WireFields } from '@/data/sync';
import { isTimeOfDay } from '@/data/values';
import { spellTimeZone } from '@/platform/time-zone';
import type {
  DoseLogDraft,
  InjectionZone,
  MedicationDraft,
  MedicationForm,
  RegimenDraft,
} from './model';
import { fittingZone } from './read';
import { recurrenceToWire } from './recurrence';

/** A typed name stays beside the catalog's id: it is all there is to show once the record is gone. */
export const medicationFields = (draft: MedicationDraft): WireFields => ({
  catalog_id: draft.catalogId,
  custom_name: trimmed(draft.customName),
  form: draft.form,
  dose_amount: draft.doseAmount,
  dose_unit: draft.doseUnit,
  active: draft.active,
  color: draft.color,
});

/** Takes a valid draft. */
export const regimenFields = (draft: RegimenDraft): WireFields => ({
  recurrence: recurrenceToWire(draft.recurrence),
  // Custom times need none of its own, but a row without one would not be read again.
  time_of_day:
    draft.recurrence.kind === 'custom' && !isTimeOfDay(draft.timeOfDay) ? '00:00' : draft.timeOfDay,
  time_zone: spellTimeZone(draft.timeZone),
  start_date: draft.startDate,
  late_policy: 'fixed',
  reminders_enabled: draft.remindersEnabled,
  reminder_shows_name: draft.reminderShowsName,
});

export const doseLogFields = (draft: DoseLogDraft, form: MedicationForm): WireFields => {
  const isInjection = form === 'injectable';
  const zone = draftZone(draft, form);
  return {
    medication_id: draft.medicationId,
    scheduled_for: draft.scheduledFor,
    status: draft.status,
    taken_at: draft.status === 'taken' ? draft.takenAt : null,
    dose_amount: draft.doseAmount,
    dose_unit: draft.doseUnit,
    injection_site: isInjection ? draft.injectionSite : null,
    injection_pain: isInjection ? draft.injectionPain : null,
    notes: trimmed(draft.notes),
    ...(zone ? { injection_zone: zone } : {}),
  };
};

export const draftZone = (draft: DoseLogDraft, form: MedicationForm): InjectionZone | null =>
  form === 'injectable' ? fittingZone(draft.injectionSite, draft.injectionZone) : null;

const trimmed = (text: string | null): string | null => text?.trim() || null;
