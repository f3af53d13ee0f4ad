import { type CDPSession, chromium, type Page } from 'playwright-core';
import { createDice } from '@/platform/random/test-dice';
import { HEAVY, MIDDLE, type Person, photoOf, SLIM, trueSizesOf } from '../../e2e/support/people';
import { errorsOf, type Model, measurePerson, openModel } from '../../e2e/support/people/measure';
import { startServer } from '../../server/start';
import { findBrowser } from '../lib/browser.mjs';
import { type BenchRow, median } from './row';
import { scatterRows } from './scan-scatter';

/** At the machine's own speed: slowing the processor does not reach a worker. */
export const bodyScanBench = async (dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app' });
  const browser = await chromium.launch({
    executablePath: findBrowser() ?? undefined,
    args: ['--js-flags=--expose-gc'],
  });
  const page = await browser.newPage();
  try {
    const { jpeg } = await photoOf(MIDDLE, 'front');
    const model = await openModel(page, server.url, watchWasmMemory);
    const session = await browser.newBrowserCDPSession();
    const timesOf = async (count: number, ask: Model['probe']) => {
      const times: number[] = [];
      while (times.length < count) times.push((await ask(jpeg)).ms);
      return times;
    };
    await timesOf(10, model.probe);
    const early = await workerMegabytes(page, session);
    const probes = await timesOf(290, model.probe);
    const late = await workerMegabytes(page, session);
    return [
      {
        name: 'the model is ready, the first time',
        value: model.fetchMs + model.loadMs,
        unit: 'ms',
        limit: 4000,
      },
      { name: 'of that, packing and fetching its files', value: model.fetchMs, unit: 'ms' },
      { name: 'a probe', value: median(probes), unit: 'ms', limit: 300 },
      { name: 'a capture', value: median(await timesOf(5, model.capture)), unit: 'ms', limit: 600 },
      { name: "the worker's memory after 10 probes", value: early, unit: 'MB' },
      { name: 'after 300, against that', value: late / early, unit: '×', limit: 1.1 },
      ...(await errorRows(model)),
      ...(await scatterRows(model, seededPeople())),
    ];
  } finally {
    await browser.close();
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

type Watched = { wasmMemory?: WebAssembly.Memory; gc?: () => void };

/** Runs in the worker. The runtime shows its memory to nobody, but it asks for the buffer. */
const watchWasmMemory = () => {
  const { prototype } = WebAssembly.Memory;
  const read = Object.getOwnPropertyDescriptor(prototype, 'buffer')?.get;
  Object.defineProperty(prototype, 'buffer', {
    get() {
      (globalThis as Watched).wasmMemory = this;
      return read?.call(this);
    },
  });
};

/** The memory of the WebAssembly, and the script's heap with its buffers. */
const workerMegabytes = async (page: Page, session: CDPSession): Promise<number> => {
  const wasmBytes = await page.workers()[0]?.evaluate(() => {
    const { gc, wasmMemory } = globalThis as Watched;
    // Buffers are freed only after the collection that found them.
    gc?.();
    gc?.();
    return wasmMemory?.buffer.byteLength;
  });
  if (!wasmBytes) throw new Error("The worker's memory was not found");
  const { targetInfos } = await session.send('Target.getTargets');
  const targetId = targetInfos.find(({ url }) => url.includes('pose.worker'))?.targetId ?? '';
  const { sessionId } = await session.send('Target.attachToTarget', { targetId });
  const heap = await new Promise<Record<string, number>>((resolve) => {
    session.on('Target.receivedMessageFromTarget', ({ message }) => {
      const { id, result } = JSON.parse(message);
      if (id) resolve(result);
    });
    const message = JSON.stringify({ id: 1, method: 'Runtime.getHeapUsage' });
    void session.send('Target.sendMessageToTarget', { sessionId, message });
  });
  await session.send('Target.detachFromTarget', { sessionId });
  const { usedSize = 0, backingStorageSize = 0, embedderHeapUsedSize = 0 } = heap;
  return (wasmBytes + usedSize + backingStorageSize + embedderHeapUsedSize) / 1e6;
};
