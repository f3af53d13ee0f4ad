/*
 * Brings the server up and gives back its address and the way to stop it. startServer opens the
 * storage, builds the one context that the subjects share, registers them and only then listens. A
 * failure after the storage is open runs whatever close has become by then, so the database does
 * not stay open. Where the cause is known, the error names the setting to change.
 */
import fs from 'node:fs';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import type { Database } from '@/data/database';
import type { OpenHandle } from '@/data/database/handle';
import { createUuidV7Generator } from '@/data/ids';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { createSessions, signInFirst } from './accounts/sessions';
import { createModels } from './ai/models';
import type { Context } from './context';
import { createApp } from './http/app';
import { endable } from './http/endable';
import { fetchOnOwnMachine } from './http/own-machine';
import type { Settings } from './settings';
import { keepRemovingExpired } from './storage/expired';
import { loadKeys } from './storage/keys';
import { openStorage } from './storage/open';
import { SUBJECTS } from './subjects';

export type ServerOptions = Settings &
  Partial<Pick<Context, 'clock' | 'randomBytes' | 'fetch' | 'onFailure'>> & {
    onWarning?: (warning: string) => void;
  };

export type RunningServer = { url: string; close: () => Promise<void> };

export const startServer = async (options: ServerOptions): Promise<RunningServer> => {
  const { port = 0, host = '127.0.0.1', dataDir, appDir } = options;
  // Comes before the storage is opened, so a failure here leaves nothing to close.
  if (appDir && !fs.existsSync(path.join(appDir, 'index.html'))) {
    throw new Error(`APP_DIR: there is no built application in ${appDir}`);
  }
  const db = openData(dataDir);
  // Until the app and the timer exist, the database is all there is to close; the assignment below
  // replaces this.
  let close = async () => db.close();
  try {
    const context = createContext(db, options);
    const app = await createApp(context);
    const stopRemoving = keepRemovingExpired(context);
    close = async () => {
      // The database goes last, since the hourly removal, running requests and the models may use
      // it until they are stopped.
      stopRemoving();
      await app.close();
      context.models.abort();
      db.close();
    };
    for (const subject of SUBJECTS) app.register(subject, context);
    await app.listen({ port, host });
    // With port 0 the system picks a free port, so the real one is read from the socket and not
    // from the options.
    const address = app.server.address() as AddressInfo;
    return { url: `http://${reachableName(host)}:${address.port}`, close };
  } catch (error) {
    await close();
    throw describeListening(error as NodeJS.ErrnoException, host, port);
  }
};

const openData = (dataDir: string): OpenHandle => {
  try {
    return openStorage(dataDir);
  } catch (error) {
    throw new Error(`DATA_DIR: ${dataDir} cannot be used: ${(error as Error).message}`, {
      cause: error,
    });
  }
};

/** Names the setting that kept the server from listening; any other failure stays what it is. */
const describeListening = (error: NodeJS.ErrnoException, host: string, port: number): Error => {
  if (error.code === 'EADDRINUSE') {
    // Never the next free one: a browser keeps its data by address, and would show none there.
    return new Error(
      `port ${port} is taken. Stop what runs there, or choose another with PORT; ` +
        'a browser keeps its entries for each port apart.',
    );
  }
  // A host name that cannot be resolved fails at getaddrinfo, before listen is tried, and is a
  // matter of HOST too.
  if (error.syscall !== 'listen' && error.syscall !== 'getaddrinfo') return error;
  if (error.code === 'EACCES') return new Error(`PORT: ${port} is not allowed to this user`);
  return new Error(`HOST: ${host} is no address of this machine (${error.code})`);
};

const KEYS_LOST =
  'keys.json was lost, and a new one made: closed phones get no reminders until they are opened. ' +
  'If you still have the old one, stop the server and put it back at once.';

const createContext = (db: Database, options: ServerOptions): Context => {
  const { clock = systemClock, randomBytes = secureRandomBytes } = options;
  // An absent callsOut counts as off here, while readSettings turns it on by default: a caller
  // that builds its own options has to ask for calls to other machines.
  const fetch = endable(options.fetch ?? (options.callsOut ? globalThis.fetch : fetchOnOwnMachine));
  const { onFailure = () => {}, onWarning = () => {} } = options;
  const newId = createUuidV7Generator(clock, randomBytes);
  // Runs when loadKeys had to make a push key. That is also so at the very first start, where
  // wakeups is still empty and there is nobody to warn about.
  const keys = loadKeys(options.dataDir, randomBytes, () => {
    if (db.all('SELECT 1 FROM wakeups LIMIT 1').length > 0) onWarning(KEYS_LOST);
  });
  const sessions = createSessions({ db, clock, randomBytes, newId, secret: keys.secret });
  return {
    settings: options,
    db,
    clock,
    randomBytes,
    newId,
    fetch,
    keys,
    sessions,
    models: createModels({ service: options.ai, db, clock, fetch, onFailure }),
    // Throws instead of returning nothing, so handlers can use the caller unchecked. A deleted
    // account gets through only on routes whose config sets afterDeletion.
    callerOf: ({ headers, routeOptions }) => {
      const caller = sessions.authenticate(headers.authorization);
      if (!caller || (caller.deleted && !routeOptions.config.afterDeletion)) throw signInFirst();
      return caller;
    },
    onFailure,
  };
};

/** A server on every interface is reached on this machine by the usual name. */
const reachableName = (host: string): string => {
  if (host === '0.0.0.0' || host === '::') return 'localhost';
  return host.includes(':') ? `[${host}]` : host;
};
