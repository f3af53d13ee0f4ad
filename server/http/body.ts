import type { IncomingMessage } from 'node:http';
import { invalidRequest, Problem } from './problem';

export const MAX_BODY_BYTES = 64 * 1024;

/** Beyond this a sender is cut off in place of being told. */
const MAX_DRAINED_BYTES = 64 * 1024 * 1024;

/** The parsed JSON body, undefined when there is none. */
export const parseJsonBody = (message: IncomingMessage, bytes: Buffer): unknown => {
  if (bytes.byteLength === 0) return undefined;
  // A page of another site can send a form or plain text without asking, but not JSON.
  if (!/^application\/json\b/i.test(message.headers['content-type'] ?? '')) {
    throw new Problem(415, 'errors.validation');
  }
  try {
    return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
  } catch {
    throw invalidRequest('body');
  }
};

export const readBytes = async (message: IncomingMessage, maxBytes: number): Promise<Buffer> => {
  const chunks: Buffer[] = [];
  let size = 0;
  // Read to the end even when it is too much: a sender cut off in the middle of its upload would
  // see a lost connection, not the answer.
  for await (const chunk of message as AsyncIterable<Buffer>) {
    size += chunk.byteLength;
    if (size <= maxBytes) chunks.push(chunk);
    else chunks.length = 0;
    if (size > MAX_DRAINED_BYTES) break;
  }
  if (size > maxBytes) throw new Problem(413, 'errors.validation', { max_bytes: maxBytes });
  return Buffer.concat(chunks);
};
