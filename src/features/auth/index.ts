export * from './api';
export * from './contact';
export * from './providers';
export * from './service';
