import { z } from 'zod';
import { Problem } from './problem';

export type JsonObject = Readonly<Record<string, unknown>>;

/** A required text, trimmed, neither empty nor above its longest form. */
export const text = (maxLength: number) => z.string().trim().min(1).max(maxLength);

export const badField = (detail: string): Problem =>
  new Problem(422, 'errors.validation', { detail });

/** Not a route's `schema`, which would answer 400: some calls answer 422. */
export const readFields = <Schema extends z.ZodType>(
  schema: Schema,
  sent: unknown,
): z.output<Schema> => {
  const read = schema.safeParse(sent);
  if (read.success) return read.data;
  throw badField(read.error.issues[0]?.path.findLast((name) => typeof name === 'string') ?? 'body');
};
