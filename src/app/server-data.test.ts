import { expect, it } from 'vitest';
import { createObservableStore } from '@/platform/observable';
import { createServerData } from './server-data';
import type { AuthState } from './services/state';

it("forgets one person's replies before another one sees the screen", () => {
  const authStore = createObservableStore<AuthState>({ status: 'signed_in', userId: 'anna' });
  const cache = createServerData({ authStore });
  const key = ['referrals', 'stats'];
  cache.setQueryData(key, { joined: 3 });
  authStore.setState({ status: 'signed_in', userId: 'anna' }, true);
  expect(cache.getQueryData(key)).toEqual({ joined: 3 });
  authStore.setState({ status: 'signed_out', revoked: true }, true);
  expect(cache.getQueryData(key)).toBeUndefined();
  cache.setQueryData(key, { joined: 1 });
  authStore.setState({ status: 'signed_in', userId: 'berta' }, true);
  expect(cache.getQueryData(key)).toBeUndefined();
});
