export * from './device';
export * from './save-file';
export * from './text-sharing';
