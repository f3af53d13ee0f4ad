import type { Memory } from './contract/codec';
import { lift, lower } from './contract/crossing';
import {
  CALL_FAILED,
  CALL_SUCCEEDED,
  type CallStatus,
  type CoreBuffer,
  type CoreEntries,
} from './contract/entries';
import { CoreError, CoreErrorDetail } from './contract/error';
import type { Kind } from './contract/kinds';
import {
  type CoreOperations,
  OPERATIONS,
  type Operation,
  type OperationName,
} from './contract/operations';
import { coreEntries } from './load';
import { memoryOf } from './memory';

export { CoreError } from './contract/error';
export * from './contract/records';

export const bmi = bind('bmi');
export const bmiCategory = bind('bmiCategory');
export const bodyFatEstimate = bind('bodyFatEstimate');
export const bodyTrend = bind('bodyTrend');
export const companionCare = bind('companionCare');
export const dosePeriods = bind('dosePeriods');
export const gamificationBadges = bind('gamificationBadges');
export const gamificationStreaks = bind('gamificationStreaks');
export const levelSeries = bind('levelSeries');
export const matchLogs = bind('matchLogs');
export const nextDose = bind('nextDose');
export const normalizeSearch = bind('normalizeSearch');
export const nutritionTargets = bind('nutritionTargets');
export const occurrences = bind('occurrences');
export const progress = bind('progress');

function bind<N extends OperationName>(name: N): CoreOperations[N] {
  const operation: Operation = OPERATIONS[name];
  return ((...values: readonly unknown[]) => callCore(operation, values)) as CoreOperations[N];
}

function callCore({ entry, args, result }: Operation, values: readonly unknown[]): unknown {
  const library = coreEntries();
  const memory = memoryOf(library);
  const crossing = lowerAll(args, values, memory, library);
  const status: CallStatus = { code: CALL_SUCCEEDED };
  const run = library[`gelto_core_ffi_${entry}` as 'gelto_core_ffi_bmi'];
  const returned = run(...crossing, status);
  if (status.code === CALL_SUCCEEDED) {
    return takeBack(returned, library, () => lift(result, returned, memory));
  }
  throw readFailure(status, library, memory);
}

/** The library owns the buffers only once it is called, so those of a call that fails before go back. */
function lowerAll(
  kinds: readonly Kind[],
  values: readonly unknown[],
  memory: Memory,
  library: CoreEntries,
): (number | CoreBuffer)[] {
  const crossing: (number | CoreBuffer)[] = [];
  try {
    kinds.forEach((kind, i) => {
      crossing.push(lower(kind, values[i], memory));
    });
  } catch (error) {
    for (const made of crossing) free(made, library);
    throw error;
  }
  return crossing;
}

function readFailure({ code, error }: CallStatus, library: CoreEntries, memory: Memory): Error {
  if (!error) return new Error(`The calculation library failed with code ${code}`);
  return takeBack(error, library, () =>
    code === CALL_FAILED
      ? new CoreError(lift(CoreErrorDetail, error, memory))
      : new Error(memory.textFromBuffer(error)),
  );
}

/** Reads what the library gave and hands the buffer back, also when it cannot be read. */
function takeBack<T>(given: number | CoreBuffer, library: CoreEntries, read: () => T): T {
  try {
    return read();
  } finally {
    free(given, library);
  }
}

function free(given: number | CoreBuffer, library: CoreEntries): void {
  if (typeof given !== 'number') library.gelto_core_ffi_buffer_free(given);
}
