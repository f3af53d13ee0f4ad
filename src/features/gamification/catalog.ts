import type { Database } from '@/data/database';
import { isObject } from '@/data/json';
import {
  type RefreshStatus,
  type ReleaseContext,
  type ReleasedDocument,
  readReleased,
  refreshReleased,
} from '@/data/released-document';
import { type ActivityFlag, isActivityFlag } from './records';

export const BADGE_CATALOG_PATH = '/v1/catalog/badges';

export const CRITERION_KINDS = [
  'streak_days',
  'weekly_streak_weeks',
  'kind_days',
  'active_days',
  'distinct_kinds_day',
] as const;

export type BadgeCriterion = {
  /** Also one that this version does not know; such a badge is never earned here. */
  kind: string;
  n: number | null;
  activity: ActivityFlag | null;
  /** As it was received. */
  raw: Record<string, unknown>;
};

/** The art core may not know these words. */
export type BadgeArtSpec = { shape: string; icon: string; tone: string };

export type BadgeRecord = {
  id: string;
  released: boolean;
  criterion: BadgeCriterion;
  names: Texts;
  descriptions: Texts;
  art: BadgeArtSpec;
  unlocks: { type: 'accessory' | 'decor'; id: string }[];
};

export type BadgeCatalog = { version: number; records: BadgeRecord[] };

export const readCachedBadgeCatalog = (db: Database): BadgeCatalog | null =>
  parseBadgeCatalog(readReleased(db, DOCUMENT));

/** A catalog without a badge is stored, and counts as absent. */
export const refreshBadgeCatalog = async (
  context: ReleaseContext,
  force = false,
): Promise<RefreshStatus> => {
  const status = await refreshReleased(context, DOCUMENT, force);
  const isEmpty = status === 'updated' && !readCachedBadgeCatalog(context.db)?.records.length;
  return isEmpty ? 'absent' : status;
};

export const parseBadgeCatalog = (value: unknown): BadgeCatalog | null =>
  isObject(value) && Array.isArray(value.records)
    ? {
        version: Number.isFinite(value.version) ? Number(value.version) : 0,
        records: parseBadgeRecords(value.records),
      }
    : null;

export const parseDraftSeed = (value: unknown): BadgeRecord[] =>
  parseBadgeRecords(isObject(value) ? value.records : value, true);

/** Of several with one id, the first valid one counts. */
export const parseBadgeRecords = (value: unknown, includeDrafts = false): BadgeRecord[] =>
  listOf(value)
    .flatMap((each) => parseBadgeRecord(each, includeDrafts) ?? [])
    .filter(({ id }, index, all) => all.findIndex((other) => other.id === id) === index);

export const parseBadgeRecord = (value: unknown, includeDrafts = false): BadgeRecord | null => {
  if (!isObject(value)) return null;
  const { id } = value;
  if (typeof id !== 'string' || id.length > 64 || !ID.test(id)) return null;
  const released = value.released === true;
  const isDraft = !released || someText(value, (text) => text.includes(PLACEHOLDER));
  const criterion = parseCriterion(value.criterion);
  const names = parseTexts(value.names);
  if ((isDraft && !includeDrafts) || !criterion || !names.en) return null;
  const art = fieldsOf(value.art);
  return {
    id,
    released,
    criterion,
    names,
    descriptions: parseTexts(value.descriptions),
    art: {
      shape: isToken(art.shape) ? art.shape : 'round',
      icon: isToken(art.icon) ? art.icon : 'leaf',
      tone: isToken(art.tone) ? art.tone : 'calm',
    },
    unlocks: listOf(value.unlocks)
      .map(fieldsOf)
      .flatMap(({ type, id }) =>
        (type === 'accessory' || type === 'decor') && isToken(id) ? [{ type, id }] : [],
      ),
  };
};

export const parseCriterion = (value: unknown): BadgeCriterion | null => {
  if (!isObject(value) || typeof value.kind !== 'string') return null;
  const { kind, n, activity } = value;
  return {
    kind,
    n: typeof n === 'number' && Number.isInteger(n) && n >= 1 ? n : null,
    activity: kind === 'kind_days' && isActivityFlag(activity) ? activity : null,
    raw: structuredClone(value),
  };
};

/** Looks at the texts of a JSON value at any depth, and not at the names of its members. */
export const someText = (value: unknown, matches: (text: string) => boolean): boolean =>
  typeof value === 'string'
    ? matches(value)
    : Object.values(value ?? {}).some((inner) => someText(inner, matches));

type Texts = { en: string; fa: string };

const DOCUMENT: ReleasedDocument = {
  table: 'badge_catalog_cache',
  path: BADGE_CATALOG_PATH,
  accepts: (json) => parseBadgeCatalog(json) !== null,
  notFound: 'absent',
};

const ID = /^[a-z\d]+(-[a-z\d]+)*$/;
const TOKEN = /^[a-z\d]+([_-][a-z\d]+)*$/;
const PLACEHOLDER = 'TODO(owner)';

const isToken = (value: unknown): value is string => typeof value === 'string' && TOKEN.test(value);

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

const fieldsOf = (value: unknown): Record<string, unknown> => (isObject(value) ? value : {});

/** A language that is missing takes the other's text. */
const parseTexts = (value: unknown): Texts => {
  const trimmed = (text: unknown) => (typeof text === 'string' ? text.trim() : '');
  const en = trimmed(fieldsOf(value).en);
  const fa = trimmed(fieldsOf(value).fa);
  return { en: en || fa, fa: fa || en };
};
