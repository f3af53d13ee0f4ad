import { QueryClient } from '@tanstack/react-query';
import type { AppServices } from './services';
import type { AuthState } from './services/state';

/**
 * The server's replies that screens show, kept while they are fresh. They belong to whoever is signed
 * in and go with them, however the session ended.
 */
export const createServerData = ({ authStore }: Pick<AppServices, 'authStore'>): QueryClient => {
  const client = new QueryClient({
    defaultOptions: {
      // Without a connection a request fails and the screen says so; it would wait unseen otherwise.
      queries: {
        retry: 1,
        staleTime: 30_000,
        networkMode: 'always',
        refetchOnReconnect: true,
      },
      mutations: { networkMode: 'always' },
    },
  });
  authStore.subscribe((now, before) => {
    if (userOf(now) !== userOf(before)) client.clear();
  });
  return client;
};

const userOf = (auth: AuthState): string | null =>
  auth.status === 'signed_in' ? auth.userId : null;
