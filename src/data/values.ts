import { isDayKey } from '@/platform/time';

// Checks of single values, for whatever comes from a form, a row or the server.

const TIME_OF_DAY = /^([01]\d|2[0-3]):[0-5]\d$/;
/** With its offset: a date and time without one is a different instant in every time zone. */
const INSTANT = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}(:\d{2}(\.\d+)?)?(Z|[+-]\d{2}:\d{2})$/;
const RECORD_ID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;

export const isTimeOfDay = (value: unknown): value is string =>
  typeof value === 'string' && TIME_OF_DAY.test(value);

export const isIsoDate = (value: unknown): value is string =>
  typeof value === 'string' && isDayKey(value);

export const isInstant = (value: unknown): value is string =>
  typeof value === 'string' && INSTANT.test(value) && !Number.isNaN(Date.parse(value));

export const isPositiveAmount = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value) && value > 0;

export const isWholeNumber = (value: unknown, min: number, max: number): value is number =>
  Number.isInteger(value) && (value as number) >= min && (value as number) <= max;

export const isRecordId = (value: unknown): value is string =>
  typeof value === 'string' && RECORD_ID.test(value);

export const isOneOf = <Word extends string>(
  words: readonly Word[],
  value: unknown,
): value is Word => (words as readonly unknown[]).includes(value);

/** At most `max` UTF-16 units. Half a surrogate pair could not be sent or encoded, so it goes too. */
export const cutText = (text: string, max: number): string =>
  text.length <= max ? text : text.slice(0, max).replace(/[\ud800-\udbff]$/, '');
