import { describe, expect, it } from 'vitest';
import { ApiError, createHttpClient, errorKeyFor, type HttpRequest, isRetryable } from '.';

type Answer = { status?: number; body?: string; headers?: Record<string, string> };

const clientFor = ({ status = 200, body = '', headers }: Answer = {}, sessionCookie = false) => {
  const sent: { url: string; init: RequestInit }[] = [];
  const client = createHttpClient({
    baseUrl: 'https://api.test//',
    acceptLanguage: () => 'fa',
    sessionCookie,
    fetch: async (url, init) => {
      sent.push({ url, init });
      return new Response(status === 204 ? null : body, { status, headers });
    },
  });
  return { client, sent };
};

const failureOf = async (answer: Answer): Promise<ApiError> => {
  const { client } = clientFor(answer);
  return client.request({ method: 'GET', path: '/v1/me' }).then(
    () => Promise.reject(new Error('it succeeded')),
    (error) => error,
  );
};

describe('a request', () => {
  it('carries what it was given, and leaves out what is null', async () => {
    const { client, sent } = clientFor({ body: '{"a":1}' });
    const request: HttpRequest = {
      method: 'POST',
      path: '/v1/x',
      query: { cursor: null, q: 'a b&c', limit: 200 },
      body: { b: 2 },
      accessToken: 'token',
      idempotencyKey: 'key',
    };
    expect(await client.request(request)).toEqual({ a: 1 });
    expect(sent[0]).toMatchObject({
      url: 'https://api.test/v1/x?q=a%20b%26c&limit=200',
      init: {
        method: 'POST',
        body: '{"b":2}',
        headers: {
          Accept: 'application/json, application/problem+json',
          'Accept-Language': 'fa',
          'Content-Type': 'application/json',
          Authorization: 'Bearer token',
          'Idempotency-Key': 'key',
        },
      },
    });
    await client.request({ method: 'GET', path: '/v1/me', query: { cursor: undefined } });
    expect(sent[1]?.url).toBe('https://api.test/v1/me');
  });

  it('sends a photo as a file of a form', async () => {
    const { client, sent } = clientFor();
    const photo = {
      uri: `data:image/jpeg;base64,${btoa('\xff\xd8')}`,
      name: 'a.jpg',
      type: 'image/jpeg',
    };
    await client.request({ method: 'POST', path: '/v1/x', form: { locale: 'fa', photo } });
    const form = sent[0]?.init.body as FormData;
    const file = form.get('photo') as File;
    expect([form.get('locale'), file.name, file.type]).toEqual(['fa', 'a.jpg', 'image/jpeg']);
    expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0xff, 0xd8]);
    expect(sent[0]?.init.headers).not.toHaveProperty('Content-Type');
  });

  it('asks for cookies only where the refresh credential is one', async () => {
    for (const [cookie, path, credentials] of [
      [true, '/v1/auth/refresh', 'include'],
      [true, '/v1/me', undefined],
      [false, '/v1/auth/refresh', undefined],
    ] as const) {
      const { client, sent } = clientFor({}, cookie);
      await client.request({ method: 'POST', path });
      expect(sent[0]?.init.credentials).toBe(credentials);
    }
  });

  it('is given up after its time, also when the platform goes on', async () => {
    const client = createHttpClient({
      baseUrl: '',
      acceptLanguage: () => 'en',
      fetch: () => new Promise(() => {}),
      timeoutMs: 5,
    });
    const request = client.request({ method: 'GET', path: '/' });
    await expect(request).rejects.toMatchObject({ key: 'errors.network', status: null });
  });
});

describe('a failure', () => {
  it('brings the values for its text', async () => {
    const params = { attempts_left: 3, list: [1], retry_after: 'own' };
    const body = JSON.stringify({ title: 'auth.otp_invalid', params });
    const headers = { 'Retry-After': '30' };
    expect(await failureOf({ status: 422, body, headers })).toMatchObject({
      key: 'auth.otp_invalid',
      status: 422,
      params: { attempts_left: '3', retry_after: 'own' },
    });
    expect((await failureOf({ status: 429, headers })).params).toEqual({ retry_after: '30' });
  });

  it.each([
    [422, 'sync.invalid_fields', 'sync.invalid_fields', false],
    [422, 'sync.other', 'sync.failed', false],
    [422, 'food.other', 'errors.validation', false],
    [401, undefined, 'auth.failed', false],
    [500, 'auth.other', 'auth.failed', true],
    [429, undefined, 'rate_limited', true],
    [304, undefined, 'errors.internal', false],
    [404, '', 'errors.internal', false],
    [503, undefined, 'errors.internal', true],
  ])('%i "%s" is %s', (status, title, key, retryable) => {
    expect(errorKeyFor(title, status)).toBe(key);
    expect(isRetryable(new ApiError(errorKeyFor(title, status), status))).toBe(retryable);
  });
});
