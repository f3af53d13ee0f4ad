import { beforeEach, expect, test, vi } from 'vitest';
import { installCore } from '../gelto-core/install';
import { operationChecksum } from './contract/checksum';
import type { CoreEntries } from './contract/entries';
import { OPERATIONS } from './contract/operations';
import { EXPECTED_CHECKSUMS, loadCore } from './load';

const library = (replaced: Partial<CoreEntries> = {}) => ({
  GeltoCoreRn: {
    installCore() {
      installCore();
      Object.assign(globalThis.NativeGeltoCoreFfi!, replaced);
    },
  },
});

beforeEach(() => {
  globalThis.NativeGeltoCoreFfi = undefined;
});

test('the expected checksums are those of the interface', () => {
  const checksums = Object.values(OPERATIONS).map((each) => [each.entry, operationChecksum(each)]);
  expect(Object.entries(EXPECTED_CHECKSUMS)).toEqual(checksums);
  loadCore(library());
});

test.each([29, 31])('contract version %i stops the loading before any checksum', (found) => {
  const checksum = vi.fn();
  const modules = library({
    gelto_core_ffi_contract_version: () => found,
    gelto_core_ffi_checksum_bmi: checksum,
  });
  const mismatch = { kind: 'contract_version', found, expected: 30 };
  expect(() => loadCore(modules)).toThrow(
    expect.objectContaining({ name: 'CoreLoadError', mismatch }),
  );
  expect(checksum).not.toHaveBeenCalled();
});

test('the first operation that differs stops the loading and is named', () => {
  const later = vi.fn();
  const modules = library({
    gelto_core_ffi_checksum_match_logs: () => 1,
    gelto_core_ffi_checksum_next_dose: later,
  });
  expect(() => loadCore(modules)).toThrow('gelto_core_ffi_checksum_match_logs');
  expect(later).not.toHaveBeenCalled();
});

test('a missing library is named', () => {
  expect(() => loadCore({})).toThrow('GeltoCoreRn');
});
