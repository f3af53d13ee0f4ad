/*
 * Serves the badge catalogue at one open GET route, through a handler made once at registration.
 */
import type { Subject } from '../context';
import { createTaggedReply } from '../http/tagged';
import { badgeCatalog } from './catalog';

export const badgeRoutes: Subject = async (app) => {
  app.get('/v1/catalog/badges', { config: { access: 'open' } }, createTaggedReply(badgeCatalog));
};
