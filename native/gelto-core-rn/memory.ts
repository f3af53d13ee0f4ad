import type { Memory } from './contract/codec';
import type { CoreEntries } from './contract/entries';

/** The bridge holds no buffers of its own: every one comes from the library and returns to it. */
export function memoryOf(library: CoreEntries): Memory {
  return {
    alloc: library.gelto_core_ffi_buffer_alloc,
    textToBuffer: library.gelto_core_ffi_text_to_buffer,
    textFromBuffer: library.gelto_core_ffi_text_from_buffer,
    textByteLength: library.gelto_core_ffi_text_byte_length,
    readText: library.gelto_core_ffi_read_text_from_buffer,
  };
}
