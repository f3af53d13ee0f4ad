import { describe, expect, it } from 'vitest';
import { migrate } from '@/data/database/migrate';
import { openMemoryDatabase } from '@/data/database/node';
import { SERVER_MIGRATIONS } from '../storage/migrations';
import { startTestServer } from '../test-server';

describe('an account', () => {
  it('is the same for the same text on every device and through both providers', async () => {
    const server = await startTestServer();
    const phone = await server.signIn('Sara@Example.com ', 'phone', 'google');
    const tablet = await server.signIn('sara@example.com', 'tablet', 'apple');
    const other = await server.signIn('sara', 'phone');
    expect(tablet.user).toEqual(phone.user);
    expect(other.user).not.toEqual(phone.user);
    const me = await server.call('GET', '/v1/me', undefined, { token: tablet.access_token });
    expect(me.body.identities).toEqual([
      { provider: 'apple', email_hint: 's***@example.com' },
      { provider: 'google', email_hint: 'S***@Example.com' },
    ]);
  });

  it('lists one session for each device and ends the one that is revoked', async () => {
    const server = await startTestServer();
    await server.signIn('sara', 'phone');
    const phone = await server.signIn('sara', 'phone');
    const stranger = await server.signIn('reza', 'phone');
    server.now += 1000;
    const tablet = await server.signIn('sara', 'tablet');
    const list = (token: string) => server.call('GET', '/v1/me/sessions', undefined, { token });
    expect((await list(phone.access_token)).body.items).toEqual([
      {
        id: phone.session_id,
        current: true,
        last_seen_at: '2026-03-01T08:00:00.000Z',
        device: { platform: 'android', app_version: '1.0.0' },
      },
      expect.objectContaining({ id: tablet.session_id, current: false }),
    ]);
    const revoke = (id: string) =>
      server.call('DELETE', `/v1/me/sessions/${id}`, undefined, { token: phone.access_token });
    for (const id of [tablet.session_id, tablet.session_id, stranger.session_id, 'a%2Fb']) {
      expect((await revoke(id)).status).toBe(204);
    }
    expect((await list(tablet.access_token)).status).toBe(401);
    expect((await list(stranger.access_token)).body.items).toHaveLength(1);
  });

  it('is deleted with everything, and confirmed again when the reply got lost', async () => {
    const server = await startTestServer();
    const phone = await server.signIn('sara', 'phone');
    const tablet = await server.signIn('sara', 'tablet');
    const remove = (token: string) => server.call('DELETE', '/v1/me', undefined, { token });
    expect((await remove(phone.access_token)).status).toBe(204);
    expect((await remove(tablet.access_token)).status).toBe(401);
    expect((await remove(phone.access_token)).status).toBe(204);
    // The access token may have run out before the person tries again.
    server.now += 60 * 60_000;
    const renewed = await server.call('POST', '/v1/auth/refresh', {
      refresh_token: phone.refresh_token,
    });
    const { access_token: token } = renewed.body;
    expect((await server.call('GET', '/v1/me', undefined, { token })).status).toBe(401);
    expect((await remove(token)).status).toBe(204);
    const again = await server.signIn('sara', 'phone');
    expect(again.user).not.toEqual(phone.user);
  });

  it('takes along every row that names its person', () => {
    const db = openMemoryDatabase();
    migrate(db, SERVER_MIGRATIONS);
    const tables = db.all<{ name: string }>("SELECT name FROM sqlite_schema WHERE type = 'table'");
    for (const { name } of tables) {
      const columns = db.all<{ name: string }>(`PRAGMA table_info(${name})`);
      if (!columns.some((column) => column.name === 'user_id')) continue;
      expect(db.all(`PRAGMA foreign_key_list(${name})`), name).toContainEqual(
        expect.objectContaining({ table: 'users', from: 'user_id', on_delete: 'CASCADE' }),
      );
    }
    db.close();
  });
});
