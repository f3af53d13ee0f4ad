import { invalidRequest } from './problem';

export type JsonObject = Readonly<Record<string, unknown>>;

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A named object member of a request body, or the body itself. */
export const readObject = (value: unknown, name: string): JsonObject => {
  if (!isObject(value)) throw invalidRequest(name);
  return value;
};

/** A required text member, trimmed, neither empty nor above its longest form. */
export const readText = (from: JsonObject, name: string, maxLength: number): string => {
  const value = from[name];
  const text = typeof value === 'string' ? value.trim() : '';
  if (text === '' || text.length > maxLength) throw invalidRequest(name);
  return text;
};
