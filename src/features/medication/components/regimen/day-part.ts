import type { RecurrenceKind } from '../../records';

export const DAY_PARTS = ['morning', 'afternoon', 'night'] as const;

export type DayPart = (typeof DAY_PARTS)[number];

/** The morning begins when the person gets up, as far as that is known. */
export const dayPartTime = (part: DayPart, wake = '08:00'): string =>
  ({ morning: wake, afternoon: '17:00', night: '21:00' })[part];

export type SimpleFrequency = Extract<RecurrenceKind, 'weekly' | 'daily'>;

export const isSimple = (kind: RecurrenceKind): kind is SimpleFrequency =>
  kind === 'weekly' || kind === 'daily';
