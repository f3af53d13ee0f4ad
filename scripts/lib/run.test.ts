import { spawn } from 'node:child_process';
import { once } from 'node:events';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, it, onTestFinished } from 'vitest';

const isRunning = (pid: number) => {
  try {
    process.kill(pid, 0);
    return true;
  } catch {
    return false;
  }
};

it.each([
  ['SIGTERM', 143],
  ['SIGINT', 130],
  ['SIGHUP', 129],
  ['a failed step', 1],
] as const)('%s ends all that a command has begun, and what that began', async (end, status) => {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'run-test-'));
  onTestFinished(() => fs.rmSync(folder, { recursive: true }));
  const [begun, failing] = [path.join(folder, 'begun'), path.join(folder, 'failing')];
  const command = spawn(process.execPath, [
    '--input-type=module',
    '--eval',
    `import { must } from './scripts/lib/run.mjs';
     must('The long step', 'sh', ['-c', 'sleep 60 & echo $! > ${begun}; wait']);
     must('The other', 'sh', ['-c', 'until [ -e ${failing} ]; do sleep 0.1; done; exit 1']);`,
  ]);
  const ended = once(command, 'exit');
  const readBegun = () => (fs.existsSync(begun) ? Number(fs.readFileSync(begun, 'utf8')) : 0);
  await expect.poll(readBegun, { timeout: 20_000 }).toBeGreaterThan(0);
  const grandchild = readBegun();

  if (end === 'a failed step') fs.writeFileSync(failing, '');
  else command.kill(end);
  expect(await ended).toEqual([status, null]);
  await expect.poll(() => isRunning(grandchild), { timeout: 20_000 }).toBe(false);
});
