import { createTableSyncStore, type SyncStore } from '@/data/sync';
import { ACTIVITY_DAYS, BADGE_AWARDS } from '@/features/gamification/records';

/**
 * Tables whose feature has no service yet. They are synced all the same: a pull fetches each change
 * once, and what this build does not store now would be missing later. A service that comes brings
 * its stores itself and takes its tables out of here.
 */
export const createServicelessStores = (): SyncStore[] => [
  createTableSyncStore(ACTIVITY_DAYS),
  createTableSyncStore(BADGE_AWARDS),
];
