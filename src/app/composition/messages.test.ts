import { expect, it, vi } from 'vitest';
import { eraseAccount } from '@/data/account';
import { getLocal, setLocal } from '@/data/local-keys';
import { parseRule } from '@/features/push/rules';
import { emitTap } from '@/platform/notifications/taps';
import { onPush } from '@/platform/notifications/worker';
import { DAY_MS, HOUR_MS } from '@/platform/time';
import { RULES } from '../../../server/notifications/rules';
import { createTestPhone } from './test-phone';

type Put = {
  id?: string;
  key: string | null;
  bearer: string | null;
  body: Record<string, unknown>;
};

const createPhone = () => {
  const server = { puts: [] as Put[], status: 204, tags: [] as (string | null)[] };
  const phone = createTestPhone('UTC', async (url, init) => {
    const headers = new Headers(init.headers);
    if (url.endsWith('/rules')) {
      server.tags.push(headers.get('If-None-Match'));
      if (server.tags.at(-1)) return new Response(null, { status: 304 });
      return Response.json(RULES, { headers: { ETag: '"1"' } });
    }
    if (!url.includes('/installations/')) throw new Error('offline');
    server.puts.push({
      id: url.split('/').at(-1),
      key: headers.get('X-Installation-Key'),
      bearer: headers.get('Authorization'),
      body: JSON.parse(String(init.body)),
    });
    return new Response(null, { status: server.status });
  });
  const comeBack = async () => {
    phone.browser.become('active');
    await phone.pass(300);
  };
  const start = async (time = '08:00') => {
    await phone.open(time);
    await phone.pass(5300);
  };
  const signIn = (livesMs: number) =>
    phone.services.session.signIn({
      access_token: 'token',
      access_expires_at: new Date(Date.now() + livesMs).toISOString(),
      refresh_token: 'refresh',
      refresh_expires_at: '2027-01-01T00:00:00Z',
      user: { id: 'sara' },
      session_id: 's',
    });
  return Object.assign(phone, { server, comeBack, start, signIn });
};

it('tells the server nothing until notifications are allowed, and then each change once', async () => {
  const phone = createPhone();
  const { puts } = phone.server;
  phone.browser.permission = 'denied';
  await phone.start();
  for (let count = 0; count < 5; count += 1) await phone.comeBack();
  expect([puts, phone.browser.sendings]).toEqual([[], []]);
  expect(phone.services.push.installationId()).toBeNull();

  phone.browser.permission = 'granted';
  await phone.comeBack();
  expect(puts.at(-1)).toMatchObject({
    id: phone.services.push.installationId(),
    key: expect.stringMatching(/^[0-9a-f]{64}$/),
    bearer: null,
    body: { push_token: expect.stringContaining('fcm.googleapis.com'), timezone: 'UTC' },
  });
  expect(getLocal(phone.db, 'push.installation')).not.toContain(puts[0]?.key);

  puts.length = 0;
  await phone.comeBack();
  phone.services.push.setMessagesEnabled(false);
  await phone.pass(300);
  await phone.signIn(2 * DAY_MS);
  await phone.pass(300);
  vi.setSystemTime(Date.now() + DAY_MS);
  await phone.comeBack();
  expect(puts.map(({ bearer, body }) => [bearer, body.messages_enabled])).toEqual([
    [null, false],
    ['Bearer token', false],
    ['Bearer token', false],
  ]);
});

it('tries again after a refusal, and after a sending that lacked its token', async () => {
  const phone = createPhone();
  const { server } = phone;
  server.status = 403;
  await phone.start();
  server.status = 204;
  await phone.comeBack();
  expect(server.puts).toHaveLength(2);
  // The token has run out, and offline no other can be had.
  await phone.signIn(0);
  await phone.pass(300);
  await phone.comeBack();
  expect(server.puts.map(({ bearer }) => bearer)).toEqual([null, null, null, null]);
});

it('keeps its identity through a failing secure store and an erase', async () => {
  const phone = createPhone();
  const { puts } = phone.server;
  await phone.start();
  eraseAccount(phone.db, []);
  const failing = vi.spyOn(phone.secureStore, 'read').mockRejectedValue(new Error('locked'));
  await phone.start('09:00');
  expect(puts).toHaveLength(1);
  failing.mockRestore();
  await phone.comeBack();
  expect(puts).toEqual([puts[0], puts[0]]);
});

it("plans the server's rules for whoever has paused, while messages are on", async () => {
  const phone = createPhone();
  const planned = async () =>
    (await phone.pending('rulereminder-')).map(({ date, link }) => `${date} ${link.slice(13)}`);
  await phone.start();
  expect(await planned()).toEqual(['2026-06-20 water', '2026-06-21 home']);
  phone.services.preferences.set('language', 'tr');
  await phone.pass(300);
  expect((await phone.pending('rulereminder-'))[0]?.title).toBe('Bir bardak su?');
  phone.services.nudges.update({ water: false });
  await phone.pass(300);
  expect(await planned()).toEqual(['2026-06-21 home']);
  phone.services.nudges.update({ water: true, wake: '15:00', bed: '08:00' });
  await phone.pass(300);
  expect(await planned()).toEqual(['2026-06-21 home']);
  phone.services.nudges.update({ wake: '07:00', bed: null });
  await phone.start('2026-06-16T08:00');
  phone.services.hydration.addWater(250);
  await phone.comeBack();
  expect(await planned()).toEqual(['2026-06-21 home']);
  expect(phone.server.tags).toEqual([null, '"1"']);

  phone.services.push.setMessagesEnabled(false);
  await phone.pass(2 * HOUR_MS);
  await phone.comeBack();
  expect([await planned(), phone.server.tags.length]).toEqual([[], 2]);

  emitTap({ id: null, action: null, link: 'gelto://r/ABCD' });
  expect(phone.opened).toEqual(['gelto://open/home']);
});

it.each(['06:30', '07:30', '08:30'] as const)(
  "keeps the server's reminders apart from the nudges of who wakes at %s",
  async (wake) => {
    const phone = createPhone();
    phone.services.nudges.update({ wake });
    await phone.start();
    for (const day of ['2026-06-25', '2026-06-27']) {
      await phone.start(`${day}T05:00`);
      const [rule] = await phone.pending('rulereminder-');
      expect(rule?.date).toBe(day);
      const nudges = await phone.pending('nudge-');
      const apart = Math.min(...nudges.map(({ at }) => Math.abs(at - (rule?.at ?? 0))));
      expect(apart).toBeGreaterThanOrEqual(HOUR_MS / 2);
    }
  },
);

it('speaks the language of somebody whose rules were kept by a version that knew two', async () => {
  const phone = createPhone();
  const spoken = ({ en, fa }: Record<string, string>) => ({ en, fa });
  const rules = RULES.rules.map((rule) => {
    return { ...rule, title: spoken(rule.title), body: spoken(rule.body) };
  });
  const kept = { feed: { ...RULES, rules }, etag: '"1"', fetchedAtMs: 0 };
  setLocal(phone.db, 'push.rules', JSON.stringify(kept));
  phone.services.preferences.set('language', 'tr');
  await phone.start();
  expect((await phone.pending('rulereminder-'))[0]?.title).toBe('Bir bardak su?');
});

it('takes a reminder off the screen once that is done for which it asked', async () => {
  const phone = createPhone();
  await phone.start();
  phone.close();
  for (const { at } of await phone.pending('rulereminder-')) {
    vi.setSystemTime(at);
    await onPush(phone.browser.host);
  }
  const onScreen = () =>
    [...phone.browser.onScreen].flatMap(({ tag, data }) =>
      tag.startsWith('rulereminder-') ? data.link : [],
    );
  expect(onScreen()).toEqual(['gelto://open/water', 'gelto://open/home']);
  await phone.start('2026-06-22T08:00');
  expect(onScreen()).toEqual(['gelto://open/water']);
  phone.services.hydration.addWater(250);
  await phone.pass(300);
  expect(onScreen()).toEqual([]);
});

it('is silenced by nothing that was logged while the clock stood a year ahead', async () => {
  const phone = createPhone();
  await phone.start();
  phone.services.body.logWeight(80);
  await phone.start('2027-06-15T08:00');
  phone.services.hydration.addWater(250);
  phone.services.body.logWeight(80);
  await phone.start('2026-06-22T06:00');
  const next = async (prefix: string) => (await phone.pending(prefix))[0]?.date;
  expect([await next('rulereminder-'), await next('nudge-weight')]).toEqual([
    '2026-06-23',
    '2026-06-22',
  ]);
});

it.each([
  { days: 0 },
  { days: 2.5 },
  { time: '9:00' },
  { weekdays: [0, '1'] },
  { title: { en: 'x'.repeat(121), fa: 'x' } },
  { body: { en: 'x', fa: ' ' } },
  { screen: 'medication/log' },
])('drops a rule with %j', (fault) => {
  const rule = { ...RULES.rules[0], weekdays: [5, 1, 5, 9] };
  expect(parseRule(rule)?.weekdays).toEqual([1, 5]);
  expect(parseRule({ ...rule, ...fault })).toBeNull();
});
