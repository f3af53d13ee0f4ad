import type { TextTable } from '../types';

export const ar: Partial<TextTable> = {};
