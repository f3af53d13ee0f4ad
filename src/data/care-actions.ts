import { dayOf } from '@/platform/time';
import { createSignal } from './signal';

export const CARE_ACTION_KINDS = [
  'water',
  'food',
  'dose',
  'checkin',
  'sleep',
  'breathing',
  'weight',
  'measurement',
] as const;

export type CareActionKind = (typeof CARE_ACTION_KINDS)[number];

export type CareActionDetail = {
  /** When it happened; listeners take the current instant without it. */
  at?: string;
  /** The local calendar day that it counts for. */
  localDate?: string;
  /** False when the time of day carries no meaning. */
  timed?: boolean;
};

export type CareActionListener = (kind: CareActionKind, detail?: CareActionDetail) => void;

/** Tells everybody who cares that something was logged. */
export const { on: onCareAction, emit: emitCareAction } =
  createSignal<Parameters<CareActionListener>>();

/**
 * Changes an entry, and tells of it as of a new one when it has come to another day, which would else
 * stay empty in the week and break the streak. `read` answers null while it is no care.
 */
export const emitWhenMoved = <Result>(
  kind: CareActionKind,
  read: () => CareActionDetail | null,
  change: () => Result,
): Result => {
  const before = dayOfCare(read());
  const result = change();
  const moved = read();
  if (moved && dayOfCare(moved) !== before) emitCareAction(kind, moved);
  return result;
};

const dayOfCare = (detail: CareActionDetail | null) =>
  detail && (detail.localDate ?? (detail.at ? dayOf(new Date(detail.at)) : ''));
