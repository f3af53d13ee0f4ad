import type { WireFields } from '@/data/sync';
import type { TableSpec } from '@/data/sync/table-spec';
import { isInstant } from '@/data/values';

export const BREATHING_SESSION_ENTITY = 'breathing_session';
export const BREATHING_SCHEMA_VERSION = 1;

export const BREATHING_SESSIONS: TableSpec = {
  entity: BREATHING_SESSION_ENTITY,
  table: 'breathing_sessions',
  idColumn: 'id',
  schemaVersion: BREATHING_SCHEMA_VERSION,
  columns: [
    { name: 'started_at', type: 'text' },
    { name: 'completed_cycles', type: 'integer' },
    { name: 'pattern', type: 'text' },
  ],
};

export const PATTERN = '4-4-6';
export const MAX_COMPLETED_CYCLES = 60;

export type BreathingSession = {
  id: string;
  startedAt: string;
  completedCycles: number;
  pattern: typeof PATTERN;
};

export type SessionInput = { startedAt: Date; completedCycles: number };

export const parseSession = (id: string, fields: Readonly<WireFields>): BreathingSession | null => {
  const { started_at: startedAt, completed_cycles: completedCycles, pattern } = fields;
  return isInstant(startedAt) && typeof completedCycles === 'number' && pattern === PATTERN
    ? { id, startedAt, completedCycles, pattern }
    : null;
};

export const sessionFields = ({ startedAt, completedCycles }: SessionInput): WireFields => ({
  started_at: startedAt.toISOString(),
  completed_cycles: Math.min(MAX_COMPLETED_CYCLES, Math.max(0, Math.floor(completedCycles))),
  pattern: PATTERN,
});
