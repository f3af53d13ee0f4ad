/*
 * Runs objects and JSON text through the parser and compares whole results, so a stray field must
 * be gone.
 */
import { expect, test } from 'vitest';
import { parseSceneEvent } from './messages';

/**
 * Takes unknown so that an array can be tried: a pattern alone would read it as its text and
 * accept it.
 */
const leaf = (id: unknown) => ({ type: 'leaf', id });

test.each([
  [{ type: 'ready', place: 'water' }, { type: 'ready' }],
  ['{"type":"visit","place":"sleep","id":1}', { type: 'visit', place: 'sleep' }],
  [{ type: 'visit', place: 'garden' }, null],
  [{ type: 'visit', place: 'constructor' }, null],
  [{ type: 'arrived' }, null],
  [leaf('2026-03-05|tea'), leaf('2026-03-05|tea')],
  [leaf('2026-3-05|water'), null],
  [leaf('2026-03-05|Water'), null],
  [leaf(['2026-03-05|water']), null],
  [{ type: 'error' }, { type: 'error', message: '' }],
  [{ type: 'failed' }, null],
  ['quality 3', null],
  ['null', null],
])('hears %j', (data, event) => {
  expect(parseSceneEvent(data)).toEqual(event);
});
