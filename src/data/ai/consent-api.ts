import { ApiError } from '../http';
import type { IdGenerator } from '../ids';
import { isObject } from '../json';
import type { SessionManager } from '../session';
import { CONSENT_PURPOSES, type ConsentPurpose } from './purposes';

/** `grantedAt` is empty when the server gave no instant. */
export type ConsentRecord = { version: string; grantedAt: string };

export const createConsentApi = (
  purpose: ConsentPurpose,
  session: Pick<SessionManager, 'authorized'>,
  newId: IdGenerator,
) => {
  const { version } = CONSENT_PURPOSES[purpose];
  const path = `/v1/me/consents/${purpose}`;
  return {
    read: async (): Promise<ConsentRecord | null> => {
      const reply = await session.authorized({ method: 'GET', path: '/v1/me/consents' });
      const entries = isObject(reply) && Array.isArray(reply.consents) ? reply.consents : [];
      return entries.map((entry) => activeConsent(purpose, entry)).find(Boolean) ?? null;
    },
    grant: async (): Promise<ConsentRecord> => {
      const reply = await session.authorized({
        method: 'POST',
        path,
        body: { version },
        idempotencyKey: newId(),
      });
      if (reply === undefined) return { version, grantedAt: '' };
      const record = activeConsent(purpose, reply);
      if (!record) throw new ApiError('errors.internal', 200);
      return record;
    },
    revoke: async (): Promise<void> => {
      await session.authorized({ method: 'DELETE', path, idempotencyKey: newId() });
    },
  };
};

const activeConsent = (purpose: ConsentPurpose, entry: unknown): ConsentRecord | null => {
  const { version } = CONSENT_PURPOSES[purpose];
  if (!isObject(entry) || entry.purpose !== purpose) return null;
  if (entry.status !== 'granted' || entry.version !== version) return null;
  return { version, grantedAt: typeof entry.granted_at === 'string' ? entry.granted_at : '' };
};
