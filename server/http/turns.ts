import { setImmediate as nextTurn } from 'node:timers/promises';

/**
 * Lets one request of each visitor begin in a turn of the event loop. A hundred searches that somebody
 * sends at once then take their time from him, and not from whoever comes after them.
 */
export const createTurns = () => {
  const last = new Map<string, Promise<void>>();
  return async (who: string): Promise<void> => {
    const turn = (last.get(who) ?? Promise.resolve()).then(() => nextTurn());
    last.set(who, turn);
    await turn;
    if (last.get(who) === turn) last.delete(who);
  };
};
