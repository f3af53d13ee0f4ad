/*
 * Checks how environment variables become settings: when local accounts are on, which values are
 * refused, which combinations earn a warning, and what the build of the application takes from the
 * same variables. The cases feed readSettings a small environment and, for warnings, hand that
 * environment and the result on to listWarnings. One case goes through startServer instead, and
 * expects it to fail.
 */
import fs from 'node:fs';
import path from 'node:path';
import { expect, it } from 'vitest';
import { deploymentOf } from '@/platform/deployment';
import { DEPLOYMENT_FILE, readDeploymentSettings } from '@/platform/deployment/settings';
import { readSettings } from './settings';
import { startServer } from './start';
import { temporaryFolder } from './test-server';
import { listWarnings } from './warnings';

/**
 * A public address needs client ids or local accounts. Adding these lets a case fail for the value
 * under test and for nothing else.
 */
const IDS = { GOOGLE_CLIENT_IDS: 'ours' };

// With auto, a loopback host gives 'loopback', and so does an absent one, as the default is
// 127.0.0.1. Any sign of a deployment gives false, even on that default host: client ids, a public
// address or a proxy.
it.each([
  [undefined, {}, false],
  ['0', {}, false],
  ['1', { HOST: '0.0.0.0', PUBLIC_URL: 'https://a.example' }, true],
  ['auto', {}, 'loopback'],
  ['auto', { HOST: '::1' }, 'loopback'],
  ['auto', { HOST: '0.0.0.0' }, false],
  ['auto', { HOST: '192.168.1.5' }, false],
  ['auto', { APPLE_CLIENT_IDS: 'ours' }, false],
  ['auto', { PUBLIC_URL: 'https://a.example', ...IDS }, false],
  ['auto', { TRUST_PROXY: '127.0.0.1' }, false],
])('local accounts at %s with %o are %s', (LOCAL_ACCOUNTS, env, local) => {
  const settings = readSettings({ LOCAL_ACCOUNTS, ...env });
  expect(settings.local).toBe(local);
  // The warning belongs to a plain true; 'loopback' earns none, hence the strict comparison.
  expect(listWarnings(env, settings).join().includes('read or delete')).toBe(local === true);
});

it.each([
  ['PUBLIC_URL', 'http://a.example'],
  ['PUBLIC_URL', 'https://a.example/app'],
  ['PUBLIC_URL', 'a.example'],
  ['TRUST_PROXY', '1'],
  ['TRUST_PROXY', '10.0.0.0/33'],
  ['TRUST_PROXY', '::1/x'],
  ['PORT', 'eighty'],
  ['ACCOUNT_MB', '0'],
  ['COUNTRY', 'Germany'],
  ['COUNTRY', 'XX'],
  ['CALLS_OUT', 'false'],
  ['NUTRITION_TARGETS', 'yes'],
  ['LOCAL_ACCOUNTS', 'true'],
])('refuses %s=%s by name', (name, value) => {
  expect(() => readSettings({ [name]: value, ...IDS })).toThrow(name);
});

it.each([
  ['APP_DIR', { appDir: '/nowhere' }],
  ['DATA_DIR', { dataDir: '/dev/null' }],
  ['HOST', { host: '192.0.2.1' }],
])('does not start with an %s that cannot be used, and names it', async (name, wrong) => {
  // The wrong value is spread last, so in the DATA_DIR case it replaces the temporary folder.
  await expect(startServer({ dataDir: temporaryFolder(), ...wrong })).rejects.toThrow(name);
});

it('refuses a public address where nobody could sign in', () => {
  const PUBLIC_URL = 'https://a.example';
  // Under auto the public address itself counts as a deployment, so all three leave local accounts
  // off and nobody a way in.
  for (const LOCAL_ACCOUNTS of [undefined, '0', 'auto']) {
    expect(() => readSettings({ PUBLIC_URL, LOCAL_ACCOUNTS })).toThrow('GOOGLE_CLIENT_IDS');
  }
  expect(readSettings({ PUBLIC_URL, LOCAL_ACCOUNTS: '1' }).local).toBe(true);
});

it.each(['PUBLIC_URL', 'TRUST_PROXY', 'AI_MODEL', 'CARE_CALL_URL', 'CARE_CALL_MAKERS'])(
  'tells that %s is missing beside settings that need it',
  (missing) => {
    const whole = {
      APP_DIR: '',
      PUBLIC_URL: 'https://a.example',
      TRUST_PROXY: '127.0.0.1,10.0.0.0/8,::1/128',
      GOOGLE_CLIENT_IDS: 'ours',
      AI_BASE_URL: 'https://b.example',
      AI_API_KEY: 'key',
      AI_MODEL: 'model',
      CARE_CALL_URL: 'https://c.example',
      CARE_CALL_MAKERS: 'Acme',
    };
    const warningsFor = (env: typeof whole) => listWarnings(env, readSettings(env)).join();
    // The whole set has to be free of warnings first, or the next expectation could be met by one
    // that was there anyway.
    expect(warningsFor(whole)).toBe('');
    expect(warningsFor({ ...whole, [missing]: '' })).toContain(missing);
  },
);

it('tells which settings need what CALLS_OUT=0 forbids', () => {
  const env = {
    ...IDS,
    AI_BASE_URL: 'http://127.0.0.1:8080/v1',
    CARE_CALL_URL: 'https://a.example',
  };
  const warningsFor = (CALLS_OUT: string) => listWarnings(env, readSettings({ ...env, CALLS_OUT }));
  expect(warningsFor('1').join()).not.toContain('CALLS_OUT');
  expect(warningsFor('0').join()).toContain('that GOOGLE_CLIENT_IDS, CARE_CALL_URL need');
});

it('warns of an application that was built with other settings', () => {
  const env = {
    PUBLIC_URL: 'https://a.example',
    GOOGLE_CLIENT_IDS: 'ours',
    APP_DIR: temporaryFolder(),
  };
  const warningsAfter = (built: Record<string, string>) => {
    // Stands in for a build: the file it would leave in APP_DIR, made from variables that may
    // differ from the server's.
    const text = JSON.stringify(readDeploymentSettings(built));
    fs.writeFileSync(path.join(env.APP_DIR, DEPLOYMENT_FILE), text);
    return listWarnings(env, readSettings(env)).join();
  };
  expect(warningsAfter({})).toContain('Build it');
  expect(warningsAfter(env)).not.toContain('Build it');
  // A further client id behind the first asks for no new build.
  expect(warningsAfter({ ...env, GOOGLE_CLIENT_IDS: 'ours,older' })).not.toContain('Build it');
});

it('gives the build its address and the first client id, and no provider without one', () => {
  const env = { PUBLIC_URL: 'https://Health.example/', GOOGLE_CLIENT_IDS: 'web, older' };
  expect(readSettings(env).clientIds).toEqual({ google: ['web', 'older'], apple: [] });
  // The address comes out in lower case and without its slash, and of the two Google ids the build
  // gets only 'web'.
  expect(deploymentOf(readDeploymentSettings(env))).toMatchObject({
    webOrigin: 'https://health.example',
    webDomain: 'health.example',
    googleWebClientId: 'web',
    appleServicesId: '',
  });
});
