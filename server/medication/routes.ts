import type { Subject } from '../context';
import { createTaggedReply } from '../http/tagged';
import { medicationCatalog } from './catalog';

export const medicationRoutes: Subject = async (app) => {
  app.get(
    '/v1/catalog/medications',
    { config: { access: 'open' } },
    createTaggedReply(medicationCatalog),
  );
};
