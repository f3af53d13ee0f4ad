import type { Page } from 'playwright-core';
import type { Entry } from '@/platform/notifications';
import { HOUR_MS } from '@/platform/time';

/** A service worker's clock cannot be set. So the phone is put where it has just struck nine. */
export const whereItIsNine = () => {
  const nine = Math.floor(Date.now() / HOUR_MS) * HOUR_MS;
  const behind = ((new Date(nine).getUTCHours() - 9 + 36) % 24) - 12;
  return { nine, TZ: `Etc/GMT${behind < 0 ? '' : '+'}${behind}` };
};

/** The values of every store of every database that the browser keeps for the page. */
export const readBrowserDatabases = (page: Page) =>
  page.evaluate(async () => {
    const stores: Record<string, Record<string, unknown>> = {};
    const answer = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve) => (request.onsuccess = () => resolve(request.result)));
    for (const { name = '' } of await indexedDB.databases()) {
      const db = await answer(indexedDB.open(name));
      for (const storeName of db.objectStoreNames) {
        const store = db.transaction(storeName).objectStore(storeName);
        const [keys, values] = await Promise.all([
          answer(store.getAllKeys()),
          answer(store.getAll()),
        ]);
        stores[`${name}/${storeName}`] = Object.fromEntries(
          keys.map((key, at) => [`${key}`, values[at]]),
        );
      }
      db.close();
    }
    return stores;
  });

/** The notifications that wait for their instant, earliest first. */
export const listPending = async (page: Page): Promise<Entry[]> => {
  const list = (await readBrowserDatabases(page))['notifications/values']?.list ?? [];
  return (list as Entry[]).filter((entry) => 'title' in entry);
};

/** Under the application's lock: a browser that is asked while it shows one can forget that one. */
export const listShown = (page: Page) =>
  page.evaluate(async () => {
    const worker = await navigator.serviceWorker.ready;
    const shown: Notification[] = await navigator.locks.request('notifications.list', () =>
      worker.getNotifications(),
    );
    return shown.map(({ tag, title, body, requireInteraction }) => ({
      tag,
      title,
      body,
      requireInteraction,
    }));
  });
