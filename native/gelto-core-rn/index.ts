export * from './wrapper/body';
export * from './wrapper/companion';
export * from './wrapper/nutrition';
export { type CoreFailure, type CoreResult, toCoreFailure } from './wrapper/result';
export * from './wrapper/rewards';
export * from './wrapper/schedule';
export { normalizeSearch } from './wrapper/search';
