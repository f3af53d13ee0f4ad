import type { OperationEntry } from './operations';

export type CoreBuffer = Uint8Array<ArrayBuffer>;

/** The bridge makes one for each call; the library writes into it how the call ended. */
export type CallStatus = { code: number; error?: CoreBuffer };

export const CALL_SUCCEEDED = 0;
/** `error` holds a `CoreError`. */
export const CALL_FAILED = 1;
/** `error` holds a text that describes a fault inside the library. */
export const CALL_CRASHED = 2;

export type CoreEntries = {
  gelto_core_ffi_contract_version(): number;
  gelto_core_ffi_buffer_alloc(size: number): CoreBuffer;
  gelto_core_ffi_buffer_free(buffer: CoreBuffer): void;
  gelto_core_ffi_text_to_buffer(text: string): CoreBuffer;
  gelto_core_ffi_text_from_buffer(buffer: CoreBuffer): string;
  gelto_core_ffi_text_byte_length(text: string): number;
  gelto_core_ffi_read_text_from_buffer(buffer: CoreBuffer, offset: number, length: number): string;
} & OperationEntries;

/** Two for each operation: its checksum and the operation itself. */
export type OperationEntries = {
  [E in OperationEntry as `gelto_core_ffi_checksum_${E}`]: () => number;
} & {
  [E in OperationEntry as `gelto_core_ffi_${E}`]: OperationFunction;
};

/** Takes the operation's arguments in order, then the call status. */
export type OperationFunction = (
  ...args: readonly (number | CoreBuffer | CallStatus)[]
) => number | CoreBuffer;

declare global {
  /** Where the native module puts the library's entries. */
  var NativeGeltoCoreFfi: CoreEntries | undefined;
}
