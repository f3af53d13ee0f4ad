import { createHash } from 'node:crypto';
import type { ApiReply, ApiRequest } from './route';

/** A document that changes with the server's version only: who has it already is told so. */
export const createTaggedReply = (document: unknown) => {
  const text = JSON.stringify(document);
  const tag = `"${createHash('sha256').update(text).digest('base64url').slice(0, 16)}"`;
  const headers = { ETag: tag, 'Cache-Control': 'no-cache' };
  return ({ headers: asked }: ApiRequest): ApiReply => {
    const known = asked['if-none-match']?.split(/\s*,\s*/).map((each) => each.replace(/^W\//, ''));
    return known?.includes(tag)
      ? { status: 304, headers }
      : { text, headers: { ...headers, 'Content-Type': 'application/json' } };
  };
};
