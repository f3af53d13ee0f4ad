/*
 * Checks both directions of the talk with the 3D page: which of its messages are accepted, and
 * which colours may be sent to it.
 */
import { expect, it, test } from 'vitest';
import { palettes } from '@/ui/theme/colors';
import { parseSiteSceneEvent, siteSceneColors } from './messages';

const area = (place: string, site: unknown) => ({ type: 'area', area: place, site });

// Extra fields are dropped, and an area must match its site, so `abdomen` with `arm_left` gives
// null. A reason is cut from 300 to 200 characters, or emptied when it is no text. Broken JSON and
// a parsed `null` must give null without throwing.
test.each([
  [{ type: 'ready', area: 'abdomen' }, { type: 'ready' }],
  ['{"type":"back"}', { type: 'back' }],
  [area('abdomen', 'abdomen_right'), area('abdomen', 'abdomen_right')],
  [{ ...area('arm_left', 'arm_left'), zone: 'upper' }, area('arm_left', 'arm_left')],
  [area('abdomen', 'arm_left'), null],
  [area('abdomen', ['abdomen_left']), null],
  [area('knee', 'knee'), null],
  [
    { type: 'failed', message: 'x'.repeat(300) },
    { type: 'failed', message: 'x'.repeat(200) },
  ],
  [
    { type: 'failed', message: 7 },
    { type: 'failed', message: '' },
  ],
  [{ type: 'quality' }, null],
  ['ready', null],
  ['null', null],
  [null, null],
])('hears %j', (data, event) => {
  expect(parseSiteSceneEvent(data)).toEqual(event);
});

// Eight digits, a colour name and an empty text fall back one by one; `bg` keeps its mixed case.
it('replaces every colour that the page could not read', () => {
  const { bg, surface, primary, inkMuted: muted, primarySoft: soft } = palettes.light;
  const light = { bg, soft, surface, primary, muted };
  const given = { bg: '#0a1B2c', soft: '#0a1b2c80', surface: 'white', primary: '', muted };
  expect(siteSceneColors(given, light)).toEqual({ ...light, bg: '#0a1B2c' });
});
