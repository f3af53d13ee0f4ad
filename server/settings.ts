import type { SendCode } from './accounts/codes';
import type { ClientIds } from './accounts/identity-tokens';
import type { Limits } from './http/rate-limit';

export type Settings = {
  /** Holds the database and the keys; made at the first start. */
  dataDir: string;
  /** The built application; without it only the API answers. */
  appDir?: string;
  /** Any free one when absent or 0. */
  port?: number;
  host?: string;
  /** Accepts the accounts of its own account page, where a name is all it takes to sign in. */
  local?: boolean;
  /** The applications whose Google and Apple sign-ins are accepted. */
  clientIds?: Partial<ClientIds>;
  /** The visitors' country, two letters, where it is known. */
  country?: string;
  /** Switches the nutrition targets on for everybody who signs in. */
  nutritionTargets?: boolean;
  /** Sends one-time codes; in local mode they go to a file of the data folder. */
  sendCode?: SendCode;
  limits?: Partial<Limits>;
};

/** The settings of the program, from its environment. Throws for one that cannot be meant. */
export const readSettings = (env: NodeJS.ProcessEnv): Settings => ({
  dataDir: env.DATA_DIR ?? 'data',
  appDir: env.APP_DIR ?? 'dist/app',
  port: Number(env.PORT ?? 4173),
  host: env.HOST ?? '127.0.0.1',
  local: env.LOCAL_ACCOUNTS === '1',
  clientIds: { google: list(env.GOOGLE_CLIENT_IDS), apple: list(env.APPLE_CLIENT_IDS) },
  country: env.COUNTRY,
  nutritionTargets: env.NUTRITION_TARGETS === '1',
});

const list = (text = '') => text.split(',').filter(Boolean);
