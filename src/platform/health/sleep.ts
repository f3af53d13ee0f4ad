import type { HealthAvailability } from './client';
import { createHealthReader, healthRecordId, type LoadHealthClient } from './reader';

export const MAX_SLEEP_PAGES = 20;
/** The longest gap between two samples of one night. */
export const MERGE_GAP_MS = 3_600_000;
/** Asleep, core, deep and REM. In bed and awake do not count. */
export const HEALTHKIT_ASLEEP_VALUES: readonly number[] = [1, 3, 4, 5];

export type SleepSourceKind = 'health_connect' | 'healthkit';

/** Instants in UTC with milliseconds, the end after the start. */
export type SleepSession = { externalId: string; startAt: string; endAt: string };

export type SleepSource = {
  /** Null on a device without a health store. */
  kind: SleepSourceKind | null;
  availability: () => Promise<HealthAvailability>;
  requestPermission: () => Promise<'granted' | 'denied'>;
  hasPermission: () => Promise<boolean>;
  readSessions: (startTime: string, endTime: string) => Promise<SleepSession[]>;
  openSettings?: () => void;
};

export const noSleepSource: SleepSource = {
  kind: null,
  availability: async () => 'unavailable',
  requestPermission: async () => 'denied',
  hasPermission: async () => false,
  readSessions: async () => [],
};

export const createHealthConnectSleepSource = (load?: LoadHealthClient): SleepSource => {
  const reader = createHealthReader(load);
  return {
    kind: 'health_connect',
    availability: reader.availability,
    requestPermission: async () =>
      (await reader.requestRead([SLEEP])).has(SLEEP) ? 'granted' : 'denied',
    hasPermission: async () => (await reader.grantedReads()).has(SLEEP),
    readSessions: async (startTime, endTime) => {
      const records = await reader.readAll(SLEEP, { startTime, endTime }, MAX_SLEEP_PAGES);
      return normaliseHealthConnectSessions(records.map(rawSession));
    },
    openSettings: reader.openSettings,
  };
};

type RawSession = { id: string; startAt: string; endAt: string };

/** Earliest first. Of two with one id the first counts, also when only the second is valid. */
export const normaliseHealthConnectSessions = (raw: readonly RawSession[]): SleepSession[] =>
  dedupeById(raw, ({ id }) => id)
    .filter(({ id }) => id !== '')
    .flatMap(spanOf)
    .sort((a, b) => a.start - b.start)
    .map(sessionOf);

type HealthKitSample = { uuid: string; value: number; startAt: string; endAt: string };

/** Joins the stages of sleep into nights, each under the id of its first sample. */
export const mergeHealthKitSamples = (
  samples: readonly HealthKitSample[],
  gapMs = MERGE_GAP_MS,
): SleepSession[] => {
  const asleep = dedupeById(samples, ({ uuid }) => uuid)
    .filter(({ value }) => HEALTHKIT_ASLEEP_VALUES.includes(value))
    .flatMap((sample) => spanOf({ ...sample, id: sample.uuid }))
    .sort((a, b) => a.start - b.start || (a.id < b.id ? -1 : 1));
  const nights: Span[] = [];
  for (const span of asleep) {
    const night = nights.at(-1);
    if (night && span.start - night.end <= gapMs) night.end = Math.max(night.end, span.end);
    else nights.push(span);
  }
  return nights.map(sessionOf);
};

export const dedupeById = <Item>(items: readonly Item[], keyOf: (item: Item) => string): Item[] => {
  const seen = new Set<string>();
  return items.filter((item) => !seen.has(keyOf(item)) && seen.add(keyOf(item)));
};

const SLEEP = 'SleepSession';

type Span = { id: string; start: number; end: number };

const rawSession = (record: unknown): RawSession => {
  const { startTime, endTime } = (record ?? {}) as { startTime?: unknown; endTime?: unknown };
  const text = (value: unknown) => (typeof value === 'string' ? value : '');
  return { id: healthRecordId(record), startAt: text(startTime), endAt: text(endTime) };
};

const spanOf = ({ id, startAt, endAt }: RawSession): Span[] => {
  const [start, end] = [Date.parse(startAt), Date.parse(endAt)];
  return end > start ? [{ id, start, end }] : [];
};

const sessionOf = ({ id, start, end }: Span): SleepSession => ({
  externalId: id,
  startAt: new Date(start).toISOString(),
  endAt: new Date(end).toISOString(),
});
