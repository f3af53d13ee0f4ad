import http from 'node:http';
import type { AddressInfo } from 'node:net';
import { type Clock, systemClock } from '@/platform/time';
import { createAppFiles } from './http/app-files';
import { createListener } from './http/listener';
import { createRateLimiter, DEFAULT_LIMITS, type Limits } from './http/rate-limit';
import { createRouter } from './http/route';

export type ServerOptions = {
  /** Holds the database and the keys; made at the first start. */
  dataDir: string;
  /** The built application; without it only the API answers. */
  appDir?: string;
  /** The port to begin with; any free one when absent. */
  port?: number;
  host?: string;
  /** Accepts the accounts of its own account page, where a name is all it takes to sign in. */
  local?: boolean;
  clock?: Clock;
  limits?: Partial<Limits>;
  onFailure?: (where: string, error: unknown) => void;
};

export type RunningServer = { url: string; close: () => Promise<void> };

/** How many ports after a taken one are tried. */
const PORT_ATTEMPTS = 10;

export const startServer = async (options: ServerOptions): Promise<RunningServer> => {
  const { appDir, port = 0, host = '127.0.0.1', clock = systemClock } = options;
  const appFiles = appDir ? createAppFiles(appDir) : null;
  await appFiles?.prepare();
  const server = http.createServer(
    createListener({
      router: createRouter([]),
      limiter: createRateLimiter({ ...DEFAULT_LIMITS, ...options.limits }, clock),
      appFiles,
      onFailure: options.onFailure ?? (() => {}),
    }),
  );
  // Longer than a browser keeps an idle connection, so that it is never closed under a request.
  server.keepAliveTimeout = 65_000;
  const address = await listen(server, host, port);
  return {
    url: `http://${reachableName(host)}:${address.port}`,
    close: async () => {
      const closed = new Promise((resolve) => server.close(resolve));
      server.closeAllConnections();
      await closed;
    },
  };
};

/** A server on every interface is reached on this machine by the usual name. */
const reachableName = (host: string): string => {
  if (host === '0.0.0.0' || host === '::') return 'localhost';
  return host.includes(':') ? `[${host}]` : host;
};

const listen = async (server: http.Server, host: string, first: number): Promise<AddressInfo> => {
  for (let attempt = 0; ; attempt += 1) {
    try {
      await new Promise<void>((resolve, reject) => {
        server.once('error', reject);
        server.listen(first === 0 ? 0 : first + attempt, host, () => {
          server.off('error', reject);
          resolve();
        });
      });
      return server.address() as AddressInfo;
    } catch (error) {
      const taken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
      if (!taken || first === 0 || attempt >= PORT_ATTEMPTS) throw error;
    }
  }
};
