import { expect, it, onTestFinished, vi } from 'vitest';
import type { FromPlayer, ToPlayer } from './messages';

const FRAME_MS = 16;

/** The worker with one canvas, before a display of 60 frames a second. */
const startPlayer = async () => {
  vi.useFakeTimers();
  vi.resetModules();
  const worker = new EventTarget();
  const told: boolean[] = [];
  const fetch = vi.fn(async () => new Response('a picture'));
  const drawImage = vi.fn();
  const canvas = { width: 1, height: 1, getContext: () => ({ clearRect: () => {}, drawImage }) };
  const close = () => {};
  const globals = {
    self: Object.assign(worker, { postMessage: (word: FromPlayer) => told.push(word.isPlaying) }),
    fetch,
    ImageDecoder: class {
      tracks = { ready: Promise.resolve(), selectedTrack: { frameCount: 2 } };
      decode = async () => ({ image: { duration: 100_000, close } });
      close = close;
    },
    createImageBitmap: async () => ({ width: 1, height: 1, close }),
    requestAnimationFrame: (draw: () => void) => setTimeout(draw, FRAME_MS),
  };
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });
  await import('./player.worker');
  const send = (data: Record<string, unknown>) =>
    worker.dispatchEvent(new MessageEvent('message', { data: { id: 1, ...data } as ToPlayer }));
  send({ kind: 'canvas', canvas });
  return {
    told,
    fetch,
    drawImage,
    play: () => send({ kind: 'play', source: 'zizu.webp' }),
    pause: () => send({ kind: 'pause' }),
  };
};

it('tells of a picture that was paused between its first frame and the word of it', async () => {
  const { told, drawImage, play, pause } = await startPlayer();
  play();
  await vi.waitUntil(() => drawImage.mock.calls.length > 0, { interval: 1 });
  pause();
  await vi.advanceTimersByTimeAsync(1000);
  expect(told).toEqual([]);
  play();
  await vi.advanceTimersByTimeAsync(1000);
  expect(told).toEqual([true]);
});

it('asks again for a picture that did not come, for as long as it is to play', async () => {
  const { told, fetch, play, pause } = await startPlayer();
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  fetch.mockResolvedValueOnce(new Response('', { status: 502 }));
  play();
  await vi.advanceTimersByTimeAsync(15_000);
  expect(told).toEqual([false, false]);
  pause();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(fetch).toHaveBeenCalledTimes(2);

  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  play();
  await vi.advanceTimersByTimeAsync(15_000);
  expect(told).toEqual([false, false, false, true]);
});
