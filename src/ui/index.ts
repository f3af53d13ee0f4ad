export * from './controls';
export * from './hooks';
export * from './icons';
export * from './theme';
