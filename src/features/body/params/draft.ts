/*
 * Turns an unreleased parameter document into a seed marked as a preview. It swaps unfinished
 * texts for fillers, sets the release flags and then hands the result to the parser for released
 * documents, so bands and coefficients meet the same checks.
 */
import { isObject } from '@/data/json';
import { type BodySeed, isHidden, PLACEHOLDER, parseReleasedBodySeed } from './parse';

export type PreviewSeed = BodySeed & { preview: true };

/** The unreleased document to preview. This build carries none. */
export const loadDraftBodySeed = (): unknown => null;

/** Reads an unreleased document as if it were released. Only texts may be unfinished, no number. */
export const parseDraftBodySeed = (document: unknown): PreviewSeed | null => {
  if (!isObject(document)) return null;
  const { released, body_fat: bodyFat, bmi_categories: bands } = document;
  // A released document that does not hide its body fat section has nothing left to preview.
  if (released === true && !isHidden(bodyFat)) return null;
  // The members after the spread win over those of the document. The impedance section is dropped,
  // so its state cannot refuse the preview.
  const seed = parseReleasedBodySeed({
    ...filledIn(document, DRAFT_SOURCE),
    released: true,
    bia: null,
    bmi_categories: Array.isArray(bands) ? bands.map(withRangeLabels) : bands,
    body_fat: isObject(bodyFat) ? { ...filledIn(bodyFat, DRAFT_METHOD), released: true } : null,
  });
  return seed && { ...seed, preview: true };
};

const DRAFT_SOURCE = {
  source_url: 'https://draft.invalid/',
  source_date: 'draft',
  reviewed_by: 'not reviewed',
  reviewed_at: 'draft',
};

const DRAFT_METHOD = {
  citation: 'Draft from the owner’s proposal, not reviewed',
  standard_error_pct: 0,
};

/**
 * Replaces only a member that equals the placeholder exactly. One that merely contains it stays,
 * and the parser then refuses the document.
 */
const filledIn = (section: Record<string, unknown>, fillers: Record<string, unknown>) => ({
  ...section,
  ...Object.fromEntries(Object.entries(fillers).filter(([name]) => section[name] === PLACEHOLDER)),
});

const withRangeLabels = (band: unknown): unknown => {
  if (!isObject(band) || !isObject(band.labels)) return band;
  // A band from 18.5 to 25 reads `18.5–25`, and an open one from 30 reads `30–`.
  const range = `${band.min}–${band.max_exclusive ?? ''}`;
  return { ...band, labels: filledIn(band.labels, { en: range, fa: range }) };
};
