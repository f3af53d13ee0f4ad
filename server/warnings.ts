import fs from 'node:fs';
import path from 'node:path';
import { deploymentOf } from '@/platform/deployment';
import { DEPLOYMENT_FILE } from '@/platform/deployment/settings';
import { isLoopback } from './local-accounts/loopback';
import type { Settings } from './settings';

/** Settings that do little by themselves, each with those of which it needs one. */
const HALVES: Readonly<Record<string, readonly string[]>> = {
  GOOGLE_CLIENT_IDS: ['PUBLIC_URL'],
  APPLE_CLIENT_IDS: ['PUBLIC_URL'],
  AI_BASE_URL: ['AI_MODEL', 'AI_VISION_MODEL'],
  AI_API_KEY: ['AI_BASE_URL'],
  CARE_CALL_URL: ['CARE_CALL_MAKERS'],
  CARE_CALL_MAKERS: ['CARE_CALL_URL'],
  CARE_CALL_TOKEN: ['CARE_CALL_URL'],
};

/** Settings that are of use only while the server may call other machines. */
const CALLING_OUT = ['GOOGLE_CLIENT_IDS', 'APPLE_CLIENT_IDS', 'AI_BASE_URL', 'CARE_CALL_URL'];

/** What whoever starts the server must know about its settings. */
export const listWarnings = (env: NodeJS.ProcessEnv, settings: Settings): string[] => {
  const { local, clientIds, publicUrl, trustProxy, callsOut } = settings;
  const warnings = Object.entries(HALVES)
    .filter(([name, needed]) => env[name] && !needed.some((each) => env[each]))
    .map(([name, needed]) => `${name} needs ${needed.join(' or ')} too.`);
  if (local === true) {
    warnings.push(
      'LOCAL_ACCOUNTS=1: whoever reaches this server can read or delete a local account by typing its name.',
    );
  } else if (!local && !clientIds?.google?.length && !clientIds?.apple?.length) {
    warnings.push(
      'nobody can sign in: local accounts are off, and neither GOOGLE_CLIENT_IDS nor APPLE_CLIENT_IDS is set.',
    );
  }
  // A public address is always reached through a proxy, since this server speaks no https.
  if (publicUrl && !trustProxy?.length) {
    warnings.push(
      'without TRUST_PROXY all visitors count as one, and a single one can use up the limits of all.',
    );
  }
  const cutOff = CALLING_OUT.filter((name) => isElsewhere(env[name]));
  if (!callsOut && cutOff.length > 0) {
    warnings.push(`CALLS_OUT=0 keeps the server from the machines that ${cutOff.join(', ')} need.`);
  }
  if (!isBuiltFor(settings)) {
    warnings.push(
      'the application was built with another PUBLIC_URL or other client ids, so signing in may fail. Build it with the settings of the server.',
    );
  }
  return warnings;
};

/** Client ids belong to providers on other machines. */
const isElsewhere = (setting = ''): boolean =>
  setting !== '' && !isLoopback(URL.parse(setting)?.host ?? '');

const isBuiltFor = ({ appDir, publicUrl, clientIds }: Settings): boolean => {
  const file = appDir && path.join(appDir, DEPLOYMENT_FILE);
  if (!file || !fs.existsSync(file)) return true;
  const { google = [], apple = [] } = clientIds ?? {};
  const own = deploymentOf({ publicUrl, clientIds: { google, apple } });
  const built = deploymentOf(JSON.parse(fs.readFileSync(file, 'utf8')));
  return JSON.stringify(own) === JSON.stringify(built);
};
