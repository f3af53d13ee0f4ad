import { loadCore } from './load';
import { nativeModules } from './native-modules';

// Whatever imports this first fails with it, so no screen shows the figures of a library that differs.
loadCore(nativeModules);

export * from './bindings';
export * as gelto_core_ffi from './bindings';

/** For callers that expect to await the loading; it is complete before they can call this. */
export async function initializeAsync(): Promise<void> {}
