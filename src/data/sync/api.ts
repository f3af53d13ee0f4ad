import type { SessionManager } from '@/data/session';
import type { SyncApi } from './protocol';

export const createSyncApi = (session: Pick<SessionManager, 'authorized'>): SyncApi => ({
  push: (deviceId, ops, idempotencyKey) =>
    session.authorized({
      method: 'POST',
      path: '/v1/sync/push',
      body: { device_id: deviceId, ops },
      idempotencyKey,
    }),
  pull: (cursor, limit) =>
    session.authorized({ method: 'GET', path: '/v1/sync/pull', query: { cursor, limit } }),
});
