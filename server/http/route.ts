import type { IncomingHttpHeaders } from 'node:http';
import type { LimitName } from './rate-limit';

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

export type ApiRequest = {
  method: string;
  path: string;
  /** The named parts of the path, decoded. */
  params: Readonly<Record<string, string>>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** The peer's address, for limits only. */
  address: string;
  bytes: Buffer;
  /** The parsed JSON body; undefined when there was none. */
  body: unknown;
};

export type ApiReply = {
  status?: number;
  /** Sent as JSON; a reply without it has no body. */
  body?: unknown;
  /** Sent as it stands, under the content type of `headers`. */
  text?: string;
  headers?: Readonly<Record<string, string>>;
};

export type Route = {
  method: Method;
  /** Segments that begin with ":" are parameters ("/v1/me/sessions/:id"). */
  path: string;
  limit: LimitName;
  maxBodyBytes?: number;
  handle: (request: ApiRequest) => ApiReply | Promise<ApiReply>;
};

export type Match = { route: Route; params: Record<string, string> };

export type Router = {
  match: (method: string, path: string) => Match | null;
  /** The methods that the path knows, for the answer to a wrong one. */
  methods: (path: string) => Method[];
};

export const createRouter = (routes: readonly Route[]): Router => {
  const table = routes.map((route) => ({ route, pattern: route.path.split('/') }));
  const matches = (path: string): Match[] => {
    const parts = path.split('/');
    return table.flatMap(({ route, pattern }) => {
      const params = readParams(pattern, parts);
      return params ? [{ route, params }] : [];
    });
  };
  return {
    match: (method, path) => matches(path).find(({ route }) => route.method === method) ?? null,
    methods: (path) => matches(path).map(({ route }) => route.method),
  };
};

const readParams = (
  pattern: readonly string[],
  parts: readonly string[],
): Record<string, string> | null => {
  if (pattern.length !== parts.length) return null;
  const params: Record<string, string> = {};
  for (const [index, wanted] of pattern.entries()) {
    const part = parts[index] as string;
    if (wanted.startsWith(':')) {
      try {
        params[wanted.slice(1)] = decodeURIComponent(part);
      } catch {
        return null;
      }
    } else if (wanted !== part) return null;
  }
  return params;
};
