// What follows from the numbers of scan sessions.
import { bmi, bodyFatEstimate, type FatEstimate } from '@native/gelto-core-rn';
import type { BodyFatSeed } from '../params';
import { recordOf, roundOne, type ScanSession, type Sex } from '../records';

/** Left and right that differ by less lie within the method's error. */
export const SIDE_DIFFERENCE_FLOOR_PCT = 2;

/**
 * Listed in the order in which fatOf tests them.
 */
export type FatUnavailable = 'no_method' | 'no_sex' | 'missing_sites' | 'no_value';

/**
 * Written as a union so that checking fat for null also settles fatUnavailable for the compiler:
 * one is set exactly when the other is null.
 */
type Fat =
  { fat: FatEstimate; fatUnavailable: null } | { fat: null; fatUnavailable: FatUnavailable };

export type ScanComposition = { bmi: number | null } & Fat;

/** In kilograms. A difference is null on the first scan, and when either value is unknown. */
export type TrackedValue = Record<'value' | 'vsBaseline' | 'vsPrevious', number | null>;

export const TRACKS = ['total', 'fat', 'lean'] as const;
export type Track = (typeof TRACKS)[number];

export type ScanHistoryRow = { session: ScanSession; composition: ScanComposition } & Record<
  Track,
  TrackedValue
>;

/** Null without one of the two, and when the core refuses them. */
export const bmiOf = (weightKg: number | null, heightCm: number | null): number | null => {
  const result = weightKg === null || heightCm === null ? null : bmi(weightKg, heightCm);
  return result?.ok ? result.value : null;
};

/**
 * The two parts are independent. A scan without a weight has no BMI but may still get a fat
 * estimate, and one without a neck size has no estimate but may still have a BMI.
 */
export const compositionOf = (
  session: ScanSession,
  sex: Sex | null,
  method: BodyFatSeed | null,
): ScanComposition => ({
  bmi: bmiOf(session.weightKg, session.heightCm),
  ...fatOf(session, sex, method),
});

/** Oldest first. */
export const historyRows = (
  sessions: readonly ScanSession[],
  compose: (session: ScanSession) => ScanComposition,
): ScanHistoryRow[] => {
  // Sorted by instant, with the id deciding ties, so the result does not depend on the order of
  // the input. toSorted works on a copy and leaves the caller's array alone.
  const masses = sessions
    .toSorted(
      (a, b) => Date.parse(a.measuredAt) - Date.parse(b.measuredAt) || (a.id < b.id ? -1 : 1),
    )
    .map((session) => {
      const composition = compose(session);
      const { fat } = composition;
      return {
        session,
        composition,
        total: session.weightKg,
        fat: fat?.fatMassKg,
        lean: fat?.leanMassKg,
      };
    });
  // A second pass, because each row looks back at the first row and at the one before it. Weights
  // of 80, 79 and 77 kg give the last row -3 against the baseline and -2 against the previous
  // scan.
  return masses.map((row, index) => {
    const tracked = (track: Track): TrackedValue => {
      const value = row[track] ?? null;
      // The first row would otherwise differ from itself by 0. Only the direct neighbour counts as
      // previous: if that scan has no value the difference is null, and no older scan is searched.
      const since = (earlier: number | null = null) =>
        index === 0 || value === null || earlier === null ? null : value - earlier;
      return {
        value,
        vsBaseline: since(masses[0]?.[track]),
        vsPrevious: since(masses[index - 1]?.[track]),
      };
    };
    return { session: row.session, composition: row.composition, ...recordOf(TRACKS, tracked) };
  });
};

export const sideDifference = (
  leftCm: number | null,
  rightCm: number | null,
): { cm: number; pct: number } | null => {
  // Asking for sizes above zero also turns NaN away and keeps the division below from meeting a
  // zero.
  if (leftCm === null || rightCm === null || !(leftCm > 0 && rightCm > 0)) return null;
  const cm = Math.abs(leftCm - rightCm);
  const pct = (cm / ((leftCm + rightCm) / 2)) * 100;
  // The percentage is taken of the mean of both sides. Arms of 30 and 30.5 cm differ by about 1.7
  // percent and count as equal; 30 and 31 cm give 1 cm and about 3.3 percent.
  return pct < SIDE_DIFFERENCE_FLOOR_PCT ? { cm: 0, pct: 0 } : { cm: roundOne(cm), pct };
};

const fatOf = (session: ScanSession, sex: Sex | null, method: BodyFatSeed | null): Fat => {
  const none = (fatUnavailable: FatUnavailable): Fat => ({ fat: null, fatUnavailable });
  const { waist: waistCm, neck: neckCm, hip: hipCm } = session.circumferencesCm;
  // The first obstacle wins, so with neither method nor sex the reason is no_method.
  if (!method) return none('no_method');
  if (!sex) return none('no_sex');
  // The hip is required for women only. For a man it is handed to the estimate as it is, even when
  // null.
  if (waistCm === null || neckCm === null || (sex === 'female' && hipCm === null)) {
    return none('missing_sites');
  }
  const { heightCm, weightKg } = session;
  const result = bodyFatEstimate(sex, heightCm, { waistCm, neckCm, hipCm }, weightKg, method);
  return result.ok ? { fat: result.value, fatUnavailable: null } : none('no_value');
};
