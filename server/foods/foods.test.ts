/*
 * Checks the built catalog and then the HTTP routes that serve it. The catalog tests read one
 * shared instance, while the route tests start servers of their own, with a replaceable `fetch`
 * and a clock that can be moved. The test of Open Food Facts is one long sequence: each step
 * relies on the answers kept and the searches counted by the steps before it, so its lines can't
 * be reordered.
 */
import path from 'node:path';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { openNodeDatabase } from '@/data/database/node';
import { FOOD_CATEGORIES } from '@/features/nutrition/foods/detail';
import { foodToJson, parseFood } from '@/features/nutrition/foods/food';
import { offSearchUrl } from '@/features/nutrition/online/open-food-facts';
import { parseReleasedParams } from '@/features/nutrition/targets/params';
import { readSettings } from '../settings';
import { startTestServer } from '../test-server';
import { foodCatalog } from './search';

const catalog = foodCatalog();
/**
 * Entries with `names` set to null are known by their source description alone and are left out
 * here.
 */
const named = catalog.all.filter(({ names }) => names !== null);

describe('the catalog', () => {
  it('holds the source whole, and every food reaches the phone as it is', () => {
    // Pins the exact number of foods, so a reader that loses some of them fails here.
    expect(catalog.all.filter(({ food }) => food.source === 'usda')).toHaveLength(8422);
    expect(new Set(catalog.all.map(({ food }) => food.id)).size).toBe(catalog.all.length);
    expect(FOOD_CATEGORIES.filter((id) => catalog.inCategory(id).length === 0)).toEqual([]);
    for (const { food } of named) expect(parseFood(foodToJson(food))).toEqual(food);
  });

  it('keeps a missing value apart from none of it', () => {
    // Fibre of 0 is a known amount, while iodine is null because the source has no column for it.
    // A missing iodine value does not make a food incomplete; the missing fibre below goes with
    // `incomplete: true`.
    expect(catalog.byId('usda-05064')).toMatchObject({
      incomplete: false,
      per100g: { energyKcal: 165, proteinG: 31.02 },
      detail: { fiberG: 0, iodineUg: null },
    });
    expect(catalog.byId('usda-09523')).toMatchObject({
      incomplete: true,
      detail: { fiberG: null },
    });
  });

  it('names portions without the remarks of their source', () => {
    const labels = catalog.all.flatMap(({ food }) =>
      food.servingOptions.map((each) => each.labelEn),
    );
    expect(labels.filter((label) => /NLEA|from \d{5}|yields?$/i.test(label ?? ''))).toEqual([]);
  });

  it('counts the cooking fat in the diary and leaves it to the analysis in the detail', () => {
    const { per100g, detail, household } = catalog.byId('dish-chelo') ?? {};
    expect(per100g?.energyKcal).toBeCloseTo(170.75);
    // The diary's 170.75 kcal exceed the detail's 146 by 24.75, which is 2.8 g of hidden fat at
    // about 8.84 kcal a gram.
    expect([detail?.energyKcal, detail?.iodineUg, household?.hiddenFatG]).toEqual([146, null, 2.8]);
    expect(catalog.byId('dish-ghormeh-sabzi')?.detail?.vitaminKUg).toBeGreaterThan(100);
    expect(catalog.byId('dish-falafel')?.household?.basis).toBe('Falafel, home-prepared');
  });

  it.each([
    ['pho', 77],
    ['spaghetti bolognese', 151],
    ['lasagne', 180],
    ['tortellini', 236],
    ['chicken noodle soup', 61],
  ])('knows %s as people eat it: about %i kcal in 100 g', (name, kcal) => {
    // Of the United Kingdom's CoFID and the USDA's FNDDS, which follow home recipes.
    const share = (catalog.search(name)[0]?.per100g.energyKcal ?? 0) / kcal;
    // The allowance is relative: for 77 kcal, between about 62 and 92 pass. A search without a
    // result counts as 0 kcal and fails.
    expect(Math.abs(share - 1)).toBeLessThan(0.2);
  });

  it('has no dish that weighs less than its nutrients', () => {
    const impossible = named.filter(({ food: { per100g } }) => {
      const grams = per100g.proteinG + per100g.carbsG + per100g.fatG;
      // Written as a negated condition so that NaN, which fails every comparison, is reported too.
      return !(grams <= 100.5 && per100g.energyKcal <= 902);
    });
    expect(impossible.map(({ food }) => food.id)).toEqual([]);
  });
});

describe('the routes', () => {
  it('answer without a session, and never fail on what is typed', async () => {
    const { call } = await startTestServer();
    const search = async (q: string) =>
      (await call('GET', `/v1/foods/search?${new URLSearchParams({ q, lang: 'en' })}`)).status;
    // An open quote, a lone asterisk and an empty query are all answered; only the 5000 letters
    // exceed the limit of 200 and are refused.
    expect(await Promise.all(['"egg', '*', '', 'a'.repeat(5000)].map(search))).toEqual([
      200, 200, 200, 400,
    ]);
    const page = await call('GET', '/v1/foods/browse?category=fruit&limit=30&offset=1');
    expect(page.body.items).toHaveLength(30);
    expect(page.body.items[0].serving_options[0]).toMatchObject({ label_en: '1 banana' });
    // `constructor` is a name that plain objects inherit, so a lookup by id must not mistake it
    // for a food.
    for (const path of ['barcode/4006381333931', 'constructor']) {
      const { status, body } = await call('GET', `/v1/foods/${path}`);
      expect([status, body.title]).toEqual([404, 'nutrition.food_not_found']);
    }
    const { body } = await call('GET', '/v1/catalog/nutrition-params');
    expect(parseReleasedParams(body)?.params.bmr.ageCoef).toBe(-5);
  });

  it('ask Open Food Facts ten times a minute, seven for one visitor, and keep its answers', async () => {
    const asked: URL[] = [];
    // Changed between the steps, so that the same server meets a failure, then a success, then an
    // answer that is too long.
    const answer = { status: 500, hits: [{ code: '1' }] };
    const server = await startTestServer({
      trustProxy: ['127.0.0.1'],
      fetch: async (url) => {
        asked.push(new URL(String(url)));
        return Response.json({ hits: answer.hits }, { status: answer.status });
      },
    });
    const search = async (q: string, visitor = '192.0.2.1') => {
      const headers = { 'X-Forwarded-For': visitor };
      return (await server.call('GET', offSearchUrl(q, 'en'), undefined, { headers })).status;
    };
    // A failed search is not kept, yet it counts towards the limit.
    expect(await search('cola')).toBe(503);
    answer.status = 200;
    // "Cola" is lowercased and answered from what was kept for "cola". With the failure before,
    // that makes 1 + 1 + 5 = 7 searches sent.
    for (const query of ['cola', 'Cola', ...'12345']) expect(await search(query)).toBe(200);
    // The visitor has used up 10 − 3 = 7, so "tea" is refused, while "cola" needs no new search.
    expect([await search('tea'), await search('cola'), asked.length]).toEqual([503, 200, 7]);
    // The two IPv6 visitors share their first half and count as one, so the second is refused. The
    // other new visitors take the ninth and tenth search, and the last finds none left.
    for (const [visitor, status] of [
      ['2001:db8:1:2::1', 200],
      ['2001:db8:1:2::2', 503],
      ['192.0.2.3', 200],
      ['192.0.2.4', 200],
      ['192.0.2.5', 503],
    ] as const) {
      expect([visitor, await search(`milk ${visitor}`, visitor)]).toEqual([visitor, status]);
    }
    expect(asked).toHaveLength(10);
    // A whole day later the kept answer has expired, and the searches of that minute no longer
    // count.
    server.now += 86_400_000;
    expect([await search('cola'), asked.length]).toEqual([200, 11]);
    // 600,000 characters exceed the 524,288 bytes that are read at most.
    answer.hits = [{ code: '1'.repeat(600_000) }];
    expect(await search('endless')).toBe(503);
    expect(new Set(asked.map(({ host }) => host))).toEqual(new Set(['search.openfoodfacts.org']));
  });

  it('call no other machine unless the server was started to', async () => {
    const { call } = await startTestServer();
    // The spy still lets calls through. The one it records is the test's own request to the local
    // server.
    const fetched = vi.spyOn(globalThis, 'fetch');
    onTestFinished(() => fetched.mockRestore());
    expect((await call('GET', offSearchUrl('cola', 'en'))).status).toBe(503);
    expect(fetched.mock.calls.map(([url]) => new URL(String(url)).hostname)).toEqual(['127.0.0.1']);
    expect(readSettings({}).callsOut).toBe(true);
  });

  it('switch the targets on once, and only where the operator wants it', async () => {
    const pulled = async (nutritionTargets: boolean) => {
      const { call, signIn } = await startTestServer({ nutritionTargets });
      await signIn('sara');
      // The second sign-in must add no second change: `toMatchObject` also compares the length of
      // the array.
      const token = (await signIn('sara', 'device-2')).access_token;
      return (await call('GET', '/v1/sync/pull', undefined, { token })).body.changes;
    };
    expect(await pulled(false)).toEqual([]);
    expect(await pulled(true)).toMatchObject([{ fields: { targets_enabled: true } }]);
  });

  it('switch them on in a full account too, whose owner could not sign in otherwise', async () => {
    const earlier = await startTestServer();
    await earlier.signIn('sara');
    // The server has to be closed before its database file is opened and changed directly.
    await earlier.close();
    const db = openNodeDatabase(path.join(earlier.dataDir, 'server.db'));
    db.run('UPDATE users SET bytes = 1e9');
    db.close();
    const server = await startTestServer({ dataDir: earlier.dataDir, nutritionTargets: true });
    const { access_token: token } = await server.signIn('sara');
    const { changes } = (await server.call('GET', '/v1/sync/pull', undefined, { token })).body;
    expect(changes).toHaveLength(1);
  });
});
