import type { CDPSession } from 'playwright-core';

/** What the page's script and its elements hold once the garbage is gone. */
export const heldMegabytes = async (session: CDPSession): Promise<number> => {
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize, embedderHeapUsedSize } = await session.send('Runtime.getHeapUsage');
  return (usedSize + embedderHeapUsedSize) / 1e6;
};
