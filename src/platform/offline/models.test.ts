/*
 * Runs the model download against a stubbed `fetch` and cache under fake timers, so that the test
 * decides when each piece arrives and how much time passes between them.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { keepModelFiles, STALL_LIMIT_MS } from './models';

/** A server that sends what the test pushes, and a store for what has come whole. */
const startNetwork = () => {
  vi.useFakeTimers();
  const kept = new Map<string, Response>();
  const sending = new Map<string, ReadableStreamDefaultController>();
  const asked: string[] = [];
  const cache = {
    match: async (file: string) => kept.get(file),
    put: async (file: string, response: Response) => void kept.set(file, response),
  };
  vi.stubGlobal('caches', { open: async () => cache });
  vi.stubGlobal('fetch', async (file: string, { signal }: { signal: AbortSignal }) => {
    asked.push(file);
    const start = (stream: ReadableStreamDefaultController) => {
      sending.set(file, stream);
      // A real `fetch` breaks its body off on abort; for a stream already closed, as that of 'a',
      // this does nothing.
      signal.addEventListener('abort', () => stream.error(signal.reason));
    };
    return new Response(new ReadableStream({ start }), {
      headers: { 'content-type': 'application/wasm' },
    });
  });
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });
  const send = async (file: string, text: string) => {
    // Lets the pending promises run first: until `fetch` was called there is no stream, and the
    // piece would be lost.
    await vi.advanceTimersByTimeAsync(0);
    sending.get(file)?.enqueue(new TextEncoder().encode(text));
    await vi.advanceTimersByTimeAsync(0);
  };
  return { kept, asked, send, finish: (file: string) => sending.get(file)?.close() };
};

it('waits for a slow download, gives up one that stands still, and goes on from what has come', async () => {
  const { kept, asked, send, finish } = startNetwork();
  const first = keepModelFiles(['a', 'b']);
  // Handles the rejection from the start, since it comes while the timers are being advanced.
  const outcome = first.then(
    () => 'kept',
    () => 'failed',
  );
  for (const piece of ['1', '2', '3']) {
    await send('a', piece);
    // The pieces span 87 s, yet no gap reaches 30 s. 'b' brings nothing, but shares the timer that
    // 'a' restarts.
    await vi.advanceTimersByTimeAsync(STALL_LIMIT_MS - 1000);
  }
  finish('a');
  expect(keepModelFiles(['a', 'b'])).toBe(first);
  // Completes 30 s since '3', so the abort hits 'b'.
  await vi.advanceTimersByTimeAsync(1000);
  expect(await outcome).toBe('failed');

  const second = keepModelFiles(['a', 'b']);
  await send('b', '4');
  finish('b');
  await second;
  expect(asked).toEqual(['a', 'b', 'b']);
  expect(await kept.get('a')?.text()).toBe('123');
  expect(kept.get('b')?.headers.get('content-type')).toBe('application/wasm');
});
