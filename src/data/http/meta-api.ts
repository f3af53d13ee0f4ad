import type { HttpClient } from './client';

export type MetaApi = { serverVersion: () => Promise<{ version: string }> };

export const createMetaApi = (http: HttpClient): MetaApi => ({
  serverVersion: () => http.request({ method: 'GET', path: '/v1/version' }),
});
