import { isOneOf } from '@/data/values';
import type { Translator } from '@/i18n';
import {
  type DoseLogEntry,
  INJECTION_SITES,
  INJECTION_ZONE_VALUES,
  type InjectionSite,
  type InjectionZone,
} from '../records';
import { fittingZone } from '../records/read';

/** What a person points at first. Left and right are the person's own, as in the sites. */
export const INJECTION_AREAS = [
  'abdomen',
  'thigh_left',
  'thigh_right',
  'arm_left',
  'arm_right',
] as const;

export type InjectionArea = (typeof INJECTION_AREAS)[number];
export type InjectionPlace = { readonly site: InjectionSite; readonly zone: InjectionZone | null };

/** The abdomen has two sites, every limb is its own. */
export const areaOfSite = (site: InjectionSite): InjectionArea =>
  site === 'abdomen_left' || site === 'abdomen_right' ? 'abdomen' : site;

/** Where the latest injection with a known place went. Takes the logs of one medication, newest first. */
export const lastInjectionSite = (logs: readonly DoseLogEntry[]): InjectionSite | null =>
  logs.find(({ status, injectionSite }) => status === 'taken' && injectionSite !== null)
    ?.injectionSite ?? null;

export const isInjectionArea = (value: unknown): value is InjectionArea =>
  isOneOf(INJECTION_AREAS, value);

export const isInjectionSite = (value: unknown): value is InjectionSite =>
  isOneOf(INJECTION_SITES, value);

export const isInjectionZone = (value: unknown): value is InjectionZone =>
  isOneOf(INJECTION_ZONE_VALUES, value);

/** For what comes from a link or another page. A zone that the site does not have is dropped. */
export const parseInjectionPlace = (site: unknown, zone: unknown): InjectionPlace | null =>
  isInjectionSite(site) ? { site, zone: fittingZone(site, zone) } : null;

export const areaLabel = (t: Translator, area: InjectionArea): string =>
  t(`medication.site3d.areas.${area}`);

export const placeLabel = (t: Translator, site: InjectionSite): string =>
  t(`medication.log.sites.${site}`);
