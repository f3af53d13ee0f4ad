import type { CoreEntries } from './contract/entries';
import { CONTRACT_VERSION, type OperationEntry } from './contract/operations';
import { CoreLoadError } from './load-error';
import { type GeltoCoreRn, type NativeModules, requireNativeModule } from './native-modules';

/**
 * What the bridge was built for, in the order of the check. A change of the interface changes these
 * numbers, and with them the library that is accepted.
 */
export const EXPECTED_CHECKSUMS: Readonly<Record<OperationEntry, number>> = {
  bmi: 36302,
  bmi_category: 21575,
  body_fat_estimate: 40856,
  body_trend: 15853,
  companion_care: 34337,
  dose_periods: 566,
  gamification_badges: 15603,
  gamification_streaks: 43879,
  level_series: 1694,
  match_logs: 3412,
  next_dose: 3482,
  normalize_search: 45494,
  nutrition_targets: 20158,
  occurrences: 13829,
  progress: 37962,
};

/** Installs the library and proves that it speaks this bridge's interface; raises when it does not. */
export function loadCore(modules: NativeModules): void {
  requireNativeModule<GeltoCoreRn>(modules, 'GeltoCoreRn').installCore();
  initialize();
}

/** Looked up for every call: whoever replaces the library replaces it for all. */
export function coreEntries(): CoreEntries {
  const entries = globalThis.NativeGeltoCoreFfi;
  if (!entries) throw new Error('The calculation library is not installed');
  return entries;
}

export function initialize(): void {
  const found = coreEntries().gelto_core_ffi_contract_version();
  if (found !== CONTRACT_VERSION) {
    throw new CoreLoadError({ kind: 'contract_version', found, expected: CONTRACT_VERSION });
  }
  for (const [operation, expected] of Object.entries(EXPECTED_CHECKSUMS)) {
    const entry = `gelto_core_ffi_checksum_${operation as OperationEntry}` as const;
    if (coreEntries()[entry]() !== expected) throw new CoreLoadError({ kind: 'checksum', entry });
  }
}
