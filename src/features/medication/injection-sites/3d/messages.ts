import { parseJson } from '@/data/json';
import type { InjectionSite } from '../../records';
import { areaOfSite, type InjectionArea, isInjectionArea, isInjectionSite } from '../places';

/** The name under which the page takes the application's messages. */
export const SITE_RECEIVER = 'site3d';

export type SiteSceneColors = {
  readonly bg: string;
  readonly soft: string;
  readonly surface: string;
  readonly primary: string;
  /** Of the last site. */
  readonly muted: string;
};

export type SitePlace = { readonly area: InjectionArea; readonly site: InjectionSite };

export type SiteSceneState = {
  readonly type: 'state';
  readonly colors: SiteSceneColors;
  /** Motion is kept to the minimum. */
  readonly reduced: boolean;
  readonly last: SitePlace | null;
  /** The chosen area; null shows the whole figure. */
  readonly area: InjectionArea | null;
  /** The place in it, which alone is coloured as chosen. */
  readonly site: InjectionSite | null;
};

export type SiteScenePause = { readonly type: 'pause'; readonly paused: boolean };

export type SiteSceneMessage = SiteSceneState | SiteScenePause;

export type SiteSceneEvent =
  | { readonly type: 'ready' | 'back' | 'navel' }
  | ({ readonly type: 'area' } & SitePlace)
  | { readonly type: 'failed'; readonly message: string };

const REASON_MAX = 200;

/** What the page said, or null for anything that it has no business saying. */
export const parseSiteSceneEvent = (data: unknown): SiteSceneEvent | null => {
  const value = typeof data === 'string' ? parseJson(data) : data;
  if (typeof value !== 'object' || value === null) return null;
  const { type, area, site, message } = value as Readonly<Record<string, unknown>>;
  switch (type) {
    case 'ready':
    case 'back':
    case 'navel':
      return { type };
    case 'area':
      return isInjectionArea(area) && isInjectionSite(site) && areaOfSite(site) === area
        ? { type, area, site }
        : null;
    case 'failed':
      return { type, message: typeof message === 'string' ? message.slice(0, REASON_MAX) : '' };
    default:
      return null;
  }
};

/** The page mixes colours itself and reads no other notation. */
export const siteSceneColors = (
  colors: SiteSceneColors,
  fallback: SiteSceneColors,
): SiteSceneColors => {
  const pick = (name: keyof SiteSceneColors) =>
    /^#[0-9a-f]{6}$/i.test(colors[name]) ? colors[name] : fallback[name];
  return {
    bg: pick('bg'),
    soft: pick('soft'),
    surface: pick('surface'),
    primary: pick('primary'),
    muted: pick('muted'),
  };
};
