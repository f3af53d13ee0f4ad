import { spawn } from 'node:child_process';
import { once } from 'node:events';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { lockFile } from './lock';

const LOCK = path.resolve('src/data/database/lock.ts');

const hold = async (file: string, tellsStartTimes: boolean) => {
  const script = `const { lockFile } = await import(${JSON.stringify(LOCK)});
    lockFile(${JSON.stringify(file)}, ${tellsStartTimes});
    setTimeout(() => (gc(), setTimeout(() => console.log('held'), 50)));
    setInterval(() => {}, 1000);`;
  const args = ['--expose-gc', '--import', 'tsx', '--input-type=module', '--eval', script];
  const holder = spawn(process.execPath, args, { stdio: ['ignore', 'pipe', 'inherit'] });
  onTestFinished(() => void holder.kill('SIGKILL'));
  await once(holder.stdout, 'data');
  return async () => {
    const ended = once(holder, 'exit');
    holder.kill('SIGKILL');
    await ended;
  };
};

it.each([
  ['that tells start times', true],
  ['without them', false],
])(
  'keeps a second process out on a system %s, until the first one ends in any way',
  async (_system, tellsStartTimes) => {
    const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'lock-'));
    onTestFinished(() => fs.rmSync(folder, { recursive: true }));
    const file = path.join(folder, 'records.lock');
    // Left behind by a power cut, with a number that another program has now.
    fs.writeFileSync(file, `${process.pid}`);
    const kill = await hold(file, tellsStartTimes);
    expect(() => lockFile(file, tellsStartTimes)).toThrow('records is in use by');
    await kill();

    const unlock = lockFile(file, tellsStartTimes);
    expect(() => lockFile(file, tellsStartTimes)).toThrow('records is in use by');
    unlock();
    lockFile(file, tellsStartTimes)();
  },
  30_000,
);
