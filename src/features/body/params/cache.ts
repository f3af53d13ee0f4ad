/*
 * Connects the body parameters to the store of released documents. A refresh asks for a newer
 * document, and a read parses the stored one afresh, so a stored answer that fails the parser
 * reads as null.
 */
import type { Database } from '@/data/database';
import { isObject } from '@/data/json';
import {
  type RefreshStatus,
  type ReleaseContext,
  type ReleasedDocument,
  readReleased,
  refreshReleased,
} from '@/data/released-document';
import { type BodySeed, parseBodyParamsResponse } from './parse';

export const BODY_PARAMS_PATH = '/v1/catalog/body-params';

/** Null until the server has sent a whole, reviewed document: there are no built-in values. */
export const readReleasedBodySeed = (db: Database): BodySeed | null =>
  parseBodyParamsResponse(readReleased(db, BODY_PARAMS));

export const refreshBodyParams = async (
  context: ReleaseContext,
  force = false,
): Promise<RefreshStatus> => {
  const status = await refreshReleased(context, BODY_PARAMS, force);
  if (status !== 'updated') return status;
  // An updated answer may still carry `params: null`, by which the server withdraws the document.
  // Callers are told `absent` then, as for a document that was not found.
  const answer = readReleased(context.db, BODY_PARAMS);
  return isObject(answer) && (answer.params ?? null) !== null ? 'updated' : 'absent';
};

const BODY_PARAMS: ReleasedDocument = {
  table: 'body_params_cache',
  path: BODY_PARAMS_PATH,
  notFound: 'absent',
};
