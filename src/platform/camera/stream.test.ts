import { afterEach, expect, it, vi } from 'vitest';
import { openStream } from './stream';

afterEach(() => void vi.unstubAllGlobals());

const BACK = { label: 'camera2 0, facing back', deviceId: 'main' };
const WIDE = { label: 'camera2 2, facing back', deviceId: 'wide' };

it.each([
  ['the main lens of an Android phone', 'Android', [WIDE, BACK], ['main']],
  [
    'any other when that one fails',
    'Android',
    [WIDE, { ...BACK, deviceId: 'busy' }],
    ['busy', 'any'],
  ],
  ['the main lens once all have names', 'Android', [BACK, WIDE], ['any', 'main'], false],
  ['the only lens once', 'Android', [BACK], ['any'], false],
  ['any of an iPhone, without waiting for their list', 'iPhone', null, ['any']],
])('opens %s', async (_lens, userAgent, list, expected, isAllowed = true) => {
  const asked: unknown[] = [];
  const mediaDevices = {
    enumerateDevices: () => {
      if (!list) return new Promise(() => {});
      const isNamed = isAllowed || asked.length > 0;
      return Promise.resolve(list.map((each) => (isNamed ? each : { label: '', deviceId: '' })));
    },
    getUserMedia: async ({ video }: { video: MediaTrackConstraints }) => {
      const lens = (video.deviceId as { exact: string } | undefined)?.exact ?? 'any';
      asked.push(lens);
      if (lens === 'busy') throw new Error('busy');
      const track = { stop: () => {}, getSettings: () => list?.at(-1) };
      return { getTracks: () => [track], getVideoTracks: () => [track] };
    },
  };
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints: 5, mediaDevices });
  await openStream('back');
  expect(asked).toEqual(expected);
});
