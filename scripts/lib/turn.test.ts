import fs from 'node:fs';
import { expect, it, onTestFinished, vi } from 'vitest';
import { inTurn } from './turn.mjs';

const NAME = `turn-test-${process.pid}`;

it.each([-1, 1])('waits for no lock that a power cut left behind, %i hours old', async (hours) => {
  const lock = `.cache/${NAME}.lock`;
  fs.mkdirSync('.cache', { recursive: true });
  // The number of a process that always runs.
  fs.writeFileSync(lock, '1');
  const made = new Date(Date.now() - hours * 3_600_000);
  fs.utimesSync(lock, made, made);
  expect(await inTurn(NAME, async () => 'done')).toBe('done');
});

it('waits for another command as long as that works', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const done: string[] = [];
  const work = (name: string, ms: number) =>
    inTurn(NAME, () => new Promise<void>((resolve) => setTimeout(resolve, ms))).then(() =>
      done.push(name),
    );
  const both = [work('long', 30_000), work('short', 0)];
  while (done.length < both.length) {
    await vi.advanceTimersByTimeAsync(1000);
    // The files keep real time.
    await fs.promises.stat('.cache');
  }
  expect(done).toEqual(['long', 'short']);
});
