import { createSignal } from '@/data/signal';

/** After every change of medications, schedules or dose logs, from here or another device. */
export const { on: onScheduleChanged, emit: emitScheduleChanged } = createSignal();

/** After a dose was logged as taken on this device. */
export const { on: onDoseLogged, emit: emitDoseLogged } = createSignal();
