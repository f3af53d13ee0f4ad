export * from '../history/slots';
export * from './cycle';
export {
  levelSeries,
  MAX_OCCURRENCES,
  matchLogs,
  nextDose,
  occurrences,
  toLogRefs,
} from './doses';
export * from './next-dose';
