export * from './entries';
export * from './journey';
export * from './readings';
export * from './scans';
