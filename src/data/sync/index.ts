export * from './merge';
export * from './oplog';
export * from './rows';
export * from './singleton-store';
export * from './sync-state';
export * from './table-spec';
export * from './table-store';
