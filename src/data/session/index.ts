export * from './ended-mark';
export * from './manager';
export * from './token-stores';
export * from './types';
