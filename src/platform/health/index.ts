export * from './body';
export * from './client';
export * from './reader';
export * from './sleep';
