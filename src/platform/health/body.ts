import type { HealthAvailability } from './client';
import { createHealthReader, healthRecordId, type LoadHealthClient } from './reader';

/** For each type of record, in one reading. */
export const MAX_BODY_PAGES = 50;

export type HealthBodyRecord = {
  externalId: string;
  measuredAt: string;
  metric: (typeof BODY_RECORDS)[BodyRecordType]['metric'];
  value: number;
};

export type BodyHealthSource = {
  kind: 'health_connect' | 'apple_health' | 'none';
  availability: () => Promise<HealthAvailability>;
  /** Granted when at least one type of record is. */
  requestPermission: () => Promise<'granted' | 'denied'>;
  /** By type, then by time. The values are not checked against any limits. */
  read: (startTime: string, endTime: string) => Promise<HealthBodyRecord[]>;
};

export const noBodyHealthSource: BodyHealthSource = {
  kind: 'none',
  availability: async () => 'unavailable',
  requestPermission: async () => 'denied',
  read: async () => [],
};

/** Each type with its metric, and where a record holds the value: `record[member][unit]`. */
const BODY_RECORDS = {
  Weight: { metric: 'weight', member: 'weight', unit: 'inKilograms' },
  BodyFat: { metric: 'body_fat_pct', member: 'percentage', unit: 'value' },
  LeanBodyMass: { metric: 'lean_kg', member: 'mass', unit: 'inKilograms' },
  BoneMass: { metric: 'bone_kg', member: 'mass', unit: 'inKilograms' },
  BodyWaterMass: { metric: 'water_kg', member: 'mass', unit: 'inKilograms' },
  BasalMetabolicRate: {
    metric: 'bmr_kcal',
    member: 'basalMetabolicRate',
    unit: 'inKilocaloriesPerDay',
  },
} as const;

export type BodyRecordType = keyof typeof BODY_RECORDS;

export const BODY_RECORD_TYPES = Object.keys(BODY_RECORDS) as readonly BodyRecordType[];

export const createHealthConnectBodySource = (load?: LoadHealthClient): BodyHealthSource => {
  const reader = createHealthReader(load);
  return {
    kind: 'health_connect',
    availability: reader.availability,
    requestPermission: async () => {
      // Access to sleep alone, given earlier, is none to the body's data.
      const granted = await reader.requestRead(BODY_RECORD_TYPES);
      return BODY_RECORD_TYPES.some((type) => granted.has(type)) ? 'granted' : 'denied';
    },
    read: async (startTime, endTime) => {
      const granted = await reader.grantedReads();
      const found: HealthBodyRecord[][] = [];
      for (const type of BODY_RECORD_TYPES.filter((type) => granted.has(type))) {
        const records = await reader.readAll(type, { startTime, endTime }, MAX_BODY_PAGES);
        found.push(records.flatMap((record) => mapHealthConnectRecord(type, record) ?? []));
      }
      return found.flat();
    },
  };
};

export const mapHealthConnectRecord = (
  type: BodyRecordType,
  record: unknown,
): HealthBodyRecord | null => {
  const { metric, member, unit } = BODY_RECORDS[type];
  const externalId = healthRecordId(record);
  const time = memberOf(record, 'time');
  const amount = memberOf(record, member);
  const value = type === 'BodyFat' && typeof amount === 'number' ? amount : memberOf(amount, unit);
  const at = typeof time === 'string' ? Date.parse(time) : Number.NaN;
  if (externalId === '' || Number.isNaN(at)) return null;
  if (typeof value !== 'number' || !Number.isFinite(value)) return null;
  return { externalId, measuredAt: new Date(at).toISOString(), metric, value };
};

const memberOf = (value: unknown, name: string): unknown => Object(value)[name];
