import type { Database } from '@/data/database';
import { EMPTY_RECORD, writeStored } from '@/data/sync';
import {
  ACTIVITY_FLAGS,
  BADGE_AWARDS,
  badgeAwardFields,
  badgeAwardId,
} from '@/features/gamification/records';
import { addActivityFlags, clearBackfillPending } from '@/features/gamification/store';
import { addDays, dayOf } from '@/platform/time';
import { badgeCatalog } from '../../../server/badges/catalog';
import { clock } from '../moment';
import { seedContext } from './context';

/** Water on every day, and each other flag on two days of three. */
export const fillActivityDays = (db: Database, days: number): void => {
  const context = seedContext(db);
  for (let back = 0; back < days; back += 1) {
    const flags = ACTIVITY_FLAGS.filter((_, index) => index === 0 || (back + index) % 3 > 0);
    addActivityFlags(context, addDays(dayOf(clock()), -back), flags);
  }
};

/** Every badge was earned long ago, so that no celebration covers what a test looks at. */
export const settleRewards = (db: Database): void =>
  db.transaction(() => {
    clearBackfillPending(db);
    for (const { id: badgeId } of badgeCatalog.records) {
      const fields = badgeAwardFields({ badgeId, awardedOn: '2025-01-01' });
      const record = { ...EMPTY_RECORD, fields };
      writeStored(db, BADGE_AWARDS, { id: badgeAwardId(badgeId), record, deleted: false });
    }
  });

export const forgetBadges = (db: Database): void => db.run('DELETE FROM badge_awards');
