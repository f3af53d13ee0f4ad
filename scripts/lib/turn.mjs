import fs from 'node:fs';
import os from 'node:os';

const WAIT_MS = 200;
/** Longer than any installation or build: what is older was left behind by a killed command. */
const LONGEST_MS = 10 * 60_000;

/**
 * Two commands of this project at once would replace files under each other's feet, so the second one
 * waits until the first has done this work.
 */
export const inTurn = async (name, work) => {
  const lock = `.cache/${name}.lock`;
  fs.mkdirSync('.cache', { recursive: true });
  while (!take(lock)) await new Promise((resolve) => setTimeout(resolve, WAIT_MS));
  const giveBack = () => fs.rmSync(lock, { force: true });
  process.once('exit', giveBack);
  try {
    return await work();
  } finally {
    giveBack();
    process.off('exit', giveBack);
  }
};

const take = (lock) => {
  try {
    fs.writeFileSync(lock, `${process.pid}`, { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code !== 'EEXIST') throw error;
  }
  if (isLeftBehind(lock)) fs.rmSync(lock, { force: true });
  return false;
};

const isLeftBehind = (lock) => {
  try {
    // First, since the number can be another process's by now. None outlives a restart of the machine.
    const oldest = Date.now() - Math.min(LONGEST_MS, os.uptime() * 1000);
    if (fs.statSync(lock).mtimeMs < oldest) return true;
    process.kill(Number(fs.readFileSync(lock, 'utf8')), 0);
    return false;
  } catch (error) {
    // Its process has ended. A lock that is gone was given back meanwhile.
    return error.code === 'ESRCH';
  }
};
