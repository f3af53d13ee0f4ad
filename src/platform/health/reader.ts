import {
  browserHealthClient,
  type HealthAvailability,
  type HealthClient,
  type HealthPermission,
  type HealthRange,
  type HealthRecordType,
} from './client';

export type LoadHealthClient = () => HealthClient;

/** What every source of health data needs. All but `availability` and `openSettings` initialise. */
export type HealthReader = {
  availability: () => Promise<HealthAvailability>;
  /** Asks the person for read access, and answers with the types that may be read. */
  requestRead: (types: readonly HealthRecordType[]) => Promise<ReadonlySet<string>>;
  /** The types that may be read. */
  grantedReads: () => Promise<ReadonlySet<string>>;
  /** The unchecked records of the range, earliest first; what lies beyond `maxPages` is left. */
  readAll: (type: HealthRecordType, range: HealthRange, maxPages: number) => Promise<unknown[]>;
  openSettings: () => void;
};

export const createHealthReader = (
  load: LoadHealthClient = () => browserHealthClient,
): HealthReader => {
  let loaded: HealthClient | null = null;
  let isInitialised = false;

  const client = () => {
    loaded ??= load();
    return loaded;
  };
  const ready = async () => {
    isInitialised ||= await client().initialize();
    if (!isInitialised) throw new Error('health_connect.unavailable');
    return client();
  };

  return {
    availability: async () => AVAILABILITY[await client().status()] ?? 'unavailable',
    requestRead: async (types) => {
      const wanted = types.map((recordType) => ({ accessType: 'read', recordType }));
      return readableTypes(await (await ready()).requestPermission(wanted));
    },
    grantedReads: async () => readableTypes(await (await ready()).grantedPermissions()),
    readAll: async (type, range, maxPages) => {
      const store = await ready();
      const records: unknown[] = [];
      let pageToken: string | null | undefined;
      for (let count = 0; count < maxPages; count += 1) {
        const page = await store.readRecords(type, pageToken ? { ...range, pageToken } : range);
        records.push(...page.records);
        pageToken = page.pageToken;
        if (!pageToken) break;
      }
      return records;
    },
    openSettings: () => client().openSettings(),
  };
};

/** The health store's own id of a record; empty when it has none. */
export const healthRecordId = (record: unknown): string => {
  const id = (record as { metadata?: { id?: unknown } } | null | undefined)?.metadata?.id;
  return typeof id === 'string' ? id : '';
};

const AVAILABILITY: Record<string, HealthAvailability> = {
  available: 'available',
  update_required: 'needs_update',
};

const readableTypes = (granted: readonly HealthPermission[]): ReadonlySet<string> =>
  new Set(granted.filter((one) => one.accessType === 'read').map((one) => one.recordType));
