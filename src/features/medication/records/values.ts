import { occurrences } from '@native/gelto-core-rn';
import type { InjectionSite, InjectionZone } from './model';

const TIME_OF_DAY = /^([01]\d|2[0-3]):[0-5]\d$/;
const ISO_DATE = /^\d{4}-\d{2}-\d{2}$/;
/** With its offset: a date and time without one is a different instant in every time zone. */
const INSTANT = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}(:\d{2}(\.\d+)?)?(Z|[+-]\d{2}:\d{2})$/;
const CATALOG_ID = /^[a-z0-9]+(-[a-z0-9]+)*$/;
const RECORD_ID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;
const TIME_ZONE_MAX = 64;

export const isTimeOfDay = (value: unknown): value is string =>
  typeof value === 'string' && TIME_OF_DAY.test(value);

export const isIsoDate = (value: unknown): value is string => {
  if (typeof value !== 'string' || !ISO_DATE.test(value)) return false;
  const midnight = new Date(`${value}T00:00:00.000Z`);
  // Some dates roll over instead of failing: 30 February becomes 2 March.
  return !Number.isNaN(midnight.getTime()) && midnight.toISOString().startsWith(value);
};

export const isInstant = (value: unknown): value is string =>
  typeof value === 'string' && INSTANT.test(value) && !Number.isNaN(Date.parse(value));

export const isPositiveAmount = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value) && value > 0;

export const isWholeNumber = (value: unknown, min: number, max: number): value is number =>
  Number.isInteger(value) && (value as number) >= min && (value as number) <= max;

export const isCatalogId = (value: unknown): value is string =>
  typeof value === 'string' && CATALOG_ID.test(value);

export const isRecordId = (value: unknown): value is string =>
  typeof value === 'string' && RECORD_ID.test(value);

/**
 * Asks the library that will compute the doses: a zone that only the platform knows, such as
 * "+03:30", would be saved and then never give a dose.
 */
export const isTimeZone = (value: unknown): value is string => {
  if (typeof value !== 'string' || value.length === 0 || value.length > TIME_ZONE_MAX) return false;
  const schedule = {
    recurrence: { kind: 'daily' },
    timeOfDay: '00:00',
    timeZone: value,
    startDate: '2000-01-01',
  } as const;
  return occurrences(schedule, '2000-01-01T00:00:00.000Z', '2000-01-02T00:00:00.000Z', 0).ok;
};

/** Limbs have an upper and a lower half; each half of the abdomen reaches to its middle. */
export const zoneFitsSite = (site: InjectionSite, zone: InjectionZone): boolean => {
  const isHalf = zone === 'upper' || zone === 'lower';
  if (site === 'abdomen_left') return !isHalf && !zone.endsWith('_right');
  if (site === 'abdomen_right') return !isHalf && !zone.endsWith('_left');
  return isHalf;
};

export const isOneOf = <Word extends string>(
  words: readonly Word[],
  value: unknown,
): value is Word => (words as readonly unknown[]).includes(value);
