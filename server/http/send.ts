import fs from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { pipeline } from 'node:stream/promises';
import { promisify } from 'node:util';
import zlib from 'node:zlib';
import type { AppFile, Encoding } from './app-files';
import type { Problem } from './problem';
import type { ApiReply } from './route';

const MIN_PACKED_BYTES = 1024;
const gzip = promisify(zlib.gzip);

export const sendReply = async (
  message: IncomingMessage,
  response: ServerResponse,
  reply: ApiReply,
) => {
  const headers: Record<string, string> = { 'Cache-Control': 'no-store', ...reply.headers };
  const text = reply.text ?? (reply.body === undefined ? '' : JSON.stringify(reply.body));
  if (reply.text === undefined && text) headers['Content-Type'] ??= 'application/json';
  let bytes: Buffer = Buffer.from(text);
  if (bytes.byteLength >= MIN_PACKED_BYTES && accepts(message, 'gzip')) {
    bytes = await gzip(bytes, { level: zlib.constants.Z_BEST_SPEED });
    headers['Content-Encoding'] = 'gzip';
  }
  headers.Vary = 'Accept-Encoding';
  const status = reply.status ?? (text ? 200 : 204);
  if (status !== 204 && status !== 304) headers['Content-Length'] = `${bytes.byteLength}`;
  response.writeHead(status, headers);
  response.end(message.method === 'HEAD' ? undefined : bytes);
};

export const sendProblem = (
  message: IncomingMessage,
  response: ServerResponse,
  { status, title, params, headers }: Problem,
) =>
  sendReply(message, response, {
    status,
    body: { title, status, params },
    headers: { 'Content-Type': 'application/problem+json', ...headers },
  });

export const sendFile = async (
  message: IncomingMessage,
  response: ServerResponse,
  file: AppFile,
) => {
  const encoding = (['br', 'gzip'] as const).find(
    (candidate) => file.packed.has(candidate) && accepts(message, candidate),
  );
  const tag = `"${file.tag}${encoding ? `-${encoding}` : ''}"`;
  const headers: Record<string, string> = {
    'Cache-Control': file.cacheControl,
    'Content-Type': file.type,
    ETag: tag,
  };
  if (file.packed.size > 0) headers.Vary = 'Accept-Encoding';
  else headers['Accept-Ranges'] = 'bytes';
  if (message.headers['if-none-match']?.split(/\s*,\s*/).includes(tag)) {
    response.writeHead(304, headers).end();
    return;
  }
  const packed = encoding && file.packed.get(encoding);
  if (packed) {
    headers['Content-Encoding'] = encoding;
    response.writeHead(200, { ...headers, 'Content-Length': packed.byteLength });
    response.end(message.method === 'HEAD' ? undefined : packed);
    return;
  }
  // Sound and video players ask for parts.
  const range = file.packed.size > 0 ? null : readRange(message.headers.range, file.size);
  if (range === 'outside') {
    response.writeHead(416, { ...headers, 'Content-Range': `bytes */${file.size}` }).end();
    return;
  }
  const { start, end } = range ?? { start: 0, end: file.size - 1 };
  if (range) headers['Content-Range'] = `bytes ${start}-${end}/${file.size}`;
  response.writeHead(range ? 206 : 200, { ...headers, 'Content-Length': end - start + 1 });
  if (message.method === 'HEAD' || file.size === 0) response.end();
  else await pipeline(fs.createReadStream(file.file, { start, end }), response);
};

const accepts = (message: IncomingMessage, encoding: Encoding): boolean =>
  `${message.headers['accept-encoding'] ?? ''}`
    .split(',')
    .some((part) => part.split(';')[0]?.trim() === encoding && !/;\s*q=0(\.0*)?\s*$/.test(part));

const readRange = (
  header: string | undefined,
  size: number,
): { start: number; end: number } | 'outside' | null => {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (first === undefined || last === undefined || (!first && !last)) return null;
  const start = first ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  return start > end || start >= size ? 'outside' : { start, end };
};
