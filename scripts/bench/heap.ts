import { startWorld } from '../../e2e/screens/walk';
import type { BenchRow } from './row';

const ROUNDS = 10;
/** By its end every screen's code has been loaded and has run. */
const WARM_ROUND = 2;

/** What a closed screen leaves behind adds up on a phone whose application stays open for days. */
export const heapBench = async (): Promise<BenchRow[]> => {
  const world = await startWorld();
  try {
    const { page, stops, visit } = await world.openPhone('year', {
      reducedMotion: 'no-preference',
    });
    const session = await page.context().newCDPSession(page);
    const walk = async (rounds: number) => {
      for (let round = 0; round < rounds; round += 1) for (const stop of stops) await visit(stop);
      // The first collection frees the elements, the second what they held.
      for (let pass = 0; pass < 2; pass += 1) await session.send('HeapProfiler.collectGarbage');
      return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
    };
    const warm = await walk(WARM_ROUND);
    const last = await walk(ROUNDS - WARM_ROUND);
    return [
      { name: 'script heap after the second round', value: warm, unit: 'MB' },
      { name: 'script heap after the tenth', value: last, unit: 'MB' },
      { name: 'growth between them', value: (100 * (last - warm)) / warm, unit: '%', limit: 10 },
    ];
  } finally {
    await world.close();
  }
};
