import type { CDPSession } from 'playwright-core';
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
      const { usedSize } = await session.send('Runtime.getHeapUsage');
      return { all: usedSize / 1e6, data: (await dataBytes(session)) / 1e6 };
    };
    const warm = await walk(WARM_ROUND);
    const last = await walk(ROUNDS - WARM_ROUND);
    const growth = (part: keyof typeof warm) => (100 * (last[part] - warm[part])) / warm[part];
    return [
      { name: 'script heap after the second round', value: warm.all, unit: 'MB' },
      { name: 'script heap after the tenth', value: last.all, unit: 'MB' },
      { name: 'growth between them', value: growth('all'), unit: '%' },
      { name: 'growth without compiled code', value: growth('data'), unit: '%', limit: 10 },
    ];
  } finally {
    await world.close();
  }
};

/** The browser goes on compiling what runs often, and counts that as heap. A leak shows in the rest. */
const dataBytes = async (session: CDPSession): Promise<number> => {
  const chunks: string[] = [];
  const collect = ({ chunk }: { chunk: string }) => chunks.push(chunk);
  session.on('HeapProfiler.addHeapSnapshotChunk', collect);
  await session.send('HeapProfiler.takeHeapSnapshot');
  session.off('HeapProfiler.addHeapSnapshotChunk', collect);

  const { snapshot, nodes } = JSON.parse(chunks.join(''));
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')];
  let bytes = 0;
  for (let at = 0; at < nodes.length; at += fields.length) {
    // What is "native" lies outside the script heap.
    if (!['code', 'native'].includes(types[type][nodes[at + type]])) bytes += nodes[at + size];
  }
  return bytes;
};
