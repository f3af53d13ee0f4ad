import type { FastifyRequest } from 'fastify';
import { invalidRequest, Problem } from './problem';

/** Far above any document; parsing brackets without end takes seconds. */
const MAX_DEPTH = 64;
const [QUOTE, BACKSLASH, OPEN_LIST, CLOSE_LIST, OPEN_OBJECT, CLOSE_OBJECT] = Buffer.from('"\\[]{}');

/**
 * The parsed body, undefined when there is none. A member named `__proto__` stays an ordinary one, so
 * that it can refuse a single operation in place of the whole push.
 */
export const parseJsonBody = ({ headers }: FastifyRequest, bytes: Buffer): unknown => {
  if (bytes.byteLength === 0) return undefined;
  // A page of another site can send a form or plain text without asking, but not JSON.
  if (!/^application\/json\b/i.test(headers['content-type'] ?? '')) {
    throw new Problem(415, 'errors.validation');
  }
  if (isTooDeep(bytes)) throw invalidRequest('body');
  try {
    return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
  } catch {
    throw invalidRequest('body');
  }
};

const isTooDeep = (bytes: Buffer): boolean => {
  let depth = 0;
  let inText = false;
  for (let at = 0; at < bytes.length && depth <= MAX_DEPTH; at += 1) {
    const byte = bytes[at];
    if (byte === QUOTE) inText = !inText;
    else if (inText) at += byte === BACKSLASH ? 1 : 0;
    else if (byte === OPEN_LIST || byte === OPEN_OBJECT) depth += 1;
    else if (byte === CLOSE_LIST || byte === CLOSE_OBJECT) depth -= 1;
  }
  return depth > MAX_DEPTH;
};
