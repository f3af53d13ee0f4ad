/**
 * Chrome on Android stops a hidden page with its workers, and what they hold stays held, the files too,
 * until somebody looks at it. Only the end of the page sets them free, and only the service worker can
 * bring that about: it loads the window anew.
 */
export const END_HIDDEN = 'end-hidden-windows';

/** For the page that waits for the files. Where there is no service worker, nothing happens. */
export const endHiddenWindows = async (): Promise<void> => {
  const workers = navigator.serviceWorker as ServiceWorkerContainer | undefined;
  const registration = await workers?.getRegistration().catch(() => null);
  registration?.active?.postMessage(END_HIDDEN);
};

/** The service worker's side: ends all but the window that asks. */
export const endAllHidden = async (
  asking: string,
  isScreen: (path: string) => boolean,
): Promise<void> => {
  const { clients } = self as unknown as Scope;
  // It may load only windows that it serves. Whoever installs the application at the first visit leaves
  // one behind that came from the server; claimed any earlier, that one would keep new versions away.
  await clients.claim();
  for (const window of await clients.matchAll({ type: 'window' })) {
    // Neither a frame in a page nor the window of a sign-in.
    const isApplication =
      window.frameType === 'top-level' && isScreen(new URL(window.url).pathname);
    if (!isApplication || window.visibilityState !== 'hidden' || window.id === asking) continue;
    isEnding = true;
    // The address at which the application always stands: only a page that gives way to the same one
    // is not kept for "back", with all that it holds.
    await window.navigate('/').catch(() => {});
    // Where the browser has refused it, the next window would get that page.
    isEnding = false;
  }
};

let isEnding = false;

/** What an ended window gets in place of the application, which could take the files back. */
export const takeRestingPage = (): Response | null => {
  if (!isEnding) return null;
  isEnding = false;
  return new Response(RESTING_PAGE, {
    headers: {
      'Content-Type': 'text/html',
      // A page of no origin is none of those that keep a new version away.
      'Content-Security-Policy': 'sandbox allow-scripts',
    },
  });
};

/** Loads the application as soon as somebody looks. */
const RESTING_PAGE = `<!doctype html>
<meta charset="utf-8" />
<meta name="color-scheme" content="light dark" />
<title>Zelmo</title>
<script>
  const comeBack = () => document.hidden || location.reload();
  document.addEventListener('visibilitychange', comeBack);
  comeBack();
</script>`;

type Scope = {
  clients: {
    claim: () => Promise<void>;
    matchAll: (options: { type: 'window' }) => Promise<WindowClient[]>;
  };
};

type WindowClient = {
  id: string;
  url: string;
  frameType: string;
  visibilityState: DocumentVisibilityState;
  navigate: (address: string) => Promise<unknown>;
};
