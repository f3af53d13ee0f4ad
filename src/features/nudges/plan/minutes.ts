import { MINUTE_MS } from '@/platform/time';

// The spans that nudges and moments share.

/** Between water nudges, and until Zizu is thirsty again. */
export const WATER_GAP_MIN = 120;
/** No water is suggested this long before bed. */
export const WATER_QUIET_MIN = 120;
/** Nor a rest this long. */
export const EVENING_QUIET_MIN = 60;
export const WIND_DOWN_MIN = 45;
export const BEDTIME_SCENE_MIN = 60;

export const minutes = (count: number): number => count * MINUTE_MS;
