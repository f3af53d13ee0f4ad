import type { Fetch } from '@/data/http';
import { realTimers, type Timers, within } from '@/platform/time';
import type { InstallationPayload, PushInstallation } from './installation';
import { parseRulesFeed } from './rules';

export const INSTALLATION_PATH = '/v1/notifications/installations';
export const RULES_PATH = '/v1/notifications/rules';

export type RegisterResult = 'ok' | 'key_mismatch' | 'unauthorized' | 'failed';

export type RulesResult =
  { kind: 'updated'; document: unknown; etag: string | null } | { kind: 'not_modified' | 'failed' };

/** Neither ever fails: what went wrong is in the answer. */
export type PushApi = {
  register: (
    installation: PushInstallation,
    payload: InstallationPayload,
    accessToken: string | null,
  ) => Promise<RegisterResult>;
  rules: (etag: string | null) => Promise<RulesResult>;
};

type Options = { fetch: Fetch; baseUrl: string; timeoutMs?: number; timers?: Timers };

export const createPushApi = (options: Options): PushApi => {
  const { fetch, timeoutMs = 20_000, timers = realTimers } = options;
  const origin = options.baseUrl.replace(/\/+$/, '');
  const ask = <Result>(
    path: string,
    init: RequestInit,
    read: (reply: Response) => Promise<Result>,
  ) =>
    within(
      async (signal) => read(await fetch(origin + path, { ...init, signal })),
      timeoutMs,
      timers,
    );
  return {
    register: ({ id, key }, payload, accessToken) =>
      ask<RegisterResult>(
        `${INSTALLATION_PATH}/${encodeURIComponent(id)}`,
        {
          method: 'PUT',
          headers: {
            Accept: 'application/json, application/problem+json',
            'Content-Type': 'application/json',
            'X-Installation-Key': key,
            ...(accessToken && { Authorization: `Bearer ${accessToken}` }),
          },
          body: JSON.stringify(payload),
        },
        async ({ ok, status }) => (ok ? 'ok' : (REFUSALS[status] ?? 'failed')),
      ).catch(() => 'failed'),
    rules: (etag) =>
      ask(
        RULES_PATH,
        {
          method: 'GET',
          headers: { Accept: 'application/json', ...(etag && { 'If-None-Match': etag }) },
        },
        readRules,
      ).catch(() => ({ kind: 'failed' })),
  };
};

const REFUSALS: Record<number, RegisterResult> = { 401: 'unauthorized', 403: 'key_mismatch' };

const readRules = async (reply: Response): Promise<RulesResult> => {
  if (reply.status === 304) return { kind: 'not_modified' };
  const document: unknown = reply.ok ? await reply.json() : null;
  if (!parseRulesFeed(document)) return { kind: 'failed' };
  return { kind: 'updated', document, etag: reply.headers.get('ETag') };
};
