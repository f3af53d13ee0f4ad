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
