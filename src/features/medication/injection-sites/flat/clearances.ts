/*
 * Checks the bundled seed once, when the module loads, and offers its distances or null. A fault
 * in the navel's distances or in the fields that vouch for them refuses everything.
 */
import seed from './injection-sites.json';

export type InjectionSiteParams = {
  readonly navelClearanceCm: number;
  readonly navelClearanceIn: number;
  readonly thigh: { readonly belowGroinCm: number; readonly aboveKneeCm: number } | null;
};

/** Null unless the values are released, complete and vouched for: then nothing exact is said. */
export const parseInjectionSitesSeed = (value: unknown): InjectionSiteParams | null => {
  // An array is an object to typeof too, so it is turned away by name.
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return null;
  const fields = value as Readonly<Record<string, unknown>>;
  const navelClearanceCm = distance(fields.navel_clearance_cm);
  const navelClearanceIn = distance(fields.navel_clearance_in);
  const isVouchedFor = [fields.source, fields.reviewed_by, fields.reviewed_at].every(isFilled);
  if (fields.version !== 1 || fields.released !== true || !isVouchedFor) return null;
  if (navelClearanceCm === null || navelClearanceIn === null) return null;
  const belowGroinCm = distance(fields.thigh_groin_clearance_cm);
  const aboveKneeCm = distance(fields.thigh_knee_clearance_cm);
  // Both or neither: 5 for the groin with 0 for the knee gives null.
  const thigh =
    belowGroinCm === null || aboveKneeCm === null ? null : { belowGroinCm, aboveKneeCm };
  return { navelClearanceCm, navelClearanceIn, thigh };
};

const distance = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : null;

const isFilled = (value: unknown): boolean =>
  typeof value === 'string' && value.trim() !== '' && !value.includes('TODO(owner)');

/**
 * Has to stay below distance and isFilled: they are constants, and this call needs them at load.
 */
export const INJECTION_SITE_PARAMS = parseInjectionSitesSeed(seed);
