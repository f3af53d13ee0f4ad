export * from './model';
export * from './records';
export * from './service';
