import type { FastifyRequest } from 'fastify';
import type { FastifyPluginAsyncZod } from 'fastify-type-provider-zod';
import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import type { RandomBytes } from '@/platform/random';
import type { Clock } from '@/platform/time';
import type { Caller, Sessions } from './accounts/sessions';
import type { Models } from './ai/models';
import type { Settings } from './settings';
import type { ServerKeys } from './storage/keys';

/** What every subject is given. */
export type Context = {
  settings: Settings;
  db: Database;
  clock: Clock;
  randomBytes: RandomBytes;
  newId: IdGenerator;
  /** For every call to another server. */
  fetch: typeof fetch;
  keys: ServerKeys;
  sessions: Sessions;
  models: Models;
  /** Who asks, or a 401. Ask again after every `await`: the account may be gone by then. */
  callerOf: (request: FastifyRequest) => Caller;
  /** Told of failures of the server itself: never with a body or a token. */
  onFailure: (where: string, error: unknown) => void;
};

/** The routes of one subject. */
export type Subject = FastifyPluginAsyncZod<Context>;
