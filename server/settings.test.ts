import { expect, it } from 'vitest';
import { deploymentOf } from '@/platform/deployment';
import { readDeploymentSettings } from '@/platform/deployment/settings';
import { proxyWarning, readSettings, signInWarning } from './settings';

it.each([
  [undefined, {}, false],
  ['0', {}, false],
  ['1', { HOST: '0.0.0.0', PUBLIC_URL: 'https://a.example' }, true],
  ['auto', {}, 'loopback'],
  ['auto', { HOST: '::1' }, 'loopback'],
  ['auto', { HOST: '0.0.0.0' }, false],
  ['auto', { HOST: '192.168.1.5' }, false],
  ['auto', { APPLE_CLIENT_IDS: 'ours' }, false],
  ['auto', { PUBLIC_URL: 'https://a.example' }, false],
  ['auto', { TRUST_PROXY: '127.0.0.1' }, false],
])('local accounts at %s with %o are %s', (LOCAL_ACCOUNTS, env, local) => {
  const settings = readSettings({ LOCAL_ACCOUNTS, ...env });
  expect(settings.local).toBe(local);
  expect(`${signInWarning(settings)}`.includes('read or delete')).toBe(local === true);
});

it.each([
  ['PUBLIC_URL', 'http://a.example'],
  ['PUBLIC_URL', 'https://a.example/app'],
  ['PUBLIC_URL', 'a.example'],
  ['TRUST_PROXY', '1'],
  ['PORT', 'eighty'],
])('refuses %s=%s by name', (name, value) => {
  expect(() => readSettings({ [name]: value })).toThrow(name);
});

it('warns of a public address whose proxy is not named', () => {
  const PUBLIC_URL = 'https://a.example';
  expect(proxyWarning(readSettings({ PUBLIC_URL }))).toContain('TRUST_PROXY');
  expect(proxyWarning(readSettings({ PUBLIC_URL, TRUST_PROXY: '127.0.0.1' }))).toBeNull();
});

it('gives the build its address and the first client id, and no provider without one', () => {
  const env = { PUBLIC_URL: 'https://Health.example/', GOOGLE_CLIENT_IDS: 'web, older' };
  expect(readSettings(env).clientIds).toEqual({ google: ['web', 'older'], apple: [] });
  expect(deploymentOf(readDeploymentSettings(env))).toMatchObject({
    webOrigin: 'https://health.example',
    webDomain: 'health.example',
    googleWebClientId: 'web',
    appleServicesId: '',
  });
});
