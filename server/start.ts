import http from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import type { Database } from '@/data/database';
import { createUuidV7Generator } from '@/data/ids';
import { type RandomBytes, secureRandomBytes } from '@/platform/random';
import { type Clock, systemClock } from '@/platform/time';
import { readSceneScripts } from '@/ui/scene3d/build/scene-scripts';
import { accountRoutes } from './accounts/account-routes';
import { noCodes, writeCodesTo } from './accounts/code-messages';
import { createCodes, forgetOldCodes, type SendCode } from './accounts/codes';
import { type ClientIds, createIdentityTokens } from './accounts/identity-tokens';
import { createSessions, forgetExpiredSessions } from './accounts/sessions';
import { signInRoutes } from './accounts/sign-in-routes';
import { createSignedIn } from './accounts/signed-in';
import { findOrCreateUser, forgetDeletedUsers } from './accounts/users';
import { createAppFiles } from './http/app-files';
import { securityHeaders } from './http/headers';
import { createListener } from './http/listener';
import { createRateLimiter, DEFAULT_LIMITS, type Limits } from './http/rate-limit';
import { createRouter, type Route } from './http/route';
import { localAccountRoutes } from './local-accounts/routes';
import { medicationRoutes } from './medication/routes';
import { metaRoutes } from './meta/routes';
import { referralRoutes } from './referrals/routes';
import { forgetOldAnswers } from './storage/answers';
import { loadKeys } from './storage/keys';
import { openStorage } from './storage/open';
import { syncRoutes } from './sync/routes';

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
  /** The applications whose Google and Apple sign-ins are accepted. */
  clientIds?: Partial<ClientIds>;
  /** The visitors' country, two letters, where it is known. */
  country?: string;
  /** Sends one-time codes; in local mode they go to a file of the data folder. */
  sendCode?: SendCode;
  limits?: Partial<Limits>;
  clock?: Clock;
  randomBytes?: RandomBytes;
  fetch?: typeof fetch;
  onFailure?: (where: string, error: unknown) => void;
};

export type RunningServer = { url: string; close: () => Promise<void> };

/** How many ports after a taken one are tried. */
const PORT_ATTEMPTS = 10;
const CLEANUP_EVERY_MS = 60 * 60_000;

export const startServer = async (options: ServerOptions): Promise<RunningServer> => {
  const { appDir, port = 0, host = '127.0.0.1', clock = systemClock } = options;
  const appFiles = appDir ? createAppFiles(appDir) : null;
  await appFiles?.prepare();
  const db = openStorage(options.dataDir);
  removeExpired(db, clock);
  const cleanup = setInterval(() => removeExpired(db, clock), CLEANUP_EVERY_MS);
  const server = http.createServer(
    createListener({
      router: createRouter(createRoutes(db, clock, options)),
      limiter: createRateLimiter({ ...DEFAULT_LIMITS, ...options.limits }, clock),
      appFiles,
      headers: securityHeaders(appDir ? readSceneScripts(appDir) : []),
      onFailure: options.onFailure ?? (() => {}),
    }),
  );
  // Longer than a browser keeps an idle connection, so that it is never closed under a request.
  server.keepAliveTimeout = 65_000;
  const address = await listen(server, host, port);
  return {
    url: `http://${reachableName(host)}:${address.port}`,
    close: async () => {
      clearInterval(cleanup);
      const closed = new Promise((resolve) => server.close(resolve));
      server.closeAllConnections();
      await closed;
      db.close();
    },
  };
};

const createRoutes = (db: Database, clock: Clock, options: ServerOptions): Route[] => {
  const { dataDir, local = false, clientIds, country = null } = options;
  const { randomBytes = secureRandomBytes } = options;
  const newId = createUuidV7Generator(clock, randomBytes);
  const { secret, localIdentity } = loadKeys(dataDir, randomBytes);
  const sessions = createSessions({ db, clock, randomBytes, newId, secret });
  const signedIn = createSignedIn(sessions);
  const sendCode =
    options.sendCode ?? (local ? writeCodesTo(path.join(dataDir, 'messages.txt')) : noCodes);
  return [
    ...metaRoutes,
    ...medicationRoutes,
    ...signInRoutes({
      sessions,
      codes: createCodes({ db, clock, randomBytes, newId, secret, sendCode }),
      identityTokens: createIdentityTokens({
        clock,
        fetch: options.fetch ?? fetch,
        clientIds: { google: [], apple: [], ...clientIds },
        localKey: local ? localIdentity.publicKey : null,
      }),
      findOrCreateUser: (identity) => findOrCreateUser({ db, newId }, identity),
      country,
    }),
    ...(local ? localAccountRoutes({ privateKey: localIdentity.privateKey, clock }) : []),
    ...accountRoutes({ db, clock, sessions, signedIn }),
    ...syncRoutes({ db, clock, signedIn }),
    ...referralRoutes({ db, randomBytes, signedIn, local }),
  ];
};

const removeExpired = (db: Database, clock: Clock) => {
  const now = clock().getTime();
  forgetOldAnswers(db, now);
  forgetOldCodes(db, now);
  forgetExpiredSessions(db, now);
  forgetDeletedUsers(db, now);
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
