import type { Route } from '../http/route';
import { createTaggedReply } from '../http/tagged';
import { medicationCatalog } from './catalog';

export const medicationRoutes: readonly Route[] = [
  {
    method: 'GET',
    path: '/v1/catalog/medications',
    limit: 'open',
    handle: createTaggedReply(medicationCatalog),
  },
];
