/**
 * Keeps the application itself on the phone, so that it starts with the network and the server gone.
 * The build fills in the names of its files. A new version is fetched whole beside the old one and
 * takes over at the next start, never under a running page.
 */
declare const __APP_FILES__: string[];
declare const __APP_VERSION__: string;

type Extendable = Event & { waitUntil: (work: Promise<unknown>) => void };
type Fetching = Extendable & {
  request: Request;
  respondWith: (response: Promise<Response>) => void;
};

const CACHE = `app-${__APP_VERSION__}`;
const FILES = new Set(__APP_FILES__);

self.addEventListener('install', (event) => {
  (event as Extendable).waitUntil(
    caches.open(CACHE).then((cache) =>
      // Straight from the server: a page left in the browser's own cache may be of the old version.
      cache.addAll(__APP_FILES__.map((file) => new Request(file, { cache: 'reload' }))),
    ),
  );
});

self.addEventListener('activate', (event) => {
  (event as Extendable).waitUntil(
    caches
      .keys()
      .then((names) =>
        Promise.all(names.filter((name) => name !== CACHE).map((name) => caches.delete(name))),
      ),
  );
});

self.addEventListener('fetch', (event) => {
  const { request, respondWith } = event as Fetching;
  const url = new URL(request.url);
  if (request.method !== 'GET' || url.origin !== location.origin) return;
  // Every screen is the same page; what the server itself answers stands under /v1/.
  if (request.mode === 'navigate' && !url.pathname.startsWith('/v1/')) {
    respondWith.call(event, fromCache('/', request));
  } else if (FILES.has(url.pathname)) {
    respondWith.call(event, fromCache(url.pathname, request));
  }
});

const fromCache = async (file: string, request: Request): Promise<Response> =>
  (await (await caches.open(CACHE)).match(file)) ?? fetch(request);
