import { deployment } from '@/platform/deployment';

const APP_SCHEMES: readonly string[] = ['gelto', 'geltocompanion'];
const WEB_HOSTS: readonly string[] = [deployment.webDomain, ...deployment.legacyWebDomains];

export const LINK_PREFIXES: readonly string[] = [
  ...APP_SCHEMES.map((scheme) => `${scheme}://`),
  ...WEB_HOSTS.map((host) => `https://${host}`),
];

/** The screens that a link may name after "open". */
export const OPEN_SCREENS = [
  'home',
  'water',
  'dose',
  'weight',
  'sleep',
  'food',
  'checkin',
  'badges',
  'companion',
  'breathing',
  'body_scan',
  'body_report',
  'settings',
  'gym',
] as const;

export type OpenScreen = (typeof OPEN_SCREENS)[number];

/** These carry parameters; whoever follows the link reads them from its path. */
export const APP_LINK_PATHS = ['medication/log', 'nutrition/log', 'workout/day'] as const;

export type AppLinkPath = (typeof APP_LINK_PATHS)[number];

/** What a link of this application asks for. */
export type ParsedLink =
  | { kind: 'app'; path: string }
  | { kind: 'referral'; code: string }
  | { kind: 'open'; screen: OpenScreen }
  | { kind: 'unknown' };

/** Null for an address that is no link of this application. */
export const parseLinkUrl = (url: string): ParsedLink | null => {
  const [, scheme, authority = '', rest = ''] = URL_FORM.exec(url.trim()) ?? [];
  if (scheme === undefined) return null;
  // In a link such as gelto://open/water the host is the first word of the path.
  if (APP_SCHEMES.includes(scheme.toLowerCase())) return parseLinkPath(authority + rest);
  const isOurs = scheme.toLowerCase() === 'https' && WEB_HOSTS.includes(authority.toLowerCase());
  return isOurs ? parseLinkPath(rest) : null;
};

/** Reads what follows the host; an unreadable path asks for nothing known. */
export const parseLinkPath = (path: string): ParsedLink => {
  const words = linkWords(path);
  if (isAppLinkPath(words.join('/'))) return { kind: 'app', path };
  const [verb, word] = words;
  const named = word === undefined || words.length > 2 ? null : safeDecode(word);
  if (named === null) return UNKNOWN;
  if (verb === 'r' && isReferralCode(named)) return { kind: 'referral', code: named };
  const screen = OPEN_SCREENS.find((known) => known === named.toLowerCase());
  return verb === 'open' && screen ? { kind: 'open', screen } : UNKNOWN;
};

/** The words of a path; doubled and trailing slashes do not count. */
export const linkWords = (path: string): string[] =>
  (path.split(/[?#]/)[0] ?? '').split('/').filter(Boolean);

export const isReferralCode = (text: string): boolean => REFERRAL_CODE.test(text);

const URL_FORM = /^([a-z][a-z0-9+.-]*):\/\/([^/?#]*)([/?#].*)?$/i;
const REFERRAL_CODE = /^[A-Za-z0-9]{4,32}$/;
const UNKNOWN: ParsedLink = { kind: 'unknown' };

const isAppLinkPath = (path: string): path is AppLinkPath =>
  APP_LINK_PATHS.some((known) => known === path);

const safeDecode = (text: string): string | null => {
  try {
    return decodeURIComponent(text);
  } catch {
    return null;
  }
};
