import { version } from '../../package.json';
import type { Subject } from '../context';

export const metaRoutes: Subject = async (app) => {
  app.get('/v1/version', { config: { access: 'open' } }, () => ({ version }));
};
