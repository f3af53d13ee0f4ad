export * from './cycle';
export {
  levelSeries,
  MAX_OCCURRENCES,
  matchLogs,
  nextDose,
  occurrences,
  toLogRefs,
} from './doses';
export * from './history';
export * from './next-dose';
