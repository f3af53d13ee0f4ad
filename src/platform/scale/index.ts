export * from './source';
export * from './web-bluetooth';
