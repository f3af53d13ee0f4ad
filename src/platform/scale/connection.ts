import type { TimerHandle, Timers } from '../time';
import type { ScaleAdvert } from './source';

export type Device = { name?: string | null; gatt: Connection };

type Connection = {
  readonly connected: boolean;
  connect: () => Promise<unknown>;
  disconnect: () => void;
  getPrimaryService: (
    uuid: number,
  ) => Promise<{ getCharacteristic: (uuid: number) => Promise<Characteristic> }>;
};

type Characteristic = EventTarget & {
  readonly value?: DataView | null;
  startNotifications: () => Promise<unknown>;
};

/** How often the last frame is repeated, and a lost connection is tried again. */
export const SCALE_BEAT_MS = 1000;

/** A scale sleeps between weigh-ins and then drops its connection: this connects until stopped. */
export const follow = (
  { name, gatt }: Device,
  onAdvert: (advert: ScaleAdvert) => void,
  timers: Timers,
): (() => void) => {
  let state: 'apart' | 'connecting' | 'subscribed' | 'stopped' = 'apart';
  let listening = new AbortController();
  let last: ScaleAdvert | null = null;
  let timer: TimerHandle;
  const isStopped = () => state === 'stopped';

  const subscribe = async ({ service, characteristic }: (typeof CHANNELS)[number]) => {
    const channel = await (await gatt.getPrimaryService(service)).getCharacteristic(characteristic);
    const serviceUuid = service.toString(16);
    const tell = () => {
      if (!channel.value) return;
      const { buffer, byteOffset, byteLength } = channel.value;
      const bytes = [...new Uint8Array(buffer, byteOffset, byteLength)];
      // The browser's own id of a device is another one after each restart.
      last = { deviceId: name || serviceUuid, serviceUuid, bytes };
      onAdvert(last);
    };
    channel.addEventListener('characteristicvaluechanged', tell, { signal: listening.signal });
    await channel.startNotifications();
  };

  const connect = async (): Promise<boolean> => {
    await gatt.connect();
    for (const channel of CHANNELS) {
      if (isStopped()) return false;
      try {
        await subscribe(channel);
        return true;
      } catch {
        // Each model has one of the two services.
      }
    }
    return false;
  };

  const reconnect = async () => {
    listening.abort();
    listening = new AbortController();
    last = null;
    state = 'connecting';
    const isSubscribed = await connect().catch(() => false);
    if (isStopped()) gatt.disconnect();
    else state = isSubscribed ? 'subscribed' : 'apart';
  };

  const beat = () => {
    timer = timers.set(beat, SCALE_BEAT_MS);
    if (state === 'connecting') return;
    if (state === 'apart' || !gatt.connected) void reconnect();
    else if (last) onAdvert(last);
  };

  beat();
  return () => {
    state = 'stopped';
    timers.clear(timer);
    listening.abort();
    gatt.disconnect();
  };
};

/** Body Composition first: a scale that has both tells more there. */
const CHANNELS = [
  { service: 0x181b, characteristic: 0x2a9c },
  { service: 0x181d, characteristic: 0x2a9d },
];
