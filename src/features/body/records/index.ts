export * from './entries';
export * from './metrics';
export * from './scans';
export * from './settings';
export * from './tables';
export * from './units';
