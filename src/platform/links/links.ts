import { parseLinkUrl } from '@/platform/links/grammar';

export type AppLinks = {
  /** The link that opened the application, or null when it was opened without one. */
  initialUrl: () => Promise<string | null>;
  /** Hands over every link that arrives while the application runs; the answer ends it. */
  subscribe: (listener: (url: string) => void) => () => void;
  /** Opens a link of the application in it, and a web address in a window of its own. */
  openUrl: (url: string) => Promise<void>;
  /** The link in the page's address, until it is cleared. */
  addressLink: () => string | null;
  /** So that a reload does not follow the link once more. */
  clearAddress: () => void;
};

/** What is used of the page; outside a browser there is no address. */
export type LinkPage = Pick<typeof globalThis, 'history' | 'open'> & {
  location?: Pick<Location, 'href' | 'pathname' | 'search' | 'hash'>;
  launchQueue?: { setConsumer: (consumer: (launch: { targetURL?: string }) => void) => void };
};

/**
 * A browser cannot open gelto://, so the page's own addresses stand for such links: /open/water for
 * gelto://open/water.
 */
export const createAppLinks = (page: LinkPage): AppLinks => {
  const listeners = new Set<(url: string) => void>();
  const deliver = (url: string) => {
    for (const listener of [...listeners]) listener(url);
  };
  const openedAt = page.location?.href;
  const initial = linkOf(page.location);

  // Whoever opens a link while the installed application runs is brought to its window, and the
  // address comes here. So does the one that opened this very page.
  let isOpening = true;
  page.launchQueue?.setConsumer(({ targetURL = '' }) => {
    const isKnown = isOpening && targetURL === openedAt;
    isOpening = false;
    const link = targetURL ? linkOf(new URL(targetURL)) : null;
    if (link && !isKnown) deliver(link);
  });

  return {
    initialUrl: async () => initial,
    subscribe: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    openUrl: async (url) => {
      if (parseLinkUrl(url)) deliver(url);
      else openWindow(page, url);
    },
    addressLink: () => linkOf(page.location),
    clearAddress: () => {
      if (linkOf(page.location)) page.history.replaceState(page.history.state, '', '/');
    },
  };
};

const linkOf = (address: Pick<Location, 'pathname' | 'search' | 'hash'> | undefined) =>
  !address || address.pathname === '/'
    ? null
    : `gelto:/${address.pathname}${address.search}${address.hash}`;

const openWindow = (page: LinkPage, url: string) => {
  const { protocol } = new URL(url);
  // Others could run a script in this page or start a program.
  if (protocol !== 'https:' && protocol !== 'http:') throw new Error(`Not a web address: ${url}`);
  const opened = page.open(url, '_blank');
  if (!opened) throw new Error('The browser did not open the address');
  opened.opener = null;
};
