export * from './cache';
export * from './parse';
