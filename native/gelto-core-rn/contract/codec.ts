import type { CoreBuffer } from './entries';
import type { Fields, Kind } from './kinds';

/** How the side that a codec works for holds buffers and texts. */
export type Memory = {
  alloc: (size: number) => CoreBuffer;
  textToBuffer: (text: string) => CoreBuffer;
  textFromBuffer: (buffer: CoreBuffer) => string;
  textByteLength: (text: string) => number;
  readText: (buffer: CoreBuffer, offset: number, length: number) => string;
};

/** A variant that its enum does not have, in a value to be written or in a buffer that is read. */
export class UnexpectedVariantError extends Error {
  override readonly name = 'UnexpectedVariantError';
}

/** `size` also refuses what is not of the kind, so nothing is allocated for what cannot cross. */
export type Codec = {
  size: (value: unknown, memory: Memory) => number;
  write: (value: unknown, out: Cursor) => void;
  read: (from: Cursor, memory: Memory) => unknown;
};

export type Cursor = { readonly buffer: CoreBuffer; readonly view: DataView; offset: number };

export function cursorOver(buffer: CoreBuffer): Cursor {
  const view = new DataView(buffer.buffer, buffer.byteOffset, buffer.byteLength);
  return { buffer, view, offset: 0 };
}

export function codecOf(kind: Kind): Codec {
  let codec = codecs.get(kind);
  if (!codec) {
    codec = createCodec(kind);
    codecs.set(kind, codec);
  }
  return codec;
}

/** An unsigned 32-bit integer: whole, finite, from 0 to 4294967295. */
export function isU32(value: unknown): value is number {
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) <= U32_MAX;
}

// Both sides use this byte order and these widths; nobody else reads the bytes.
const LITTLE_ENDIAN = true;
const FLAG_BYTES = 1;
const INT_BYTES = 4;
const REAL_BYTES = 8;
const U32_MAX = 0xffffffff;

const utf8 = new TextEncoder();
const codecs = new WeakMap<Kind, Codec>();

function createCodec(kind: Kind): Codec {
  switch (kind.is) {
    case 'real':
      return realCodec;
    case 'u32':
      return u32Codec;
    case 'boolean':
      return booleanCodec;
    case 'text':
      return textCodec;
    case 'optional':
      return optionalCodec(codecOf(kind.of));
    case 'list':
      return listCodec(codecOf(kind.of));
    case 'record':
      return fieldsCodec(kind.fields);
    case 'enum':
      return enumCodec(kind.name, kind.variants);
    case 'union':
      return unionCodec(kind.name, kind.variants);
  }
}

const realCodec: Codec = {
  size(value) {
    expect(typeof value === 'number', 'a real');
    return REAL_BYTES;
  },
  write(value, out) {
    out.view.setFloat64(out.offset, value as number, LITTLE_ENDIAN);
    out.offset += REAL_BYTES;
  },
  read(from) {
    const value = from.view.getFloat64(from.offset, LITTLE_ENDIAN);
    from.offset += REAL_BYTES;
    return value;
  },
};

const u32Codec: Codec = {
  size(value) {
    expect(isU32(value), 'an unsigned 32-bit integer');
    return INT_BYTES;
  },
  write(value, out) {
    writeU32(out, value as number);
  },
  read: readU32,
};

const booleanCodec: Codec = {
  size(value) {
    expect(typeof value === 'boolean', 'a boolean');
    return FLAG_BYTES;
  },
  write(value, out) {
    writeFlag(out, value as boolean);
  },
  read: readFlag,
};

const textCodec: Codec = {
  size(value, memory) {
    expect(typeof value === 'string', 'a text');
    return INT_BYTES + memory.textByteLength(value);
  },
  write(value, out) {
    const written = writeUtf8(value as string, out.buffer, out.offset + INT_BYTES);
    writeU32(out, written);
    out.offset += written;
  },
  read(from, memory) {
    const length = readU32(from);
    const start = from.offset;
    from.offset += length;
    expect(from.offset <= from.buffer.length, 'a text that ends inside its buffer');
    return memory.readText(from.buffer, start, length);
  },
};

/**
 * Straight into the buffer. Most texts are instants and ids in plain ASCII, for which a browser's
 * encoder takes longer to call than the letters take to copy; it gets what follows them.
 */
function writeUtf8(value: string, buffer: CoreBuffer, start: number): number {
  for (let i = 0; i < value.length; i++) {
    const unit = value.charCodeAt(i);
    if (unit > 0x7f) {
      return i + utf8.encodeInto(value.slice(i), buffer.subarray(start + i)).written;
    }
    buffer[start + i] = unit;
  }
  return value.length;
}

function optionalCodec(item: Codec): Codec {
  return {
    size: (value, memory) => FLAG_BYTES + (value === undefined ? 0 : item.size(value, memory)),
    write(value, out) {
      writeFlag(out, value !== undefined);
      if (value !== undefined) item.write(value, out);
    },
    read: (from, memory) => (readFlag(from) ? item.read(from, memory) : undefined),
  };
}

function listCodec(item: Codec): Codec {
  return {
    size(value, memory) {
      expect(Array.isArray(value), 'a list');
      let size = INT_BYTES;
      for (const entry of value) size += item.size(entry, memory);
      return size;
    },
    write(value, out) {
      const entries = value as readonly unknown[];
      writeU32(out, entries.length);
      for (const entry of entries) item.write(entry, out);
    },
    read(from, memory) {
      const count = readU32(from);
      const entries: unknown[] = [];
      for (let i = 0; i < count; i++) entries.push(item.read(from, memory));
      return entries;
    },
  };
}

function fieldsCodec(fields: Fields, variant?: string): Codec {
  const parts = Object.entries(fields).map(([name, kind]) => ({ name, codec: codecOf(kind) }));
  return {
    size(value, memory) {
      expect(typeof value === 'object' && value !== null, 'a record');
      let size = 0;
      for (const { name, codec } of parts) size += codec.size(fieldOf(value, name), memory);
      return size;
    },
    write(value, out) {
      for (const { name, codec } of parts) codec.write(fieldOf(value as object, name), out);
    },
    read(from, memory) {
      const value: Record<string, unknown> = variant === undefined ? {} : { variant };
      for (const { name, codec } of parts) value[name] = codec.read(from, memory);
      return value;
    },
  };
}

function enumCodec(enumName: string, variants: readonly string[]): Codec {
  return {
    size(value) {
      if (!variants.includes(value as string)) throw unexpectedVariant(enumName, value);
      return INT_BYTES;
    },
    write: (value, out) => writeVariant(out, variants.indexOf(value as string)),
    read: (from) => readVariant(from, enumName, variants),
  };
}

function unionCodec(enumName: string, variants: Readonly<Record<string, Fields>>): Codec {
  const names = Object.keys(variants);
  const codecs = names.map((name) => fieldsCodec(variants[name]!, name));
  const indexOf = (value: unknown) => names.indexOf((value as { variant: string }).variant);
  return {
    size(value, memory) {
      expect(typeof value === 'object' && value !== null, 'a record');
      const codec = codecs[indexOf(value)];
      if (!codec) throw unexpectedVariant(enumName, fieldOf(value, 'variant'));
      return INT_BYTES + codec.size(value, memory);
    },
    write(value, out) {
      const index = indexOf(value);
      writeVariant(out, index);
      codecs[index]!.write(value, out);
    },
    read: (from, memory) =>
      codecs[names.indexOf(readVariant(from, enumName, names))]!.read(from, memory),
  };
}

function writeVariant(out: Cursor, index: number): void {
  out.view.setInt32(out.offset, index + 1, LITTLE_ENDIAN);
  out.offset += INT_BYTES;
}

function readVariant(from: Cursor, enumName: string, variants: readonly string[]): string {
  const number = from.view.getInt32(from.offset, LITTLE_ENDIAN);
  from.offset += INT_BYTES;
  const variant = variants[number - 1];
  if (variant === undefined) throw unexpectedVariant(enumName, number);
  return variant;
}

function writeU32(out: Cursor, value: number): void {
  out.view.setUint32(out.offset, value, LITTLE_ENDIAN);
  out.offset += INT_BYTES;
}

function readU32(from: Cursor): number {
  const value = from.view.getUint32(from.offset, LITTLE_ENDIAN);
  from.offset += INT_BYTES;
  return value;
}

function writeFlag(out: Cursor, value: boolean): void {
  out.view.setUint8(out.offset, value ? 1 : 0);
  out.offset += FLAG_BYTES;
}

function readFlag(from: Cursor): boolean {
  const value = from.view.getUint8(from.offset);
  from.offset += FLAG_BYTES;
  expect(value <= 1, 'a flag of 0 or 1');
  return value === 1;
}

function fieldOf(value: object, name: string): unknown {
  return (value as Readonly<Record<string, unknown>>)[name];
}

function unexpectedVariant(enumName: string, found: unknown): UnexpectedVariantError {
  return new UnexpectedVariantError(`${enumName} has no variant ${String(found)}`);
}

function expect(holds: boolean, what: string): asserts holds {
  if (!holds) throw new TypeError(`Expected ${what}`);
}
