import type { TextTable } from '../types';

export const tr: Partial<TextTable> = {};
