import { occurrences } from '@native/gelto-core-rn';
import type { InjectionSite, InjectionZone, MedicationDraft } from './model';

const CATALOG_ID = /^[a-z0-9]+(-[a-z0-9]+)*$/;
const TIME_ZONE_MAX = 64;

export const isCatalogId = (value: unknown): value is string =>
  typeof value === 'string' && CATALOG_ID.test(value);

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

type Dose = Pick<MedicationDraft, 'doseAmount' | 'doseUnit'>;

export const isSameDose = (a: Dose, b: Dose): boolean =>
  a.doseAmount === b.doseAmount && a.doseUnit === b.doseUnit;

/** Limbs have an upper and a lower half; each half of the abdomen reaches to its middle. */
export const zoneFitsSite = (site: InjectionSite, zone: InjectionZone): boolean => {
  const isHalf = zone === 'upper' || zone === 'lower';
  if (site === 'abdomen_left') return !isHalf && !zone.endsWith('_right');
  if (site === 'abdomen_right') return !isHalf && !zone.endsWith('_left');
  return isHalf;
};
