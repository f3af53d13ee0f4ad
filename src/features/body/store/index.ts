export * from './entries';
export * from './readings';
export * from './scans';
