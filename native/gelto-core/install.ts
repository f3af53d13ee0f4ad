import { operationChecksum } from '../gelto-core-rn/contract/checksum';
import type { Memory } from '../gelto-core-rn/contract/codec';
import { lift, lower } from '../gelto-core-rn/contract/crossing';
import {
  CALL_CRASHED,
  CALL_FAILED,
  type CallStatus,
  type CoreBuffer,
  type CoreEntries,
  type OperationEntries,
  type OperationFunction,
} from '../gelto-core-rn/contract/entries';
import { CoreError, CoreErrorDetail } from '../gelto-core-rn/contract/error';
import {
  CONTRACT_VERSION,
  OPERATIONS,
  type Operation,
  type OperationName,
} from '../gelto-core-rn/contract/operations';
import { operations } from './index';

/** Puts the library's entries where the bridge looks for them. */
export function installCore(): void {
  globalThis.NativeGeltoCoreFfi = createEntries();
}

const utf8 = new TextEncoder();
// A byte order mark at the start of a text is a part of it.
const fromUtf8 = new TextDecoder('utf-8', { ignoreBOM: true });

const SHORT_TEXT_BYTES = 64;

const memory: Memory = {
  alloc: (size) => new Uint8Array(size),
  textToBuffer: (text) => utf8.encode(text),
  textFromBuffer: (buffer) => fromUtf8.decode(buffer),
  textByteLength,
  readText,
};

function createEntries(): CoreEntries {
  return {
    gelto_core_ffi_contract_version: () => CONTRACT_VERSION,
    gelto_core_ffi_buffer_alloc: memory.alloc,
    // Buffers are ordinary memory here, which the script engine takes back by itself.
    gelto_core_ffi_buffer_free: () => {},
    gelto_core_ffi_text_to_buffer: memory.textToBuffer,
    gelto_core_ffi_text_from_buffer: memory.textFromBuffer,
    gelto_core_ffi_text_byte_length: memory.textByteLength,
    gelto_core_ffi_read_text_from_buffer: memory.readText,
    ...createOperationEntries(),
  };
}

function createOperationEntries(): OperationEntries {
  const entries: Record<string, () => number | CoreBuffer> = {};
  for (const name of Object.keys(OPERATIONS) as OperationName[]) {
    const operation = OPERATIONS[name];
    const checksum = operationChecksum(operation);
    entries[`gelto_core_ffi_checksum_${operation.entry}`] = () => checksum;
    entries[`gelto_core_ffi_${operation.entry}`] = createEntry(operation, operations[name]);
  }
  return entries as OperationEntries;
}

function createEntry(
  { args, result }: Operation,
  run: (...values: never[]) => unknown,
): OperationFunction {
  return (...crossed) => {
    const status = crossed[args.length] as CallStatus;
    try {
      const values = args.map((kind, i) => lift(kind, crossed[i] as number | CoreBuffer, memory));
      return lower(result, run(...(values as never[])), memory);
    } catch (error) {
      reportFailure(status, error);
      return 0;
    }
  };
}

function reportFailure(status: CallStatus, error: unknown): void {
  if (error instanceof CoreError) {
    status.code = CALL_FAILED;
    status.error = lower(CoreErrorDetail, error.detail, memory) as CoreBuffer;
  } else {
    status.code = CALL_CRASHED;
    status.error = memory.textToBuffer(String(error));
  }
}

/** Like the encoder, a browser's decoder is slower to call than an instant or an id is to read. */
function readText(buffer: CoreBuffer, offset: number, length: number): string {
  const end = offset + length;
  let text = '';
  for (let i = offset; i < end; i++) {
    const unit = buffer[i]!;
    if (unit > 0x7f || length > SHORT_TEXT_BYTES)
      return fromUtf8.decode(buffer.subarray(offset, end));
    text += String.fromCharCode(unit);
  }
  return text;
}

/** The length of a text in UTF-8, where half of a surrogate pair alone takes three bytes. */
function textByteLength(text: string): number {
  let length = text.length;
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    if (unit < 0x80) continue;
    if (unit < 0x800) length += 1;
    else if (unit >= 0xd800 && unit <= 0xdbff && isLowSurrogate(text.charCodeAt(i + 1))) {
      length += 2;
      i++;
    } else length += 2;
  }
  return length;
}

function isLowSurrogate(unit: number): boolean {
  return unit >= 0xdc00 && unit <= 0xdfff;
}
