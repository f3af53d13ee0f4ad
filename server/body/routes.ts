/*
 * Serves the body parameters, wrapped in `params`, at one open route whose handler is made at
 * registration.
 */
import type { Subject } from '../context';
import { createTaggedReply } from '../http/tagged';
import { BODY_PARAMS } from './params';

export const bodyRoutes: Subject = async (app) => {
  app.get(
    '/v1/catalog/body-params',
    { config: { access: 'open' } },
    createTaggedReply({ params: BODY_PARAMS }),
  );
};
