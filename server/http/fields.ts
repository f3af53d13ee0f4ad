import { z } from 'zod';

export type JsonObject = Readonly<Record<string, unknown>>;

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A required text, trimmed, neither empty nor above its longest form. */
export const text = (maxLength: number) => z.string().trim().min(1).max(maxLength);
