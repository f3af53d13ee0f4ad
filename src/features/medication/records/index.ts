export * from './model';
export { parseDoseLog, parseMedication, parseRegimen } from './read';
export * from './recurrence';
export * from './tables';
export * from './validate';
export * from './values';
export * from './write';
