import { version } from '../../package.json';
import type { Route } from '../http/route';

export const metaRoutes: readonly Route[] = [
  { method: 'GET', path: '/v1/version', limit: 'open', handle: () => ({ body: { version } }) },
];
