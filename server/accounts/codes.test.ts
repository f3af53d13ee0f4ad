import { describe, expect, it } from 'vitest';
import { startTestServer } from '../test-server';
import type { CodeMessage } from './codes';

const DEVICE = { device_id: 'phone', platform: 'android', app_version: '1.0.0' };
const MINUTE_MS = 60_000;

const startWithInbox = async () => {
  const inbox: CodeMessage[] = [];
  const server = await startTestServer({ sendCode: async (message) => void inbox.push(message) });
  const start = (phone: string, region = 'IR') =>
    server.call('POST', '/v1/auth/phone/start', { phone, region, locale: 'fa' });
  const verify = (challenge_id: string, code: string, channel = 'phone') =>
    server.call('POST', `/v1/auth/${channel}/verify`, { challenge_id, code, device: DEVICE });
  return { server, inbox, start, verify };
};

describe('one-time codes', () => {
  it('sign in once, the same person however the number was written', async () => {
    const { server, inbox, start, verify } = await startWithInbox();
    const users = [];
    for (const phone of ['0912 345 6789', '+98 912 345 6789', '00989123456789']) {
      const { challenge_id } = (await start(phone)).body;
      const { code = '' } = inbox.at(-1) ?? {};
      expect((await verify(challenge_id, code, 'email')).status).toBe(422);
      users.push((await verify(challenge_id, code)).body.user.id);
      expect((await verify(challenge_id, code)).body.title).toBe('auth.otp_expired');
      server.now += MINUTE_MS;
    }
    expect(new Set(users).size).toBe(1);
  });

  it('end after five wrong tries and after ten minutes', async () => {
    const { server, inbox, start, verify } = await startWithInbox();
    const first = (await start('09123456789')).body.challenge_id;
    const right = inbox[0]?.code ?? '';
    const wrong = right === '000000' ? '000001' : '000000';
    const answers = [];
    for (const code of [wrong, wrong, wrong, wrong, wrong, right]) {
      const { title, params } = (await verify(first, code)).body;
      answers.push(params.attempts_left ?? title);
    }
    expect(answers).toEqual([4, 3, 2, 1, 'auth.otp_expired', 'auth.otp_expired']);
    server.now += MINUTE_MS;
    const second = (await start('09123456789')).body.challenge_id;
    server.now += 10 * MINUTE_MS;
    expect((await verify(second, inbox[1]?.code ?? '')).body.title).toBe('auth.otp_expired');
  });

  it('come at most once a minute and five times an hour', async () => {
    const { server, start } = await startWithInbox();
    const { resend_after } = (await start('09123456789')).body;
    expect(Date.parse(resend_after)).toBe(server.now + MINUTE_MS);
    const early = await start('09123456789');
    expect(early).toMatchObject({ status: 429, body: { title: 'rate_limited' } });
    expect(early.headers.get('retry-after')).toBe('60');
    for (let count = 2; count <= 5; count += 1) {
      server.now += MINUTE_MS;
      expect((await start('09123456789')).status).toBe(200);
    }
    server.now += MINUTE_MS;
    expect((await start('09123456789')).headers.get('retry-after')).toBe(`${55 * 60}`);
  });

  it('go to mobile numbers only', async () => {
    const { start } = await startWithInbox();
    for (const phone of ['02188776655', '123', 'sara']) {
      expect((await start(phone)).body.title, phone).toBe('auth.phone_invalid');
    }
  });
});
