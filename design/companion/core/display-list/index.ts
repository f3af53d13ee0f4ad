export * from './builder';
export * from './colors';
export * from './matrices';
export * from './pose-vocabulary';
export * from './shapes';
export * from './types';
