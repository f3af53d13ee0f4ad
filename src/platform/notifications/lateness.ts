import { HOUR_MS, MINUTE_MS } from '@/platform/time';

/**
 * How late a reminder is still of use. The phone shows none that comes later, and the server sends no push
 * for it: an iPhone ends its subscription after the third push that finds nothing to show.
 */
export const DOSE_LATE_MS = 12 * HOUR_MS;
export const OTHER_LATE_MS = 30 * MINUTE_MS;
