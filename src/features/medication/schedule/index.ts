export { levelSeries } from '@native/gelto-core-rn';
export * from '../history/slots';
export { latestIntake } from './answers';
export * from './cycle';
export * from './log-target';
export * from './next-dose';
