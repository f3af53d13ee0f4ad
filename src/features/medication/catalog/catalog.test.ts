import { describe, expect, it, test } from 'vitest';
import type { Fetch } from '@/data/http';
import type { Timers } from '@/platform/time';
import { openMedication } from '../test-medication';
import {
  BUNDLED_CATALOG,
  chartParams,
  displayName,
  findRecord,
  foldForSearch,
  groupByIngredient,
  matchesQuery,
  parseCatalog,
  readCachedCatalog,
} from '.';

const RECORD = {
  id: 'pen-one',
  names: { en: 'Pen One', fa: 'قلم یک' },
  form: 'injectable',
  ingredient: { en: 'Alpha', fa: 'آلفا' },
  manufacturer: { en: 'Maker', fa: 'سازنده' },
  brand_color: '#3366cc',
  presentations: [],
  dose_options: [{ amount: 1, unit: 'mg' }],
  allowed_recurrences: ['weekly'],
  pk: null,
  released: true,
  source_url: 'https://maker.example/pen-one',
  source_date: '2026-01-01',
  reviewed_by: 'Pending clinician review',
  reviewed_at: '2026-01-01',
};
const parse = (...changes: object[]) =>
  parseCatalog({ version: 3, records: changes.map((change) => ({ ...RECORD, ...change })) })
    .records;

describe('a catalog document', () => {
  test.each([
    { released: 'true' },
    { id: 'Pen One' },
    { names: { en: 'Pen One' } },
    { form: 'spray' },
    { dose_options: undefined },
    { allowed_recurrences: null },
    { reviewed_by: 'TODO' },
    { source_url: ' ' },
  ])('a record with %j is dropped', (change) => {
    expect(parse(change, {})).toHaveLength(1);
  });

  test.each([
    [{ ingredient: { en: 'Alpha' } }, { ingredient: null }],
    [{ reviewed_by: 'todo' }, { reviewedBy: 'todo' }],
    [{ brand_color: '#3366cc' }, { brandColor: '#3366CC' }],
    [{ brand_color: '3366CC' }, { brandColor: null }],
    [
      {
        dose_options: [
          { amount: '5', unit: 'mg' },
          { amount: 0, unit: 'mg' },
          { amount: 5, unit: 'g' },
        ],
      },
      { doseOptions: [] },
    ],
    [{ allowed_recurrences: ['hourly', 'daily'] }, { allowedRecurrences: ['daily'] }],
    [
      { pk: { absorption_half_life_h: 0, elimination_half_life_h: 120 } },
      { pk: { absorptionHalfLifeH: 0, eliminationHalfLifeH: 120 } },
    ],
    [{ pk: { absorption_half_life_h: 1, elimination_half_life_h: 0 } }, { pk: null }],
    [
      {
        presentations: ['vial', 'Vial', 'pen--1', 'vial'].map((id, index) => ({
          id,
          names: { en: `${index}`, fa: `${index}` },
        })),
      },
      { presentations: [{ id: 'vial', names: { en: '0', fa: '0', ar: '0', tr: '0' } }] },
    ],
  ])('a record with %j reads as %j', (change, read) => {
    expect(parse(change)).toEqual([expect.objectContaining(read)]);
  });

  test.each([null, [], 'x', {}, { records: {} }])('%j is an empty catalog', (document) => {
    expect(parseCatalog(document)).toEqual({ version: 1, records: [] });
  });
});

it('comes with fifteen real medicines that can be scheduled and dosed', () => {
  const { records } = BUNDLED_CATALOG;
  expect(records).toHaveLength(15);
  expect(new Set(records.map(({ id }) => id)).size).toBe(15);
  expect(records.filter(({ form }) => form === 'oral')).toHaveLength(3);
  for (const record of records) {
    expect(record.doseOptions.length, record.id).toBeGreaterThan(2);
    expect(record.allowedRecurrences, record.id).toHaveLength(1);
    expect(record.sourceUrl, record.id).toMatch(/^https:\/\//);
    expect(record.brandColor && record.ingredient && record.manufacturer, record.id).toBeTruthy();
  }
});

describe('finding and naming', () => {
  it('folds letters, joiners and spaces', () => {
    expect(foldForSearch('  Ab\u200Cc   d ')).toBe('abc d');
  });

  it('finds a Persian name typed with Arabic letters, and everything by nothing', () => {
    const [record] = parse({ names: { en: 'Kit', fa: 'کیت' } });
    const found = ['\u0643\u064A\u062A', ' ALPHA', 'سازنده', ' ', 'pen'].map(
      (query) => record && matchesQuery(record, query),
    );
    expect(found).toEqual([true, true, true, true, false]);
  });

  it('groups by ingredient, whatever its spelling, and puts those without one last', () => {
    const records = parse(
      { id: 'a', ingredient: null },
      { id: 'b' },
      { id: 'c', ingredient: { en: 'Beta', fa: 'بتا' } },
      { id: 'd', ingredient: { en: 'alpha ', fa: 'آلفا' } },
    );
    expect(groupByIngredient(records).map((group) => group.records.map(({ id }) => id))).toEqual([
      ['b', 'd'],
      ['c'],
      ['a'],
    ]);
  });

  test.each([
    [{ catalogId: 'pen-one', customName: 'Mine' }, 'fa', 'قلم یک'],
    [{ catalogId: 'pen-one', customName: null }, 'tr', 'Pen One'],
    [{ catalogId: 'gone', customName: 'Mine' }, 'en', 'Mine'],
    [{ catalogId: 'gone', customName: null }, 'en', 'gone'],
  ] as const)('%j is called in %s: %s', (medication, language, name) => {
    expect(displayName(medication, { version: 1, records: parse({}) }, language)).toBe(name);
  });

  it('knows no record without an id', () => {
    expect(findRecord(BUNDLED_CATALOG, null)).toBeNull();
    expect(chartParams(null, BUNDLED_CATALOG)).toBeNull();
  });
});

describe('the refresh', () => {
  const DOCUMENT = JSON.stringify({ version: 2, records: [RECORD] });
  const open = (answer: () => Response | Promise<Response>, timers?: Timers) => {
    const requests: Record<string, string>[] = [];
    const fetch: Fetch = async (_, init) => {
      requests.push(init.headers as Record<string, string>);
      return answer();
    };
    return Object.assign(openMedication({ fetch, timers }), { requests });
  };

  it('asks once an hour, with the tag of what it has', async () => {
    const answers = [new Response(DOCUMENT, { headers: { ETag: '"a"' } })];
    const phone = open(() => answers.shift() ?? new Response(null, { status: 304 }));
    const { service, requests } = phone;
    expect(service.store.getState()).toMatchObject({
      catalogStatus: 'idle',
      catalog: BUNDLED_CATALOG,
    });
    const [first, second] = [service.refreshCatalog(), service.refreshCatalog(true)];
    expect([await first, await second]).toEqual(['updated', 'updated']);
    expect(service.store.getState()).toMatchObject({
      revision: 0,
      catalogStatus: 'updated',
      catalog: { version: 2 },
    });
    phone.now = '2026-06-01T08:59:00.000Z';
    expect(await service.refreshCatalog()).toBe('fresh');
    phone.now = '2026-06-01T09:01:00.000Z';
    expect(await service.refreshCatalog()).toBe('not_modified');
    expect(requests.map((headers) => headers['If-None-Match'])).toEqual([undefined, '"a"']);
    // The clock was wrong when the catalog came: its time lies ahead now.
    phone.now = '2026-05-01T08:00:00.000Z';
    expect(await service.refreshCatalog()).toBe('not_modified');
  });

  test.each([
    ['an error', () => new Response(DOCUMENT, { status: 500 })],
    ['an unchanged one that nobody has', () => new Response(null, { status: 304 })],
    ['no JSON', () => new Response('<html>')],
    ['no catalog', () => new Response('{}')],
    ['no connection', () => Promise.reject(new Error('offline'))],
  ])('keeps the catalog when the answer is %s', async (_, answer) => {
    const { db, service } = open(answer);
    expect(await service.refreshCatalog()).toBe('unavailable');
    expect(readCachedCatalog(db)).toBe(BUNDLED_CATALOG);
  });

  it('gives up on a server that never answers', async () => {
    const timers: Timers = { set: (callback) => queueMicrotask(callback), clear: () => {} };
    const { service } = open(() => new Promise(() => {}), timers);
    expect(await service.refreshCatalog()).toBe('unavailable');
  });
});
