import fs from 'node:fs';

const WAIT_MS = 200;
const RENEW_MS = 1000;
/** Whoever works renews its lock. One that was not renewed for so long was left behind. */
const OLD_MS = 10_000;

/**
 * Two commands of this project at once would replace files under each other's feet, so the second one
 * waits until the first has done this work.
 */
export const inTurn = async (name, work) => {
  const lock = `.cache/${name}.lock`;
  fs.mkdirSync('.cache', { recursive: true });
  while (!take(lock)) await new Promise((resolve) => setTimeout(resolve, WAIT_MS));
  const renewing = setInterval(() => fs.utimes(lock, new Date(), new Date(), () => {}), RENEW_MS);
  const giveBack = () => fs.rmSync(lock, { force: true });
  process.once('exit', giveBack);
  try {
    return await work();
  } finally {
    clearInterval(renewing);
    giveBack();
    process.off('exit', giveBack);
  }
};

const take = (lock) => {
  try {
    fs.writeFileSync(lock, '', { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code !== 'EEXIST') throw error;
  }
  // In either direction: a clock may be set right after a power cut.
  const age = Date.now() - fs.statSync(lock, { throwIfNoEntry: false })?.mtimeMs;
  if (Math.abs(age) > OLD_MS) fs.rmSync(lock, { force: true });
  return false;
};
