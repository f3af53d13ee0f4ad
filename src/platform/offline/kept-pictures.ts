/** The service worker spares this store when it drops those of old versions. */
export const KEPT_PICTURES_CACHE = 'kept-pictures';

/** Pictures from the server that must be there without a network. Nothing here ever fails. */
export type KeptPictures = {
  /** Fetches it, once while the page lives. One that does not come is fetched at the next call. */
  keep: (url: string) => Promise<void>;
  /** The address of the kept copy, if it is at hand without waiting. */
  atHand: (url: string) => string | undefined;
  /** The address of the kept copy, and without one the picture's own. */
  find: (url: string) => Promise<string>;
  /** Forgets them all, also those that are on their way. */
  clear: () => Promise<void>;
};

export const noKeptPictures: KeptPictures = {
  keep: async () => {},
  atHand: (url) => url,
  find: async (url) => url,
  clear: async () => {},
};

/**
 * The page reads the store itself: at a first visit no service worker stands between it and the
 * network. Where there is no store (plain http, a full phone) the copies last as long as the page.
 */
export const createKeptPictures = (): KeptPictures => {
  const copies = new Map<string, string>();
  const asked = new Set<string>();
  const openStore = async () => caches.open(KEPT_PICTURES_CACHE);
  const dropStore = async () => caches.delete(KEPT_PICTURES_CACHE);

  const download = async (url: string) => {
    const response = await fetch(url);
    const picture = await response.blob();
    if (!response.ok || !picture.type.startsWith('image/')) throw new Error('No picture came');
    const copy = await readAddress(picture);
    if (!asked.has(url)) return;
    copies.set(url, copy);
    await (await openStore()).put(url, new Response(picture));
  };

  const readStored = async (url: string) => {
    const stored = await (await openStore()).match(url);
    if (stored) copies.set(url, await readAddress(await stored.blob()));
  };

  return {
    keep: async (url) => {
      if (asked.has(url)) return;
      asked.add(url);
      await download(url).catch(() => {
        asked.delete(url);
        // Not only once it is shown: after an iPhone has slept, the store cannot be read for a while.
        return readStored(url).catch(() => {});
      });
    },
    atHand: (url) => copies.get(url),
    find: async (url) => {
      if (!copies.has(url)) await readStored(url).catch(() => {});
      return copies.get(url) ?? url;
    },
    clear: async () => {
      copies.clear();
      asked.clear();
      await dropStore().catch(() => {});
    },
  };
};

/**
 * An address that holds the picture itself. What a `blob:` address stands for is gone once an iPhone
 * has let the page sleep.
 */
const readAddress = (picture: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(picture);
  });
