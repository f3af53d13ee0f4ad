/** Nights, entered or imported. A night belongs to the local day on which it ends. */
export { formatDuration as formatSleepDuration } from './format';
export { useHealthImport, useLastNightMinutes, useSleepService } from './hooks';
export {
  readLastNightMinutes,
  readMainSleeps,
  readSleepDays,
  readSleepNights,
  type SleepNight,
} from './nights';
export { type ListenedNight, readListenedNights } from './recordings';
export type { SleepService } from './service';
export { onSleepChanged } from './signals';
export { listSleepEntries } from './store';
export { weekSummary } from './summary';
