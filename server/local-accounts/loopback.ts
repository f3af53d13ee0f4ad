import type { FastifyRequest } from 'fastify';

/** On for everybody, off, or on for those who ask from this machine and through no proxy. */
export type LocalAccounts = boolean | 'loopback';

const LOOPBACK = /^(([\w-]+\.)*localhost|127(\.\d{1,3}){3}|\[::1\])(:\d+)?$/i;
const PROXY_HEADER = /^(forwarded|via|x-forwarded-.*)$/;

/** Whether a name or address, with or without a port, means this machine. */
export const isLoopback = (host: string): boolean => host === '::1' || LOOPBACK.test(host);

/** Whether a local token may be given or taken in this request. */
export const allowsLocalAccounts = (
  local: LocalAccounts | undefined,
  { headers }: FastifyRequest,
): boolean =>
  local === 'loopback'
    ? isLoopback(headers.host ?? '') &&
      !Object.keys(headers).some((name) => PROXY_HEADER.test(name))
    : local === true;
