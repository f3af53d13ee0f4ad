/*
 * Starts a real server for a test and speaks to it through `fetch`, so requests pass through the
 * same routes, schemas and headers as a client's. The server's clock reads a number that the test
 * can change, and the folder and the server are cleared away by hooks of the running test. These
 * functions must therefore be called while a test runs.
 */
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { onTestFinished } from 'vitest';
import type { ServerSession } from './accounts/sessions';
import { type RunningServer, type ServerOptions, startServer } from './start';

type Call = { token?: string; key?: string; headers?: Record<string, string> };
// biome-ignore lint/suspicious/noExplicitAny: replies are read like any JSON
type Reply = { status: number; body: any; headers: Headers };

export type TestServer = RunningServer & {
  dataDir: string;
  /** The server's time, moved by hand. */
  now: number;
  call: (method: string, path: string, body?: unknown, options?: Call) => Promise<Reply>;
  signIn: (name: string, deviceId?: string, provider?: string) => Promise<ServerSession>;
};

export const START_MS = Date.parse('2026-03-01T08:00:00Z');

export const temporaryFolder = (): string => {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'server-test-'));
  onTestFinished(() => fs.rmSync(folder, { recursive: true, force: true }));
  return folder;
};

/** A real server in local mode over a new data folder, gone when the test is. */
export const startTestServer = async (
  options: Partial<ServerOptions> = {},
): Promise<TestServer> => {
  // A folder that is passed in is not removed here, so a test can start a second server over the
  // same data.
  const dataDir = options.dataDir ?? temporaryFolder();
  // This very object is returned at the end. The clock reads it at each call, so setting `now` on
  // the result moves the server's time; a copy would break that link.
  const state = { now: START_MS };
  const server = await startServer({
    dataDir,
    local: true,
    clock: () => new Date(state.now),
    onFailure: (where, error) => console.error(where, error),
    ...options,
  });
  // Registered after the folder's hook and run before it, since Vitest takes these hooks in
  // reverse order. The server is closed before its files go.
  onTestFinished(server.close);

  const call: TestServer['call'] = async (method, url, body, { token, key, headers } = {}) => {
    const reply = await fetch(server.url + url, {
      method,
      headers: {
        ...(body === undefined ? {} : { 'Content-Type': 'application/json' }),
        ...(token ? { Authorization: `Bearer ${token}` } : {}),
        ...(key ? { 'Idempotency-Key': key } : {}),
        ...headers,
      },
      body: typeof body === 'string' || body === undefined ? body : JSON.stringify(body),
    });
    const text = await reply.text();
    // Matches "application/problem+json" as well, so refusals are parsed like other replies.
    const json = /json/.test(reply.headers.get('content-type') ?? '');
    return { status: reply.status, body: json ? JSON.parse(text) : text, headers: reply.headers };
  };

  return Object.assign(state, server, {
    dataDir,
    call,
    // Signs in as a client does: one request gets an id token, the next exchanges it for a
    // session. Where a nonce is used, both must carry the same one.
    signIn: async (name: string, deviceId = 'device-1', provider = 'google') => {
      const nonce = provider === 'apple' ? 'a nonce' : undefined;
      const { body } = await call('POST', '/v1/auth/local-account/token', {
        provider,
        name,
        nonce,
      });
      const reply = await call('POST', `/v1/auth/${provider}`, {
        id_token: body.id_token,
        nonce,
        device: { device_id: deviceId, platform: 'android', app_version: '1.0.0' },
      });
      return reply.body as ServerSession;
    },
  });
};
