import { createSignal } from '@/data/signal';

/** After every change of the nights: entered here, pulled, imported or removed. */
export const { on: onSleepChanged, emit: emitSleepChanged } = createSignal();
