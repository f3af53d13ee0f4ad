import { expect, it } from 'vitest';
import type { PullReply } from '@/data/sync';
import { startTestServer } from '../../server/test-server';
import { fillSampleAccount, SAMPLE_NAME } from './account';

it('fills the sample account once', async () => {
  const server = await startTestServer({ clock: () => new Date() });
  expect(await fillSampleAccount(server.url)).toBe('filled');
  expect(await fillSampleAccount(server.url)).toBe('kept');

  const { access_token: token } = await server.signIn(SAMPLE_NAME);
  const { body } = await server.call('GET', '/v1/sync/pull?limit=200', undefined, { token });
  expect(body as PullReply).toMatchObject({ has_more: true });
}, 120_000);
