/*
 * Checks which parameter documents are accepted, how a hidden section is treated, and what stays
 * stored after each kind of server answer. The server's own document is the valid starting point,
 * so these tests also fail if that document stops passing the parser.
 */
import { expect, it } from 'vitest';
import { BODY_PARAMS } from '../../../../server/body/params';
import { openBody } from '../test-body';
import { parseDraftBodySeed } from './draft';
import { PLACEHOLDER, parseReleasedBodySeed } from './parse';

const { body_fat: FAT, bia: BIA } = BODY_PARAMS;
/**
 * Leaving out the end gives undefined, which is refused, while null stands for an open band.
 */
const band = (min: number, max_exclusive?: number | null, text = 'Band') => ({
  id: `from ${min}`,
  min,
  max_exclusive,
  labels: { en: text, fa: text },
});

it.each<[string, object]>([
  ['unreleased', { released: 'true' }],
  ['not reviewed', { reviewed_by: ' ' }],
  ['a gap between bands', { bmi_categories: [band(18.5, 25), band(25.1, 30)] }],
  ['an open band that is not the last', { bmi_categories: [band(0, null), band(25, 30)] }],
  ['a band without an end', { bmi_categories: [band(0)] }],
  ['a placeholder', { body_fat: { ...FAT, citation: `See ${PLACEHOLDER}` } }],
  ['a coefficient as text', { body_fat: { ...FAT, male: { ...FAT.male, e: '450' } } }],
  ['a negative error', { body_fat: { ...FAT, standard_error_pct: -1 } }],
  ['equations that nobody reviewed', { bia: { ...BIA, reviewed_at: undefined } }],
  ['their source without https', { bia: { ...BIA, source_url: 'http://example.org' } }],
])('refuses the whole document for %s', (_, fault) => {
  // Each case replaces one top-level member of a valid document, so the refusal can come only from
  // that fault.
  expect(parseReleasedBodySeed({ ...BODY_PARAMS, ...fault })).toBeNull();
});

it('passes over a hidden section, and shows it only as a preview', () => {
  // The placeholder sits where a number belongs. It does no harm while the section is hidden, and
  // the preview fills it with 0.
  const body_fat = { ...FAT, released: false, standard_error_pct: PLACEHOLDER };
  const document = { ...BODY_PARAMS, body_fat };
  expect(parseReleasedBodySeed(document)).toMatchObject({
    bodyFat: null,
    bia: { ageMaxYears: 94 },
  });
  expect(
    parseDraftBodySeed({ ...document, bmi_categories: [band(30, null, PLACEHOLDER)] }),
  ).toMatchObject({
    preview: true,
    bodyFat: { standardErrorPct: 0 },
    bmiCategories: [{ labels: { en: '30–' } }],
  });
  // Already released with its body fat in view, so there is no preview of it.
  expect(parseDraftBodySeed(BODY_PARAMS)).toBeNull();
});

it('keeps the last parameters through failures, until the server withdraws them', async () => {
  // Served one for each refresh, in this order: a good document, a page that is not JSON, a
  // withdrawal, a good document again and a missing one.
  const answers = [
    Response.json({ params: BODY_PARAMS }),
    new Response('<html>'),
    Response.json({ params: null }),
    Response.json({ params: BODY_PARAMS }),
    new Response(null, { status: 404 }),
  ];
  const { service } = openBody({ fetch: async () => answers.shift()! });
  const seen = [];
  while (answers.length > 0) {
    // Pairs the reported status with whether a seed can still be read. `unavailable true` is the
    // failure that leaves the earlier document in place.
    seen.push(`${await service.refreshSeed(true)} ${service.releasedSeed() !== null}`);
  }
  expect(seen).toEqual([
    'updated true',
    'unavailable true',
    'absent false',
    'updated true',
    'absent false',
  ]);
});
