export { levelSeries } from '@native/gelto-core-rn';
export * from '../history/slots';
export { latestIntake } from './answers';
export * from './current-dose';
export * from './cycle';
export * from './entry-slot';
export * from './log-target';
export * from './next-dose';
