import { codecOf, cursorOver, type Memory } from './codec';
import type { CoreBuffer } from './entries';
import type { Kind } from './kinds';

/**
 * A whole argument or result on its way over the boundary: a number as it stands, a text as its
 * UTF-8 bytes, anything else in a buffer of its exact size.
 */
export function lower<T>(kind: Kind<T>, value: T, memory: Memory): number | CoreBuffer {
  const codec = codecOf(kind);
  const size = codec.size(value, memory);
  if (kind.is === 'real' || kind.is === 'u32') return value as number;
  if (kind.is === 'text') return memory.textToBuffer(value as string);
  const cursor = cursorOver(memory.alloc(size));
  codec.write(value, cursor);
  if (cursor.offset !== size) throw new Error('A value changed while it was encoded');
  return cursor.buffer;
}

export function lift<T>(kind: Kind<T>, crossed: number | CoreBuffer, memory: Memory): T {
  if (kind.is === 'real' || kind.is === 'u32') {
    if (typeof crossed !== 'number') throw new TypeError('Expected a number');
    return crossed as T;
  }
  if (typeof crossed === 'number') throw new TypeError('Expected a buffer');
  if (kind.is === 'text') return memory.textFromBuffer(crossed) as T;
  const cursor = cursorOver(crossed);
  const value = codecOf(kind).read(cursor, memory) as T;
  if (cursor.offset !== crossed.length) throw new Error('A buffer holds more than its value');
  return value;
}
