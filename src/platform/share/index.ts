export * from './device';
export * from './save-file';
