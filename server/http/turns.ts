import { setImmediate as nextTurn, setTimeout as sleep } from 'node:timers/promises';
import { createSums } from './sums';

const COUNTED_MS = 10_000;
/** After so long the server rests for a tenth of it: pages and new connections take several steps. */
const WORK_MS = 10;
/** Every so many turns it is whoever has waited longest: others who took less may come without end. */
const LONGEST_WAIT_EVERY = 4;
/** In microseconds. Whoever's network took more gives way there: a crowd sent at once waits longest of all. */
const LITTLE_TIME = 1_000_000;

/** Who asks, and the network that they ask from. */
type Visit = { asker: string; network: string };

/**
 * Lets one request begin at a time, and next mostly that of whoever's took the least time of late: a
 * crowd of searches then takes its time from its sender, and from others only while they fill the server
 * themselves. Whatever a request waits for meanwhile holds up nobody.
 */
export const createTurns = () => {
  /** In microseconds, since fractions would not add up to zero again. */
  const spent = createSums();
  const waiting: (Visit & { begin: () => void })[] = [];
  let isRunning = false;
  let turns = 0;

  const takeNext = () => {
    turns += 1;
    const tookLittle = ({ network }: Visit) => spent.of(network) < LITTLE_TIME;
    const isForLongest = turns % LONGEST_WAIT_EVERY === 0;
    const longest = isForLongest && (waiting.find(tookLittle) ?? waiting[0]);
    const compared = longest ? [longest] : waiting;
    const next = compared.reduce((best, each) => {
      const more =
        spent.of(each.network) - spent.of(best.network) ||
        spent.of(each.asker) - spent.of(best.asker);
      return more < 0 ? each : best;
    });
    waiting.splice(waiting.indexOf(next), 1);
    return next;
  };

  const run = async () => {
    isRunning = true;
    let worked = 0;
    while (waiting.length > 0) {
      // Two in a row: nothing runs between them but what the request does at once.
      const [begun, over] = [nextTurn(), nextTurn()];
      await begun;
      const { asker, network, begin } = takeNext();
      const from = performance.now();
      begin();
      await over;
      const ms = performance.now() - from;
      const time = Math.ceil(ms * 1000);
      for (const who of new Set([asker, network])) {
        spent.add(who, time);
        setTimeout(() => spent.add(who, -time), COUNTED_MS).unref();
      }
      worked += ms;
      if (worked > WORK_MS) {
        await sleep(worked / 10);
        worked = 0;
      }
    }
    isRunning = false;
  };

  return (visit: Visit): Promise<void> =>
    new Promise((begin) => {
      waiting.push({ ...visit, begin });
      if (!isRunning) run();
    });
};
