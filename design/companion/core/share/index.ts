export * from './compose';
export * from './digits';
export { SHARE_FORMATS, SHARE_SIZES, SHARE_UNITS, type ShareFormat } from './layouts';
