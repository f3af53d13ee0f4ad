import { createHash, generateKeyPairSync, type KeyObject } from 'node:crypto';
import { once } from 'node:events';
import http from 'node:http';
import { inspect } from 'node:util';
import { exportJWK, SignJWT } from 'jose';
import { describe, expect, it, vi } from 'vitest';
import { startTestServer, type TestServer } from '../test-server';

const DEVICE = { device_id: 'phone', platform: 'android', app_version: '1.0.0' };
const CLIENT_IDS = { google: ['our-app'], apple: ['our-service'] };
const rsa = () => generateKeyPairSync('rsa', { modulusLength: 2048 });
const published = rsa();

const providerKeys = async (): Promise<Response> =>
  Response.json({ keys: [{ ...(await exportJWK(published.publicKey)), kid: 'k', alg: 'RS256' }] });

const sign = (server: TestServer, claims: Record<string, unknown>, key: KeyObject) =>
  new SignJWT({
    iss: 'https://accounts.google.com',
    aud: 'our-app',
    sub: '1',
    exp: server.now / 1000 + 300,
    ...claims,
  })
    .setProtectedHeader({ alg: 'RS256', kid: 'k' })
    .sign(key);

describe('identity tokens of a provider', () => {
  it('count with its published key, fetched once, and our audience', async () => {
    const fetch = vi.fn(providerKeys);
    const server = await startTestServer({ fetch, clientIds: CLIENT_IDS, local: false });
    const attempt = async (claims: Record<string, unknown>, key = published.privateKey) =>
      (
        await server.call('POST', '/v1/auth/google', {
          id_token: await sign(server, claims, key),
          device: DEVICE,
        })
      ).status;
    expect(await attempt({})).toBe(200);
    expect(await attempt({ aud: 'another-app' })).toBe(401);
    expect(await attempt({ iss: 'https://appleid.apple.com' })).toBe(401);
    expect(await attempt({ exp: server.now / 1000 - 61 })).toBe(401);
    expect(await attempt({ exp: undefined })).toBe(401);
    expect(await attempt({}, rsa().privateKey)).toBe(401);
    expect(fetch).toHaveBeenCalledTimes(1);
  });

  it('carry the nonce of the sign-in with Apple, plain or hashed', async () => {
    const server = await startTestServer({ fetch: providerKeys, clientIds: CLIENT_IDS });
    const attempt = async (claimed: string | undefined, nonce: string | undefined) => {
      const claims = { iss: 'https://appleid.apple.com', aud: 'our-service', nonce: claimed };
      const id_token = await sign(server, claims, published.privateKey);
      return (await server.call('POST', '/v1/auth/apple', { id_token, nonce, device: DEVICE }))
        .status;
    };
    expect(await attempt('n', 'n')).toBe(200);
    expect(await attempt(createHash('sha256').update('n').digest('hex'), 'n')).toBe(200);
    expect(await attempt('n', 'm')).toBe(401);
    expect(await attempt(undefined, 'n')).toBe(401);
    expect(await attempt('n', undefined)).toBe(400);
  });

  it.each([
    ['cannot be reached', async () => Promise.reject(new TypeError('offline'))],
    ['answers with an error', async () => new Response('', { status: 500 })],
    ['answers with something else', async () => Response.json({})],
  ])('wait for a provider that %s, and the log says so without them', async (_name, fetch) => {
    const log: unknown[] = [];
    const onFailure = (...entry: unknown[]) => log.push(entry);
    const server = await startTestServer({ clientIds: CLIENT_IDS, fetch, onFailure });
    const id_token = await sign(server, {}, published.privateKey);
    const reply = await server.call('POST', '/v1/auth/google', { id_token, device: DEVICE });
    expect(reply.status).toBe(503);
    const text = inspect(log, { depth: null, showHidden: true });
    expect(text).toContain('keys of google');
    for (const part of id_token.split('.')) expect(text).not.toContain(part);
  });
});

describe('local accounts', () => {
  it('exist only in local mode and only as this server signed them', async () => {
    const local = await startTestServer();
    const page = '/v1/auth/local-account';
    expect((await local.call('GET', page)).body).toContain('data-testid="local-account-continue"');
    const request = { provider: 'google', name: 'sara' };
    const { id_token } = (await local.call('POST', `${page}/token`, request)).body;
    const attempt = async (server: TestServer, path: string, token: string) =>
      (await server.call('POST', path, { id_token: token, nonce: 'n', device: DEVICE })).status;
    const [header, claims, mark] = id_token.split('.');
    const unsigned = Buffer.from('{"alg":"none"}').toString('base64url');
    expect(await attempt(local, '/v1/auth/google', id_token)).toBe(200);
    expect(await attempt(local, '/v1/auth/apple', id_token)).toBe(401);
    expect(await attempt(local, '/v1/auth/google', `${unsigned}.${claims}.`)).toBe(401);
    expect(await attempt(local, '/v1/auth/google', `${header}.${claims}x.${mark}`)).toBe(401);
    expect(await attempt(await startTestServer(), '/v1/auth/google', id_token)).toBe(401);
    await local.close();
    // The same keys, started for real people.
    const open = await startTestServer({ dataDir: local.dataDir, local: false });
    expect(await attempt(open, '/v1/auth/google', id_token)).toBe(401);
    expect((await open.call('GET', page)).status).toBe(404);
    expect((await open.call('POST', `${page}/token`, request)).status).toBe(404);
  });

  it.each([
    [{ Host: 'localhost:4173' }, [200, 200]],
    [{ Host: '[::1]:4173' }, [200, 200]],
    [{ Host: '192.168.1.5:4173' }, [403, 401]],
    [{ Host: 'localhost.example' }, [403, 401]],
    [{ 'X-Forwarded-Proto': 'https' }, [403, 401]],
    [{ Forwarded: 'for=192.0.2.1' }, [403, 401]],
    [{ Via: '1.1 proxy' }, [403, 401]],
  ])('of this machine alone are given and taken with %o: %o', async (headers, statuses) => {
    const server = await startTestServer({ local: 'loopback' });
    // Not by fetch, which sets the host itself.
    const post = async (path: string, body: unknown) => {
      const request = http.request(server.url + path, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json', ...headers },
      });
      const [reply] = await once(request.end(JSON.stringify(body)), 'response');
      return reply.statusCode;
    };
    const ask = ['/v1/auth/local-account/token', { provider: 'google', name: 'sara' }] as const;
    const { id_token } = (await server.call('POST', ...ask)).body;
    expect([
      await post(...ask),
      await post('/v1/auth/google', { id_token, device: DEVICE }),
    ]).toEqual(statuses);
  });

  it('give no token to a page of another site', async () => {
    const server = await startTestServer();
    const body = { provider: 'google', name: 'sara' };
    const ask = (headers: Record<string, string>) =>
      server.call('POST', '/v1/auth/local-account/token', body, { headers });
    expect((await ask({ 'Sec-Fetch-Site': 'cross-site' })).status).toBe(403);
    for (const [origin, status] of [
      ['http://localhost:4173', 200],
      ['https://health.example', 200],
      ['http://leads-to-this-machine.example:4173', 403],
      ['http://127.0.0.1.example', 403],
      ['null', 403],
    ] as const) {
      expect((await ask({ Origin: origin })).status, origin).toBe(status);
    }
    expect((await ask({ 'Content-Type': 'text/plain' })).status).toBe(415);
  });
});
