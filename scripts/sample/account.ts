import { bindAccount } from '@/data/account';
import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { createHttpClient } from '@/data/http';
import { createMemoryTokenStore, createSessionManager } from '@/data/session';
import { createSyncApi, createSyncEngine, ensureDeviceId } from '@/data/sync';
import { createAccountApi, createAuthApi } from '@/features/auth/api';
import { MEDICATION_ENTITY } from '@/features/medication/records';
import { fillDiary } from '../../e2e/support/diary';
import { seedContext } from '../../e2e/support/diary/context';

export const SAMPLE_NAME = 'sample';

/** Sends the diary as a phone would. An account with entries keeps them: they would stand twice. */
export const fillSampleAccount = async (baseUrl: string): Promise<'filled' | 'kept'> => {
  const db = openMemoryDatabase();
  migrate(db);
  const { clock, newId } = seedContext(db);
  const http = createHttpClient({ baseUrl, fetch, acceptLanguage: () => 'en' });
  const session = createSessionManager({ http, tokenStore: createMemoryTokenStore(), clock });
  const { id_token } = await http.request<{ id_token: string }>({
    method: 'POST',
    path: '/v1/auth/local-account/token',
    body: { provider: 'google', name: SAMPLE_NAME },
  });
  const device = { device_id: ensureDeviceId(db, newId), platform: 'android', app_version: '0' };
  const signedIn = await createAuthApi(http).google(id_token, device);
  await session.signIn(signedIn);

  const api = createSyncApi(session);
  const { changes } = await api.pull(null, 200);
  // Whoever has only looked into the account has left preferences there, and no medication.
  const isEmpty = !changes.some(({ entity }) => entity === MEDICATION_ENTITY);
  if (isEmpty) {
    bindAccount(db, [], signedIn.user.id);
    fillDiary(db);
    const engine = createSyncEngine({ db, api, entities: [], newId, clock, scope: session.scope });
    const { rejected } = await engine.run();
    if (rejected > 0) throw new Error(`The server rejected ${rejected} entries`);
  }
  await createAccountApi(session, newId).logout();
  return isEmpty ? 'filled' : 'kept';
};
