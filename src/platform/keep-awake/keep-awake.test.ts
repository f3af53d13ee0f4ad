import { expect, it } from 'vitest';
import { createKeepAwake } from '.';

it('keeps the screen awake until the last holder lets go, also after the page was hidden', async () => {
  const locks: { released: boolean }[] = [];
  let comeBack = () => {};
  const keepAwake = createKeepAwake(
    async () => {
      const lock = { released: false, release: async () => void Object.assign(lock, GONE) };
      locks.push(lock);
      return lock;
    },
    (onActive) => {
      comeBack = onActive;
      return () => {};
    },
  );
  const held = async () => {
    await new Promise((resolve) => setImmediate(resolve));
    return locks.filter(({ released }) => !released).length;
  };
  const [breathing, recorder] = [keepAwake.createHold(), keepAwake.createHold()];
  recorder(true);
  breathing(true);
  breathing(false);
  breathing(false);
  expect(await held()).toBe(1);
  Object.assign(locks[0]!, GONE);
  comeBack();
  expect(await held()).toBe(1);
  recorder(false);
  expect(await held()).toBe(0);
});

const GONE = { released: true };
