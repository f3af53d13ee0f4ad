import { isIP } from 'node:net';
import { isSupportedCountry } from 'libphonenumber-js/mobile';
import { deployment } from '@/platform/deployment';
import { hasClientIds, readDeploymentSettings, readList } from '@/platform/deployment/settings';
import type { SendCode } from './accounts/codes';
import type { ClientIds } from './accounts/identity-tokens';
import { type ModelService, readModelService } from './ai/settings';
import { type CareCallTeam, readTeam } from './care-calls/settings';
import type { Limits } from './http/rate-limit';
import { isLoopback, type LocalAccounts } from './local-accounts/loopback';

export type Settings = {
  /** Holds the database and the keys; made at the first start. */
  dataDir: string;
  /** The built application; without it only the API answers. */
  appDir?: string;
  /** Any free one when absent or 0. */
  port?: number;
  host?: string;
  /** Accepts the accounts of its own account page, where a name is all it takes to sign in. */
  local?: LocalAccounts;
  /** The applications whose Google and Apple sign-ins are accepted. */
  clientIds?: Partial<ClientIds>;
  /** The https origin under which people reach this server. */
  publicUrl?: string;
  /** The proxies whose word on a visitor's address is taken. */
  trustProxy?: string[];
  /** The visitors' country, two letters, where it is known. */
  country?: string;
  /** Switches the nutrition targets on for everybody who signs in. */
  nutritionTargets?: boolean;
  /** Sends one-time codes; in local mode they go to a file of the data folder. */
  sendCode?: SendCode;
  /** Who has taken on the care calls; without anybody, none is offered. */
  careCalls?: CareCallTeam;
  /** Without it nothing that needs a model is offered. */
  ai?: ModelService;
  /** Without it the server calls no other machine. */
  callsOut?: boolean;
  /** What one account may store; there is a default. */
  accountBytes?: number;
  limits?: Partial<Limits>;
};

const DEFAULT_HOST = '127.0.0.1';

/** The settings of the program, from its environment. Throws for one that cannot be meant. */
export const readSettings = (env: NodeJS.ProcessEnv): Settings => ({
  dataDir: env.DATA_DIR || 'data',
  appDir: env.APP_DIR ?? 'dist/app',
  port: readPort(env.PORT || '4173'),
  host: env.HOST || DEFAULT_HOST,
  local: readLocalAccounts(env),
  ...readDeploymentSettings(env),
  trustProxy: readList(env.TRUST_PROXY).map(readProxy),
  country: env.COUNTRY ? readCountry(env.COUNTRY) : undefined,
  careCalls: readTeam(env),
  ai: readModelService(env),
  nutritionTargets: readSwitch(env, 'NUTRITION_TARGETS', false),
  callsOut: readSwitch(env, 'CALLS_OUT', true),
  accountBytes: readMegabytes(env, 'ACCOUNT_MB'),
});

/** The address that this server gives to others as its own. */
export const publicOrigin = ({ publicUrl }: Settings): string =>
  publicUrl ?? `https://${deployment.webDomain}`;

/** "auto" is what the npm scripts say: on as long as nothing shows that others can reach the server. */
const readLocalAccounts = (env: NodeJS.ProcessEnv): LocalAccounts => {
  if (env.LOCAL_ACCOUNTS !== 'auto') return readSwitch(env, 'LOCAL_ACCOUNTS', false);
  const isDeployed = hasClientIds(readDeploymentSettings(env)) || env.PUBLIC_URL || env.TRUST_PROXY;
  return !isDeployed && isLoopback(env.HOST || DEFAULT_HOST) && 'loopback';
};

const readPort = (text: string): number => {
  if (!/^\d+$/.test(text) || Number(text) > 65_535)
    throw new Error('PORT must be a number up to 65535');
  return Number(text);
};

/** Never a guess: "false" must not switch anything on. */
const readSwitch = (env: NodeJS.ProcessEnv, name: string, byDefault: boolean): boolean => {
  const text = env[name];
  if (!text) return byDefault;
  if (text !== '0' && text !== '1') throw new Error(`${name} must be 0 or 1`);
  return text === '1';
};

const readMegabytes = (env: NodeJS.ProcessEnv, name: string): number | undefined => {
  const text = env[name];
  if (!text) return undefined;
  if (!/^[1-9]\d{0,6}$/.test(text)) throw new Error(`${name} must be a whole number above 0`);
  return Number(text) * 1024 * 1024;
};

const readCountry = (text: string): string => {
  const code = text.toUpperCase();
  if (!isSupportedCountry(code)) throw new Error('COUNTRY must be two letters, like DE');
  return code;
};

const readProxy = (text: string): string => {
  const [address = '', bits, ...rest] = text.split('/');
  const most = { 0: 0, 4: 32, 6: 128 }[isIP(address)] ?? 0;
  const isRange = bits === undefined || (/^[1-9]\d*$/.test(bits) && Number(bits) <= most);
  if (!most || !isRange || rest.length > 0)
    throw new Error('TRUST_PROXY must list addresses or ranges, like 127.0.0.1,10.0.0.0/8');
  return text;
};
