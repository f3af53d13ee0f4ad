import { addDays, dayOf, HOUR_MS, instantOfForm, localDateParts } from '@/platform/time';
import type { DoseOption } from '../../catalog';
import type {
  DoseLogDraft,
  DoseLogEntry,
  DoseStatus,
  DoseUnit,
  InjectionSite,
  InjectionZone,
  Medication,
  Schedule,
} from '../../records';
import {
  isAnswered,
  linkTarget,
  logTarget,
  pickedTarget,
  recentIntake,
  slotAfterChange,
  untakenSlot,
} from '../../schedule';

/** The screen's state of one entry. */
export type DoseForm = {
  status: DoseStatus;
  /** Day and time of the intake on the phone's clocks. */
  date: string;
  time: string;
  /** The instant that day and time were taken from. */
  instant: string;
  amount: number;
  unit: DoseUnit;
  site: InjectionSite | null;
  zone: InjectionZone | null;
  pain: number | null;
  notes: string;
};

const REACH_DAYS = 365;

/** A new entry begins with now, the last dose and no site: a site that was not chosen is no record. */
export const startForm = (
  log: DoseLogEntry | null,
  lastTaken: DoseLogEntry | null,
  medication: Medication,
  now: Date,
): DoseForm => {
  const { doseAmount: amount, doseUnit: unit } = log ?? lastTaken ?? medication;
  return {
    status: log?.status ?? 'taken',
    ...(log?.takenAt ? whenOf(new Date(log.takenAt)) : thisMinute(now)),
    amount,
    unit,
    site: log?.injectionSite ?? null,
    zone: log?.injectionZone ?? null,
    pain: log?.injectionPain ?? null,
    notes: log?.notes ?? '',
  };
};

export const thisMinute = (now: Date): Pick<DoseForm, 'date' | 'time' | 'instant'> =>
  whenOf(new Date(Math.floor(now.getTime() / MINUTE_MS) * MINUTE_MS));

export const intakeOf = ({ date, time, instant }: DoseForm): string | null =>
  instantOfForm(instant, date, time);

/** What a form was opened with. */
export type Opening = {
  /** The dose that it was opened for; null for an extra one. */
  readonly slot: string | null;
  /** The one that is answered by taking it now. */
  readonly takenSlot: string | null;
  /** Whether that is simply the dose of its time or a reminder's, and not one that somebody picked. */
  readonly isOfItsTime: boolean;
  /** Whether nobody has named the dose that a new entry is opened for. */
  readonly isProposed: boolean;
  /**
   * An earlier one without an entry, picked in the history. The form proposes its own time: with
   * the present one, yesterday's tablet would read as today's. A reminder is pressed to take it now.
   */
  readonly earlierDose: string | null;
  readonly instant: string;
  /** The entry that is edited. */
  readonly log: DoseLogEntry | null;
};

type Door = {
  log: DoseLogEntry | null;
  slot: string | null;
  /** A link named the dose, which can be as old as a reminder on the screen. */
  isLink: boolean;
  /** Picked in the history. */
  isChosen?: boolean;
};

export const openingOf = (
  { instant }: DoseForm,
  { log, slot, isLink, isChosen = false }: Door,
  schedule: Schedule | null,
  logs: readonly DoseLogEntry[],
): Opening => {
  const at = new Date(instant);
  const targetOf = isLink ? linkTarget : pickedTarget;
  const takenSlot = schedule && slot && !log ? targetOf(schedule, logs, slot, at) : slot;
  const others = logs.filter(({ id }) => id !== log?.id);
  const isOfItsTime = isLink || !schedule || takenSlot === logTarget(schedule, others, at);
  // Until five in the morning, somebody who is still up may take last evening's only now.
  const today = dayOf(new Date(at.getTime() - 5 * HOUR_MS));
  const isOfPastDay = isChosen && slot !== null && dayOf(new Date(slot)) < today;
  const isOther = !isOfItsTime || isOfPastDay;
  const isEarlier = isOther && takenSlot !== null && new Date(takenSlot) <= at;
  const isLeftOut = isEarlier && !log?.takenAt && !isAnswered(schedule, others, takenSlot, at);
  const earlierDose = isLeftOut ? takenSlot : null;
  const isProposed = !log && !isLink && !isChosen;
  return { slot, takenSlot, isOfItsTime, isProposed, earlierDose, instant, log };
};

/** The dose that the entry answers as the form stands; null for an extra one. */
export const slotOf = (
  form: DoseForm,
  opening: Opening,
  schedule: Schedule | null,
  logs: readonly DoseLogEntry[],
): string | null => {
  const { slot, instant, log, isProposed } = opening;
  const others = logs.filter(({ id }) => id !== log?.id);
  if (!schedule) return slot;
  const intake = intakeOf(form);
  if (form.status !== 'taken') {
    const isKept = log !== null && (slot !== null || log.status === form.status);
    // In a form left open, the dose ahead has come meanwhile.
    const at = new Date(intake !== null && intake > instant ? intake : instant);
    return isKept ? slot : untakenSlot(schedule, others, slot, form.status, at, isProposed);
  }
  if (intake === null) return slot;
  if (intake === instant) return opening.takenSlot;
  const at = new Date(intake);
  const kept = slotAfterChange(schedule, others, opening.takenSlot, at);
  // A later time can be that of the next dose: yesterday's entry put right, or a form left open.
  const isLater = kept !== null && opening.isOfItsTime && intake > instant;
  return isLater ? linkTarget(schedule, others, kept, at) : kept;
};

/** The intake that one of the form would follow too soon. */
export const intakeBefore = (
  form: DoseForm,
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
): Date | null => {
  const intake = form.status === 'taken' ? intakeOf(form) : null;
  return intake === null ? null : recentIntake(schedule, logs, new Date(intake));
};

export const toDoseDraft = (
  form: DoseForm,
  medicationId: string,
  scheduledFor: string | null,
): DoseLogDraft => ({
  medicationId,
  scheduledFor,
  status: form.status,
  takenAt: form.status === 'taken' ? intakeOf(form) : null,
  doseAmount: form.amount,
  doseUnit: form.unit,
  injectionSite: form.site,
  injectionZone: form.zone,
  injectionPain: form.pain,
  notes: form.notes,
});

/** A year back; the day of an entry that is edited stays within reach, however old it is. */
export const intakeDays = (log: DoseLogEntry | null, today: string) => {
  const stored = log?.takenAt ? localDateParts(new Date(log.takenAt)).date : today;
  const [min, , max] = [addDays(today, -REACH_DAYS), stored, today].sort();
  return { min, max };
};

export const doseOf = (source: Medication | DoseLogEntry): DoseOption => ({
  amount: source.doseAmount,
  unit: source.doseUnit,
});

const MINUTE_MS = 60_000;

const whenOf = (instant: Date) => ({
  ...localDateParts(instant),
  instant: instant.toISOString(),
});
