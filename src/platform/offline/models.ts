/** Large files that few people need. They come only when asked for, and outlast the versions. */
export const MODEL_CACHE = 'models';

/** Where that fails, in a private window or on a full phone, the model works only online. */
export const keepModelFiles = (files: readonly string[]): Promise<void> => {
  // One after the other, so that two who ask at once fetch nothing twice.
  turn = turn.then(() => keepMissing(files)).catch(() => {});
  return turn;
};

let turn = Promise.resolve();

const keepMissing = async (files: readonly string[]) => {
  const cache = await caches.open(MODEL_CACHE);
  await Promise.all(files.map(async (file) => (await cache.match(file)) ?? cache.add(file)));
};
