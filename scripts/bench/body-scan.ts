import type { Browser, CDPSession } from 'playwright-core';
import { createDice } from '@/platform/random/test-dice';
import { HEAVY, MIDDLE, type Person, photoOf, SLIM, trueSizesOf } from '../../e2e/support/people';
import { errorsOf, type Model, measurePerson, openModel } from '../../e2e/support/people/measure';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';

/** At the machine's own speed: slowing the processor does not reach a worker. */
export const bodyScanBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app' });
  const page = await browser.newPage();
  try {
    const { jpeg } = await photoOf(MIDDLE, 'front');
    const model = await openModel(page, server.url);
    const session = await browser.newBrowserCDPSession();
    const timesOf = async (count: number, ask: Model['probe']) => {
      const times: number[] = [];
      while (times.length < count) times.push((await ask(jpeg)).ms);
      return times;
    };
    await timesOf(10, model.probe);
    const early = await workerMegabytes(session);
    const probes = await timesOf(290, model.probe);
    const late = await workerMegabytes(session);
    return [
      { name: 'the model is ready', value: model.readyMs, unit: 'ms', limit: 4000 },
      { name: 'a probe', value: median(probes), unit: 'ms', limit: 300 },
      { name: 'a capture', value: median(await timesOf(5, model.capture)), unit: 'ms', limit: 600 },
      { name: "the worker's memory after 10 probes", value: early, unit: 'MB' },
      { name: 'after 300, against that', value: late / early, unit: '×', limit: 1.1 },
      ...(await errorRows(model)),
    ];
  } finally {
    await page.close();
    await server.close();
  }
};

const errorRows = async (model: Model): Promise<BenchRow[]> => {
  const rows: BenchRow[] = [];
  for (const person of seededPeople()) {
    const errors = errorsOf((await measurePerson(model, person)).sizes, await trueSizesOf(person));
    rows.push({
      name: `largest error, ${person.name}`,
      value: Math.max(...errors.map(([, error]) => Math.abs(error ?? 0))),
      unit: '%',
      note: errors
        .map(([site, error]) => `${site} ${error?.toFixed(1) ?? 'not measured'}`)
        .join(', '),
    });
  }
  return rows;
};

const seededPeople = (): Person[] => {
  const dice = createDice(1);
  return Array.from({ length: 5 }, () => {
    const heightCm = 155 + dice.number(36);
    const build = dice.number(101) / 100;
    return {
      ...dice.pick([SLIM, MIDDLE, HEAVY]),
      name: `${heightCm} cm, build ${build}`,
      heightCm,
      build,
    };
  });
};

/** The script's heap with its buffers, and the memory of the WebAssembly. */
const workerMegabytes = async (session: CDPSession): Promise<number> => {
  const { targetInfos } = await session.send('Target.getTargets');
  const targetId = targetInfos.find(({ url }) => url.includes('pose.worker'))?.targetId ?? '';
  const { sessionId } = await session.send('Target.attachToTarget', { targetId });
  const ask = <Result>(method: string, params = {}) =>
    new Promise<Result>((resolve) => {
      session.once('Target.receivedMessageFromTarget', ({ message }) =>
        resolve(JSON.parse(message).result),
      );
      const message = JSON.stringify({ id: 1, method, params });
      void session.send('Target.sendMessageToTarget', { sessionId, message });
    });
  type Handle = { objectId: string; value: number };

  await ask('HeapProfiler.collectGarbage');
  const heap = await ask<Record<string, number>>('Runtime.getHeapUsage');
  const kind = await ask<{ result: Handle }>('Runtime.evaluate', {
    expression: 'WebAssembly.Memory.prototype',
  });
  const { objects } = await ask<{ objects: Handle }>('Runtime.queryObjects', {
    prototypeObjectId: kind.result.objectId,
  });
  const { result } = await ask<{ result: Handle }>('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration:
      'function () { return this.reduce((sum, each) => sum + each.buffer.byteLength, 0) }',
  });
  await session.send('Target.detachFromTarget', { sessionId });
  const { usedSize = 0, backingStorageSize = 0, embedderHeapUsedSize = 0 } = heap;
  return (usedSize + backingStorageSize + embedderHeapUsedSize + result.value) / 1e6;
};
