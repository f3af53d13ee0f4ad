export * from './account-keys';
export * from './at-stake';
export * from './binding';
export * from './erase';
export * from './handover';
export * from './local-data-signal';
export * from './restore';
