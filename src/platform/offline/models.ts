/** Large files that few people need. They come only when asked for, and outlast the versions. */
export const MODEL_CACHE = 'models';

/** A download may take long, but not stand still for longer. */
export const STALL_LIMIT_MS = 30_000;

/**
 * Rejects when a file does not come. Where none can be kept, in a private window or on a full phone,
 * the model works only online.
 */
export const keepModelFiles = (files: readonly string[]): Promise<void> => {
  // Two who ask at once wait for one download, and whoever asks after a failure begins anew.
  running ??= keepMissing(files).finally(() => {
    running = null;
  });
  return running;
};

let running: Promise<void> | null = null;

const keepMissing = async (files: readonly string[]) => {
  const cache = await openCache();
  const stall = watchForStall();
  const keep = async (file: string) => {
    if (await cache?.match(file).catch(() => null)) return;
    const response = await fetch(file, { signal: stall.signal });
    if (!response.ok) throw new Error(`${file}: ${response.status}`);
    const body = response.body?.pipeThrough(stall.watched());
    const whole = await new Response(body, { headers: response.headers }).blob();
    await cache?.put(file, new Response(whole)).catch(() => {});
  };
  try {
    // Each to its end: what has come by then is not fetched again at the next try.
    const results = await Promise.allSettled(files.map(keep));
    const failure = results.find(({ status }) => status === 'rejected');
    if (failure) throw (failure as PromiseRejectedResult).reason;
  } finally {
    stall.end();
  }
};

const openCache = async () => {
  try {
    return await caches.open(MODEL_CACHE);
  } catch {
    return null;
  }
};

/** Aborts its signal once none of the watched streams has brought anything for too long. */
const watchForStall = () => {
  const controller = new AbortController();
  const begin = () => setTimeout(() => controller.abort(), STALL_LIMIT_MS);
  let timer = begin();
  const end = () => clearTimeout(timer);
  return {
    signal: controller.signal,
    watched: () =>
      new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
        transform: (piece, stream) => {
          end();
          timer = begin();
          stream.enqueue(piece);
        },
      }),
    end,
  };
};
