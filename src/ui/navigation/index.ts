export * from './Later';
export * from './navigation';
export * from './routes';
export * from './useSystemBack';
