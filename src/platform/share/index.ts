export * from './device';
export * from './text-sharing';
