export { BUNDLED_CATALOG } from './bundled';
export * from './cache';
export * from './lookup';
export * from './model';
export { EMPTY_CATALOG, parseCatalog } from './parse';
export { brandInArabicLetters } from './spellings';
