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

const listeners = new Set<CareActionListener>();

export const onCareAction = (listener: CareActionListener): (() => void) => {
  listeners.add(listener);
  return () => listeners.delete(listener);
};

/**
 * Tells everybody who cares that something was logged. It is stored by then, so a listener that
 * fails must neither silence the others nor look to the person like a failed save.
 */
export const emitCareAction = (kind: CareActionKind, detail?: CareActionDetail): void => {
  for (const listener of [...listeners]) {
    try {
      if (detail) listener(kind, detail);
      else listener(kind);
    } catch (error) {
      console.error('A care-action listener failed', error);
    }
  }
};
