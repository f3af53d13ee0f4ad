/**
 * Keeps the application itself on the phone, so that it starts with the network and the server gone.
 * The build fills in the names of its files. A new version is fetched whole beside the old one and
 * takes over at the next start, never under a running page. Pictures and sounds follow when the
 * application runs.
 */
import { serveNotifications } from '../notifications/worker';
import { END_HIDDEN, endAllHidden, takeRestingPage } from '../storage/hidden-windows';
import { KEPT_MARK } from '../storage/kept-mark';
import { KEPT_PICTURES_CACHE } from './kept-pictures';
import { MODEL_CACHE } from './models';

declare const __APP_FILES__: string[];
declare const __APP_PICTURES__: string[];
declare const __APP_MODELS__: string[];
declare const __APP_VERSION__: string;

type Extendable = Event & { waitUntil: (work: Promise<unknown>) => void };
type Fetching = Extendable & {
  request: Request;
  respondWith: (response: Response | Promise<Response>) => void;
};

const CACHE = `app-${__APP_VERSION__}`;
const FILES = new Set(__APP_FILES__);

// Their names change with what they show, so that versions share those that stay the same.
const PICTURE_CACHE = 'pictures';
const PICTURES = new Set(__APP_PICTURES__);
const PICTURES_AT_ONCE = 3;

// The page puts them into their cache when they are needed.
const MODELS = new Set(__APP_MODELS__);

serveNotifications();

const TRIES = 10;
const PAUSE_MS = 5000;

self.addEventListener('install', (event) => {
  (event as Extendable).waitUntil(fetchLasting().then(() => keepFiles(TRIES)));
});

/**
 * Such a name changes with the content, so what the page has fetched serves here too. All else comes
 * straight from the server: the browser may have kept a page of the old version.
 */
const isLasting = (file: string) => file.startsWith('/assets/');

/**
 * Only into the browser's own cache, from which they are then kept all at once: one by one, they would
 * fill a full phone's last room.
 */
const fetchLasting = async () => {
  const load = async (request: Request) => {
    await (await fetch(request)).arrayBuffer();
  };
  // Tells the version of HTTP.
  await load(new Request('/', { cache: 'no-store' })).catch(() => {});
  const [first] = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  const atOnce = /^h[23]/.test(first?.nextHopProtocol ?? '') ? 16 : 3;
  await fetchInTurn([...FILES].filter(isLasting), atOnce, load);
};

/**
 * Never all at once: when no place is free, an iPhone puts what somebody opens behind all that was asked
 * for before. HTTP/1.1 has six places, its later versions about a hundred.
 */
const fetchInTurn = async (
  files: readonly string[],
  atOnce: number,
  take: (request: Request) => Promise<unknown>,
): Promise<void> => {
  const waiting = files.values();
  const takeRest = async () => {
    // One that does not come is asked for again later.
    for (const file of waiting) await take(new Request(file, { priority: 'low' })).catch(() => {});
  };
  await Promise.all(Array.from({ length: atOnce }, takeRest));
};

/**
 * All or none. For one file that did not come the phone would be without reminders until the next start,
 * so all are asked for again; most then come from the browser's own cache.
 */
const keepFiles = async (tries: number): Promise<void> => {
  try {
    const cache = await caches.open(CACHE);
    await cache.addAll(
      __APP_FILES__.map(
        (file) =>
          new Request(file, { cache: isLasting(file) ? 'default' : 'reload', priority: 'low' }),
      ),
    );
  } catch (error) {
    // A full phone's last room is for the diary.
    if (tries === 1 || (error as Error).name === 'QuotaExceededError') throw error;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    await keepFiles(tries - 1);
  }
};

self.addEventListener('activate', (event) => {
  (event as Extendable).waitUntil(
    Promise.all([
      dropOldVersions(),
      dropOldFiles(PICTURE_CACHE, PICTURES),
      dropOldFiles(MODEL_CACHE, MODELS),
    ]),
  );
});

self.addEventListener('message', (event) => {
  const { data, source } = event as MessageEvent & { source: { id: string } };
  const message = event as Event as Extendable;
  if (data === END_HIDDEN) message.waitUntil(endAllHidden(source.id, isScreen));
  // The page runs, so there is time for them.
  if (data === 'pictures') message.waitUntil(keepPictures());
});

self.addEventListener('fetch', (event) => {
  const { request, respondWith } = event as Fetching;
  const url = new URL(request.url);
  if (request.method !== 'GET' || url.origin !== location.origin) return;
  if (request.mode === 'navigate' && isScreen(url.pathname)) {
    respondWith.call(event, takeRestingPage() ?? fromCache('/', request));
  } else if (FILES.has(url.pathname)) {
    respondWith.call(event, fromCache(url.pathname, request));
  } else if (PICTURES.has(url.pathname)) {
    respondWith.call(event, pictureFromCache(url.pathname, request));
  } else if (MODELS.has(url.pathname)) {
    respondWith.call(event, fromCache(url.pathname, request, MODEL_CACHE));
  }
});

/**
 * All screens are the same page, whatever their address. What the server itself answers stands under
 * /v1/, and its other pages are files with a name of their own.
 */
const isScreen = (path: string) =>
  !path.startsWith('/v1/') && !path.slice(path.lastIndexOf('/')).includes('.');

/** An iPhone can become unable to read its caches until it is restarted: they count as empty then. */
const findKept = (file: string, cacheName: string) =>
  caches.match(file, { cacheName }).catch(() => undefined);

const fromCache = async (file: string, request: Request, cache = CACHE): Promise<Response> =>
  (await findKept(file, cache)) ?? fetch(request);

const pictureFromCache = async (file: string, request: Request): Promise<Response> => {
  const kept = await findKept(file, PICTURE_CACHE);
  if (kept) return kept;
  const response = await fetch(request);
  if (response.ok) keepPicture(file, response.clone()).catch(() => {});
  return response;
};

const keepPicture = async (file: string, picture: Response) =>
  (await caches.open(PICTURE_CACHE)).put(file, picture);

const keepPictures = async () => {
  const cache = await caches.open(PICTURE_CACHE);
  const kept = new Set((await cache.keys()).map(({ url }) => new URL(url).pathname));
  const missing = __APP_PICTURES__.filter((file) => !kept.has(file));
  await fetchInTurn(missing, PICTURES_AT_ONCE, (request) => cache.add(request));
};

const dropOldVersions = async () => {
  const spared = [CACHE, PICTURE_CACHE, KEPT_PICTURES_CACHE, MODEL_CACHE, KEPT_MARK];
  const old = (await caches.keys()).filter((name) => !spared.includes(name));
  await Promise.all(old.map((name) => caches.delete(name)));
};

const dropOldFiles = async (name: string, current: ReadonlySet<string>) => {
  const cache = await caches.open(name);
  const old = (await cache.keys()).filter(({ url }) => !current.has(new URL(url).pathname));
  await Promise.all(old.map((request) => cache.delete(request)));
};
