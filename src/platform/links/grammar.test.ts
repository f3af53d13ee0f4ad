import { describe, expect, it } from 'vitest';
import { deployment } from '@/platform/deployment';
import { LINK_PREFIXES, type ParsedLink, parseLinkUrl } from './grammar';

const unknown: ParsedLink = { kind: 'unknown' };
const open = (screen: string) => ({ kind: 'open', screen });
const referral = (code: string) => ({ kind: 'referral', code });
const app = (path: string) => ({ kind: 'app', path });

const DOSE = 'medication/log?medicationId=m1&scheduledFor=2025-01-01T08%3A00%3A00.000Z';

describe('a link of the application', () => {
  it.each(LINK_PREFIXES)('may begin with %s', (prefix) => {
    expect(parseLinkUrl(`${prefix}/open/water`)).toEqual(open('water'));
  });

  it.each([
    ['gelto://open/water', open('water')],
    ['  gelto:///open/WATER?x=1#y ', open('water')],
    ['GELTOCOMPANION://open/body_scan', open('body_scan')],
    [`https://${deployment.webDomain.toUpperCase()}/open/badges`, open('badges')],
    [`https://${deployment.legacyWebDomains[0]}//open/badges/`, open('badges')],
    ['gelto://r/AbCd12', referral('AbCd12')],
    [`https://${deployment.webDomain}/r/Ab%43d12?utm=x`, referral('AbCd12')],
    [`gelto://${DOSE}`, app(DOSE)],
    ['gelto://medication//log/', app('medication//log/')],
  ])('%s', (url, link) => {
    expect(parseLinkUrl(url)).toEqual(link);
  });

  it.each([
    'GELTO://OPEN/WATER',
    'gelto://open/water/now',
    'gelto://open',
    'gelto://',
    `https://${deployment.webDomain}`,
    'gelto://open/%E0%A4',
    'gelto://open/constructor',
    'gelto://R/AbCd12',
    'gelto://r/abc',
    `gelto://r/${'a'.repeat(33)}`,
    'gelto://r/ab%20cd',
    'gelto://r/abcd%0A',
    'gelto://Medication/log',
    'gelto://medication/log/extra',
    'gelto://medication%2Flog',
  ])('that asks for nothing known: %s', (url) => {
    expect(parseLinkUrl(url)).toEqual(unknown);
  });
});

describe('an address of somebody else', () => {
  it.each([
    '',
    'open/water',
    'gelto:open/water',
    '1gelto://open/water',
    'gelto://open/water\nhttps://x',
    'javascript://open/water',
    `http://${deployment.webDomain}/open/water`,
    `https://${deployment.webDomain}open/badges`,
    `https://${deployment.webDomain}.evil/x`,
    `https://www.${deployment.webDomain}/open/water`,
    `https://${deployment.webDomain}:443/open/water`,
    `https://${deployment.webDomain}@evil.example/open/water`,
    `https://evil.example/${deployment.webDomain}/open/water`,
    `https://evil.example\\@${deployment.webDomain}/open/water`,
  ])('%s', (url) => {
    expect(parseLinkUrl(url)).toBeNull();
  });
});
