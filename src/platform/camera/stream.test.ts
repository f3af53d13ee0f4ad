import { afterEach, expect, it, vi } from 'vitest';
import { createCameraAccess } from './access';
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
  ['any before the cameras have names', 'Android', [{ label: '', deviceId: '' }], ['any']],
  ['any of an iPhone, without waiting for their list', 'iPhone', null, ['any']],
])('opens %s', async (_lens, userAgent, list, expected) => {
  const asked: unknown[] = [];
  const mediaDevices = {
    enumerateDevices: () => (list ? Promise.resolve(list) : new Promise(() => {})),
    getUserMedia: async ({ video }: { video: MediaTrackConstraints }) => {
      const lens = (video.deviceId as { exact: string } | undefined)?.exact ?? 'any';
      asked.push(lens);
      if (lens === 'busy') throw new Error('busy');
    },
  };
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints: 5, mediaDevices });
  await openStream('back');
  expect(asked).toEqual(expected);
});

it('allows a preview only once the question has let go of the camera', async () => {
  let open = (_stream: { getTracks: () => [] }) => {};
  const status = Object.assign(new EventTarget(), { state: 'granted' });
  vi.stubGlobal('document', new EventTarget());
  vi.stubGlobal('navigator', {
    userAgent: 'Linux',
    permissions: { query: async () => status },
    mediaDevices: Object.assign(new EventTarget(), {
      enumerateDevices: async () => [],
      getUserMedia: () => new Promise((resolve) => (open = resolve)),
    }),
  });
  const access = createCameraAccess();
  const answer = access?.requestPermission();
  await access?.refresh();
  expect(access?.store.getState().permission).toBe('undetermined');
  open({ getTracks: () => [] });
  await answer;
  expect(access?.store.getState().permission).toBe('granted');
});
