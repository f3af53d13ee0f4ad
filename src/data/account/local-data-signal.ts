import { createSignal } from '../signal';

/**
 * After local keys or local tables were cleared for an account's sake. A service that keeps a copy
 * of any of them in memory reads it again.
 */
export const { on: onLocalDataCleared, emit: emitLocalDataCleared } = createSignal();
