// A browser cannot hear advertisements. By their owners' reports these scales send the same bytes
// over a connection, so this connects and passes them on as if they had been advertised.
import { realTimers, type Timers } from '../time';
import type { Device } from './connection';
import type { ScaleBleSource, ScalePreparation } from './source';

/** What is used here of the browser's Web Bluetooth. */
export type Bluetooth = {
  getAvailability: () => Promise<boolean>;
  requestDevice: (options: { filters: { services: number[] }[] }) => Promise<Device>;
};

export const createNativeScaleBleSource = (
  bluetooth = (globalThis.navigator as { bluetooth?: Bluetooth } | undefined)?.bluetooth,
  timers: Timers = realTimers,
): ScaleBleSource => {
  let chosen: Device | null = null;
  return {
    supported: bluetooth !== undefined,
    hearsPicked: true,
    prepare: async () => {
      try {
        if (!(await bluetooth?.getAvailability()) || !bluetooth) return 'unsupported';
        const filters = SERVICES.map((service) => ({ services: [service] }));
        chosen = await bluetooth.requestDevice({ filters });
        return 'ready';
      } catch (error) {
        return refusalOf(error);
      }
    },
    scan: async (onAdvert) => {
      if (!chosen) throw new Error('scale.not_chosen');
      const { follow } = await import('./connection');
      return follow(chosen, onAdvert, timers);
    },
  };
};

/** Body Composition and Weight Scale. What is read of them is loaded with the first weigh-in. */
const SERVICES = [0x181b, 0x181d];

/** The browser gives most refusals one name, "NotFoundError"; only the message tells them apart. */
const REFUSALS: readonly (readonly [RegExp, ScalePreparation])[] = [
  [/cancel/i, 'cancelled'],
  [/^(Security|NotAllowed)Error|denied|disabled/i, 'denied'],
  [/adapter/i, 'off'],
];

const refusalOf = (error: unknown): ScalePreparation =>
  REFUSALS.find(([words]) => words.test(String(error)))?.[1] ?? 'unsupported';
