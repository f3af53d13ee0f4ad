import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ScaleAdvert } from './source';
import { createNativeScaleBleSource } from './web-bluetooth';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A nameless scale that only weighs, and can be reached only while it is awake. */
const openScale = async () => {
  const channel = Object.assign(new EventTarget(), {
    value: null as DataView | null,
    startNotifications: async () => {},
  });
  const gatt = {
    isAwake: false,
    connected: false,
    connect: async () => {
      await new Promise((resolve) => setTimeout(resolve, 100));
      if (!gatt.isAwake) throw new Error('out of range');
      gatt.connected = true;
    },
    disconnect: () => {
      gatt.connected = false;
    },
    getPrimaryService: async (uuid: number) => {
      if (uuid !== 0x181d) throw new Error('no such service');
      return { getCharacteristic: async () => channel };
    },
  };
  const source = createNativeScaleBleSource({
    getAvailability: async () => true,
    requestDevice: async () => ({ gatt }),
  });
  await source.prepare();
  const heard: ScaleAdvert[] = [];
  const stop = await source.scan((advert) => heard.push(advert));
  const send = (byte: number) => {
    channel.value = new DataView(Uint8Array.of(9, byte, 9).buffer, 1, 1);
    channel.dispatchEvent(new Event('characteristicvaluechanged'));
  };
  return { gatt, heard, stop, send };
};

it('waits for the scale, repeats its last frame while connected, and finds it again', async () => {
  const { gatt, heard, stop, send } = await openScale();
  const heardWithin = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    return heard.splice(0).flatMap(({ bytes }) => bytes);
  };
  await heardWithin(2500);
  gatt.isAwake = true;
  await heardWithin(1000);
  send(1);
  expect(heard).toEqual([{ deviceId: '181d', serviceUuid: '181d', bytes: [1] }]);
  expect(await heardWithin(2000)).toEqual([1, 1, 1]);

  gatt.disconnect();
  expect(await heardWithin(3000)).toEqual([]);
  send(2);
  stop();
  send(3);
  expect([await heardWithin(3000), gatt.connected, vi.getTimerCount()]).toEqual([[2], false, 0]);
});

it('ends a connection that came about after the stop', async () => {
  const { gatt, stop } = await openScale();
  gatt.isAwake = true;
  stop();
  await vi.advanceTimersByTimeAsync(5000);
  expect(gatt.connected).toBe(false);
});

it.each([
  ['NotFoundError', 'User cancelled the requestDevice() chooser.', 'cancelled'],
  ['NotFoundError', 'User denied the browser permission to scan for Bluetooth devices.', 'denied'],
  ['SecurityError', 'Access to the feature "bluetooth" is disallowed.', 'denied'],
  ['NotFoundError', 'Bluetooth adapter not available.', 'off'],
  ['NotFoundError', 'Bluetooth Low Energy not available.', 'unsupported'],
])('takes %s "%s" for %s', async (name, message, answer) => {
  const source = createNativeScaleBleSource({
    getAvailability: async () => true,
    requestDevice: () => Promise.reject(new DOMException(message, name)),
  });
  expect(await source.prepare()).toBe(answer);
});
