export type HealthAvailability = 'available' | 'needs_update' | 'unavailable';

export type HealthRecordType =
  | 'SleepSession'
  | 'Weight'
  | 'BodyFat'
  | 'LeanBodyMass'
  | 'BoneMass'
  | 'BodyWaterMass'
  | 'BasalMetabolicRate';

export type HealthPermission = { accessType: string; recordType: string };

/** Instants as ISO texts. */
export type HealthRange = { startTime: string; endTime: string };

/** The records are as the health store sent them: whoever reads one checks it. */
export type HealthPage = { records: readonly unknown[]; pageToken?: string | null };

/** What the application asks of the phone's health store. Every call may fail. */
export type HealthClient = {
  /** True when the store can be used. */
  initialize: () => Promise<boolean>;
  status: () => Promise<'available' | 'update_required' | 'unavailable'>;
  /** Asks the person, and answers with what is granted. */
  requestPermission: (wanted: readonly HealthPermission[]) => Promise<readonly HealthPermission[]>;
  grantedPermissions: () => Promise<readonly HealthPermission[]>;
  /** One page of the records within the range, earliest first. */
  readRecords: (
    type: HealthRecordType,
    request: HealthRange & { pageToken?: string },
  ) => Promise<HealthPage>;
  openSettings: () => void;
};

/** A browser cannot reach a health store, and says so. */
export const browserHealthClient: HealthClient = {
  initialize: async () => false,
  status: async () => 'unavailable',
  requestPermission: async () => [],
  grantedPermissions: async () => [],
  readRecords: async () => ({ records: [] }),
  openSettings: () => {},
};
