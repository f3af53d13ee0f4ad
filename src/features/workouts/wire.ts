import { ApiError } from '@/data/http';
import { isObject } from '@/data/json';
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

export const itemsOf = <Item>(reply: unknown, parse: (entry: unknown) => Item | null): Item[] =>
  listOf(isObject(reply) && reply.items, parse);

/** An id as one segment of a path. No encoding keeps "." and ".." from leading to another path. */
export const segmentOf = (id: string): string => {
  if (/^\.{0,2}$/.test(id)) throw new ApiError('errors.validation', 422);
  return encodeURIComponent(id);
};

export const uniqueAscending = (numbers: readonly number[]): number[] =>
  [...new Set(numbers)].sort((a, b) => a - b);
