import type { TextTable } from '../types';

export const fa: Partial<TextTable> = {};
