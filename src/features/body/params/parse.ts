/*
 * Turns the untyped parameter document from the server into a typed seed, or into null. The
 * document is checked first for release, placeholders, source and review, and then the bands and
 * the two estimate sections are parsed one by one. A section that is hidden or absent becomes null
 * in the seed, while one that is present but faulty refuses the whole document. Wire names in
 * snake case end here, and the seed uses camel case.
 */
import type { BmiCategoryRange, BodyFatParams } from '@native/gelto-core-rn';
import { isObject } from '@/data/json';
import { isFiniteNumber, type MeasurementSite, pickNumbers, type Sex } from '../records';

/**
 * English and Persian labels are required. The other two are left out when they are blank or not
 * text.
 */
export type BmiCategory = BmiCategoryRange & {
  labels: { en: string; fa: string; ar?: string; tr?: string };
};

export type BodyFatSeed = BodyFatParams & { citation: string };

/** intercept + ht2OverR × height² ÷ R + weight × W + resistance × R, in cm, ohms and kg. */
export type BiaCoefficients = Record<'intercept' | 'ht2OverR' | 'weight' | 'resistance', number>;

export type BiaSeed = {
  method: 'sun_2003';
  citation: string;
  sourceUrl: string;
  ageMinYears: number;
  ageMaxYears: number;
  ffmKg: Record<Sex, BiaCoefficients>;
  tbwL: Record<Sex, BiaCoefficients>;
};

/** The reference numbers that every BMI band and every estimate rests on. */
export type BodySeed = {
  /** Ascending, without gaps. */
  bmiCategories: BmiCategory[];
  /**
   * Null when the section is hidden or absent, so the estimate has to be skipped without treating
   * the seed as missing.
   */
  bodyFat: BodyFatSeed | null;
  bia: BiaSeed | null;
  sourceUrl: string;
  sourceDate: string;
};

/** A document in which this is left is unfinished. */
export const PLACEHOLDER = 'TODO(owner)';

export const parseBodyParamsResponse = (answer: unknown): BodySeed | null =>
  isObject(answer) ? parseReleasedBodySeed(answer.params) : null;

/** Whole or not at all: one wrong member refuses the document. */
export const parseReleasedBodySeed = (document: unknown): BodySeed | null => {
  // Only the boolean counts: the text `true` is refused.
  if (!isObject(document) || document.released !== true) return null;
  // Hidden sections are emptied before the search for placeholders, so an unfinished one does not
  // hold back the rest of the document.
  const sections = { body_fat: unlessHidden(document.body_fat), bia: unlessHidden(document.bia) };
  // Searching the serialised text finds a placeholder at any depth and also inside a longer text,
  // such as a citation that goes on around it.
  if (JSON.stringify({ ...document, ...sections }).includes(PLACEHOLDER)) return null;
  const { source_url: sourceUrl, source_date: sourceDate } = document;
  if (!isText(sourceUrl) || !isText(sourceDate) || !isReviewed(document)) return null;
  const bmiCategories = parseBands(document.bmi_categories);
  const bodyFat = parseBodyFat(sections.body_fat);
  const bia = parseBia(sections.bia);
  // A null from a section parser is a fault only if there was a section to parse.
  const isBroken = (sections.body_fat !== null && !bodyFat) || (sections.bia !== null && !bia);
  return bmiCategories && !isBroken ? { bmiCategories, bodyFat, bia, sourceUrl, sourceDate } : null;
};

/**
 * Only an explicit false hides a section. One without the flag counts as shown and has to be
 * valid.
 */
export const isHidden = (section: unknown): boolean =>
  isObject(section) && section.released === false;

/** The tape sites that the body-fat estimate is made from. */
export const neededSites = (sex: Sex | null): MeasurementSite[] =>
  sex === 'female' ? ['waist', 'neck', 'hip'] : ['waist', 'neck'];

/**
 * Turns undefined into null too, so that an absent section passes the comparison with null in
 * `parseReleasedBodySeed`.
 */
const unlessHidden = (section: unknown): unknown => (isHidden(section) ? null : (section ?? null));

const isText = (value: unknown): value is string =>
  typeof value === 'string' && value.trim() !== '';

const isReviewed = (section: Record<string, unknown>): boolean =>
  isText(section.reviewed_by) && isText(section.reviewed_at);

const parseBands = (list: unknown): BmiCategory[] | null => {
  if (!Array.isArray(list) || list.length === 0) return null;
  // Faulty bands drop out here, and the comparison of lengths below turns any loss into a refusal.
  const bands = list.flatMap((band) => parseBand(band) ?? []);
  // After `slice(1)` the index points at the band before. An end of 25 followed by a start of 25
  // passes, and a start of 25.1 does not. A null end equals no start, so only the last band can be
  // open. As each end lies above its own start, the bands also ascend.
  const isGapless = bands.slice(1).every((band, index) => bands[index]?.maxExclusive === band.min);
  return bands.length === list.length && isGapless ? bands : null;
};

const parseBand = (band: unknown): BmiCategory | null => {
  if (!isObject(band) || !isObject(band.labels)) return null;
  const { id, min, max_exclusive: maxExclusive } = band;
  const { en, fa, ar, tr } = band.labels;
  if (typeof id !== 'string' || !isFiniteNumber(min) || !isText(en) || !isText(fa)) return null;
  const labels = { en, fa, ...(isText(ar) && { ar }), ...(isText(tr) && { tr }) };
  // The end must be given, as null or as a number above the start. Undefined fails both tests.
  return maxExclusive === null || (isFiniteNumber(maxExclusive) && maxExclusive > min)
    ? { id, min, maxExclusive, labels }
    : null;
};

const parseBodyFat = (section: unknown): BodyFatSeed | null => {
  if (!isObject(section)) return null;
  const { method, citation, standard_error_pct: standardErrorPct } = section;
  if (!isText(citation) || !isFiniteNumber(standardErrorPct) || standardErrorPct < 0) return null;
  // The method decides which coefficients must be there: five for each sex here, three for the
  // linear form. An unknown method gives null, which refuses the document.
  if (method === 'navy_circumference') {
    const sexes = bySex(section, (value) => pickNumbers(value, ['a', 'b', 'c', 'd', 'e']));
    return sexes && { method, citation, standardErrorPct, ...sexes };
  }
  if (method === 'navy_circumference_linear_in') {
    const sexes = bySex(section, (value) => pickNumbers(value, ['a', 'b', 'c']));
    return sexes && { method, citation, standardErrorPct, ...sexes };
  }
  return null;
};

const parseBia = (section: unknown): BiaSeed | null => {
  // This section names its own reviewer, and the review of the document does not stand in for it.
  if (!isObject(section) || !isReviewed(section)) return null;
  const { method, citation, source_url: sourceUrl } = section;
  const { age_min_years: ageMinYears, age_max_years: ageMaxYears } = section;
  if (method !== 'sun_2003' || !isText(citation)) return null;
  if (!isText(sourceUrl) || !sourceUrl.startsWith('https://')) return null;
  if (!isFiniteNumber(ageMinYears) || !isFiniteNumber(ageMaxYears)) return null;
  const ffmKg = bySex(section.ffm_kg, parseEquation);
  const tbwL = bySex(section.tbw_l, parseEquation);
  return ffmKg && tbwL && { method, citation, sourceUrl, ageMinYears, ageMaxYears, ffmKg, tbwL };
};

const parseEquation = (value: unknown): BiaCoefficients | null => {
  const terms = pickNumbers(value, ['intercept', 'ht2_over_r', 'weight', 'resistance']);
  if (!terms) return null;
  // Only this term has another name in the seed, so the others pass through as they are.
  const { ht2_over_r: ht2OverR, ...others } = terms;
  return { ...others, ht2OverR };
};

/**
 * Both sexes must parse, or the result is null. Body fat passes its whole section, since `male`
 * and `female` lie beside its other members, while the impedance equations pass a nested pair.
 */
const bySex = <Value>(
  pair: unknown,
  parse: (value: unknown) => Value | null,
): Record<Sex, Value> | null => {
  if (!isObject(pair)) return null;
  const male = parse(pair.male);
  const female = parse(pair.female);
  return male && female ? { male, female } : null;
};
