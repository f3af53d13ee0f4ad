import { isLoopback } from '../local-accounts/loopback';

/** Fails for every other machine as a missing network would, so that no test reaches a real service. */
export const fetchOnOwnMachine: typeof fetch = async (target, init) => {
  const { host } = new URL(target instanceof Request ? target.url : target);
  if (!isLoopback(host)) throw new TypeError(`This server may not call ${host}`);
  return fetch(target, init);
};
