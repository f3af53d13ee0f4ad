import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ScanResult } from '@/features/body';
import { realTimers } from '@/platform/time';
import { DRAWN_HEIGHT_CM, drawnFront, drawnSide, withLandmarks } from '../geometry/test-masks';
import type { Words } from './guidance';
import { createScanSession } from './session';

const FRONT = drawnFront();
const SIDE = drawnSide();

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

const startSession = (
  saveResult: (result: ScanResult) => { sessionId: string | null } = () => ({ sessionId: 'a' }),
) => {
  const phone = { sees: FRONT, isAwake: false, isSensing: false, spoken: [] as Words[] };
  const session = createScanSession(
    {
      clock: () => new Date(),
      timers: realTimers,
      keepAwake: { createHold: () => (isAwake) => Object.assign(phone, { isAwake }) },
      readLatestWeight: () => ({ weightKg: 60, localDate: '2026-01-01' }),
      saveResult,
    },
    {
      fieldOfView: async () => null,
      motion: {
        start: () => Object.assign(phone, { isSensing: true }),
        stop: () => Object.assign(phone, { isSensing: false }),
        read: async () => ({ x: 0, y: -9.8, z: 0 }),
      },
    },
  );
  session.slots.probeRef.current = async () => phone.sees;
  session.slots.captureRef.current = async ({ onPhotoTaken, onPhotoReady }) => {
    onPhotoTaken();
    onPhotoReady({ jpegBase64: 'photo', orientation: 1 });
    return phone.sees;
  };
  session.setVoice((words) => phone.spoken.push(words));
  session.setInFront(true);
  session.start(DRAWN_HEIGHT_CM);
  const state = session.store.getState;
  const scanBoth = async () => {
    for (const view of [FRONT, SIDE]) {
      phone.sees = view;
      await pass(6000);
      expect(state().photo).not.toBeNull();
      session.continue();
      expect(state()).toMatchObject({ photo: null, overlay: null });
    }
  };
  return { session, phone, state, scanBoth };
};

it('saves once after both photos, and leaves nothing running', async () => {
  const save = vi.fn((_: ScanResult) => ({ sessionId: 'a' }));
  const { session, phone, scanBoth } = startSession(save);
  expect(phone).toMatchObject({ isAwake: true, isSensing: true });
  await scanBoth();
  session.continue();
  session.retry();
  expect(save.mock.calls).toMatchObject([
    [
      {
        heightCm: 160,
        weightKg: 60,
        methodVersion: 'scan-geometry/3',
        circumferencesCm: { waist: 70.7 },
      },
    ],
  ]);
  expect(phone).toMatchObject({ isAwake: false, isSensing: false });
  expect(phone.spoken.at(-1)).toBe('bodyScan.done.title');
  expect(vi.getTimerCount()).toBe(0);
});

it('saves again after a failure, and scans anew after a refusal', async () => {
  const save = vi.fn(() => ({ sessionId: null }));
  save.mockImplementationOnce(() => {
    throw new Error('full');
  });
  const { session, state, scanBoth } = startSession(save);
  await scanBoth();
  expect(state().save.kind).toBe('failed');
  session.retry();
  expect(state().save.kind).toBe('rejected');
  session.retry();
  expect(state()).toMatchObject({
    save: { kind: 'idle' },
    flow: { phase: { step: 'front' }, front: null },
  });
});

it('never counts down in an empty room, and says so once', async () => {
  const { phone, state } = startSession();
  phone.sees = { ...FRONT, landmarks: [] };
  await pass(3400);
  expect(phone.spoken).toEqual(['bodyScan.step.front']);
  await pass(60_000);
  expect(phone.spoken).toEqual(['bodyScan.step.front', 'bodyScan.live.no_person']);
  expect(state().flow.phase).toMatchObject({ kind: 'position', guide: 'no_person' });
});

it('does not repeat a guide that only flickered', async () => {
  const { phone } = startSession();
  const far = withLandmarks(FRONT, /Ankle|Knee/, { y: 0.68 });
  for (const [sees, ms] of [
    [far, 4000],
    [SIDE, 400],
    [far, 5000],
  ] as const) {
    phone.sees = sees;
    await pass(ms);
  }
  expect(phone.spoken.slice(1)).toEqual(['bodyScan.live.too_far']);
});

it('breaks the countdown in the background, and goes on after it', async () => {
  const { session, phone, state } = startSession();
  await pass(1000);
  session.setInFront(false);
  await pass(10_000);
  expect(state().flow.phase).toMatchObject({ guide: 'tilt_unknown' });
  expect(phone).toMatchObject({ isAwake: false, isSensing: false });
  session.setInFront(true);
  await pass(1000);
  expect(state().flow.phase.kind).toBe('countdown');
});

it('outlives failed probes and a failed photo, and clears the alert when the camera answers', async () => {
  const { session, state } = startSession();
  const { probeRef, captureRef } = session.slots;
  probeRef.current = () => Promise.reject(new Error('off'));
  captureRef.current = null;
  session.onCameraError();
  await pass(2000);
  expect(state().cameraFailed).toBe(true);
  probeRef.current = async () => FRONT;
  await pass(5900);
  expect(state()).toMatchObject({
    cameraFailed: false,
    flow: { phase: { notice: 'capture_failed' } },
  });
});

it('drops a photo that arrives after it was closed', async () => {
  const { session, state } = startSession();
  session.slots.captureRef.current = async ({ onPhotoReady }) => {
    session.close();
    onPhotoReady({ jpegBase64: 'photo', orientation: 1 });
    return FRONT;
  };
  await pass(6000);
  expect(state()).toMatchObject({ photo: null, overlay: null, flow: { front: null } });
  expect(vi.getTimerCount()).toBe(0);
});

it('runs nothing when the camera is allowed after it was closed', () => {
  const { session, phone } = startSession();
  session.close();
  session.start(DRAWN_HEIGHT_CM);
  expect(phone).toMatchObject({ isAwake: false, isSensing: false });
  expect(vi.getTimerCount()).toBe(0);
});
