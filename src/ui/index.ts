export * from './charts';
export * from './controls';
export * from './hooks';
export * from './pickers';
export * from './theme';
export * from './web';
