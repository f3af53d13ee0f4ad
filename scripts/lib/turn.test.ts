import fs from 'node:fs';
import { expect, it, onTestFinished, vi } from 'vitest';
import { inTurn } from './turn.mjs';

it("waits for no old lock whose process's number belongs to another user by now", async () => {
  const name = `turn-test-${process.pid}`;
  const lock = `.cache/${name}.lock`;
  fs.mkdirSync('.cache', { recursive: true });
  fs.writeFileSync(lock, '1');
  const before = new Date(Date.now() - 3_600_000);
  fs.utimesSync(lock, before, before);
  const kill = vi.spyOn(process, 'kill').mockImplementation(() => {
    throw Object.assign(new Error('kill EPERM'), { code: 'EPERM' });
  });
  onTestFinished(() => kill.mockRestore());
  expect(await inTurn(name, async () => 'done')).toBe('done');
});
