import { isOneOf, isWholeNumber } from '@/data/values';

// Single values of a reply or of a stored text. What is not of its form reads as nothing.

/** As it was sent, not trimmed. */
export const nonBlank = (value: unknown): string | null =>
  typeof value === 'string' && value.trim() !== '' ? value : null;

export const trimmed = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');

export const textOrNull = (value: unknown): string | null =>
  typeof value === 'string' ? value : null;

export const wholeOrNull = (value: unknown, min: number, max: number): number | null =>
  isWholeNumber(value, min, max) ? value : null;

export const wordOrNull = <Word extends string>(words: readonly Word[], value: unknown) =>
  isOneOf(words, value) ? value : null;

/** The entries that `parse` can use, in their order. */
export const listOf = <Item>(value: unknown, parse: (entry: unknown) => Item | null): Item[] =>
  Array.isArray(value) ? value.flatMap((entry) => parse(entry) ?? []) : [];

export const uniqueAscending = (numbers: readonly number[]): number[] =>
  [...new Set(numbers)].sort((a, b) => a - b);
