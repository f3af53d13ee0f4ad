/*
 * Stores the reminder switches as '1' or '0', each under a local key of its own, so that writing
 * one leaves the others alone.
 */
import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';

export type ReminderSettings = Record<keyof typeof KEYS, boolean>;

export const DEFAULT_REMINDER_SETTINGS: ReminderSettings = {
  liveActivity: false,
  timeSensitive: false,
  followUp: true,
};

/**
 * Agrees with the defaults where nothing was written: followUp is off only at '0', the other two
 * are on only at '1'.
 */
export const readReminderSettings = (db: Database): ReminderSettings => ({
  liveActivity: getLocal(db, KEYS.liveActivity) === '1',
  timeSensitive: getLocal(db, KEYS.timeSensitive) === '1',
  followUp: getLocal(db, KEYS.followUp) !== '0',
});

export const writeReminderSetting = (
  db: Database,
  field: keyof ReminderSettings,
  isOn: boolean,
): void => setLocal(db, KEYS[field], isOn ? '1' : '0');

const KEYS = {
  liveActivity: 'reminders.live_activity',
  timeSensitive: 'reminders.time_sensitive',
  followUp: 'reminders.follow_up',
} as const;
