export * from './client';
export * from './errors';
export type { FilePart, FormPart } from './form';
export * from './meta-api';
