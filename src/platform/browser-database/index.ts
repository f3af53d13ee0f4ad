/** A database of the browser's own, for what the service worker must read too or SQLite must not hold. */
export const openBrowserDatabase = async (
  name: string,
  stores: readonly string[],
): Promise<IDBDatabase> => {
  try {
    return await open(databases ?? indexedDB, name, stores);
  } catch (error) {
    if (typeof document === 'undefined') throw error;
    // An iPhone ends the databases behind a sleeping page, and the page never finds them again. A new
    // frame does. What is opened through it closes with it, so a frame that has worked stays.
    const frame = document.createElement('iframe');
    frame.hidden = true;
    document.body.append(frame);
    try {
      const found = (frame.contentWindow ?? window).indexedDB;
      const db = await open(found, name, stores);
      databases = found;
      return db;
    } catch {
      frame.remove();
      throw error;
    }
  }
};

/** Those of the last frame that was needed to find them. */
let databases: IDBFactory | null = null;

const open = (factory: IDBFactory, name: string, stores: readonly string[]): Promise<IDBDatabase> =>
  new Promise((resolve, reject) => {
    const request = factory.open(name, 1);
    request.onupgradeneeded = () => {
      for (const store of stores) request.result.createObjectStore(store);
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** Resolves once the transaction is on the disk, not when the request alone has succeeded. */
export const ask = <Result>(
  db: IDBDatabase,
  store: string,
  mode: IDBTransactionMode,
  make: (store: IDBObjectStore) => IDBRequest,
): Promise<Result> =>
  new Promise((resolve, reject) => {
    const transaction = db.transaction(store, mode, { durability: 'strict' });
    const request = make(transaction.objectStore(store));
    transaction.oncomplete = () => resolve(request.result as Result);
    transaction.onabort = () => reject(transaction.error ?? request.error);
  });
