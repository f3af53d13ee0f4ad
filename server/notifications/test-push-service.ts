/*
 * Gives tests a `fetch` that behaves like a push service. It checks the VAPID token of each
 * request, records the push and replies with what `answer` gives, which is 201 unless a test sets
 * another. A request whose check fails or throws gets a 401 and is not recorded.
 */
import { createPublicKey } from 'node:crypto';
import { compactVerify } from 'jose';

export type Push = { endpoint: string; headers: Headers; key: string; init: RequestInit };

export type TestPushService = {
  /** For the server's `fetch`. */
  fetch: typeof fetch;
  /** Those whose VAPID token was right. */
  pushes: Push[];
  /**
   * Looked up anew for each push, so a test can replace it midway.
   */
  answer: (push: Push) => Promise<Response> | Response;
};

/** Stands in for a browser's push service, and checks a push as one does. */
export const createTestPushService = (): TestPushService => {
  const service: TestPushService = {
    pushes: [],
    answer: () => new Response(null, { status: 201 }),
    fetch: async (url, init = {}) => {
      const endpoint = String(url);
      const headers = new Headers(init.headers);
      const key = await checkedKey(endpoint, headers).catch(() => null);
      if (key === null) return new Response(null, { status: 401 });
      const push = { endpoint, headers, key, init };
      service.pushes.push(push);
      return service.answer(push);
    },
  };
  return service;
};

const checkedKey = async (endpoint: string, headers: Headers): Promise<string | null> => {
  const [, token = '', key = ''] =
    /^vapid t=(.+), k=(.+)$/.exec(`${headers.get('Authorization')}`) ?? [];
  const point = Buffer.from(key, 'base64url');
  // An uncompressed P-256 point has 65 bytes: a prefix, then x from byte 1 and y from byte 33.
  const [x, y] = [1, 33].map((from) => point.subarray(from, from + 32).toString('base64url'));
  const publicKey = createPublicKey({ format: 'jwk', key: { kty: 'EC', crv: 'P-256', x, y } });
  const { payload } = await compactVerify(token, publicKey, { algorithms: ['ES256'] });
  const { aud, sub, exp } = JSON.parse(Buffer.from(payload).toString());
  // The audience is the origin alone, not the whole endpoint. `exp` is in seconds and is compared
  // with the real clock.
  const isRight =
    aud === new URL(endpoint).origin && /^https:/.test(sub) && exp * 1000 > Date.now();
  return isRight ? key : null;
};
