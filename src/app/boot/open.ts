import { loadSqlite } from '@/data/database';
// Not from the index, which would bring all texts into the first script.
import { detectDefaultLanguage } from '@/i18n/languages';
import { readDeviceKind } from '@/platform/device-kind';
import { whenIdle } from '@/platform/idle';
import { localeDevice } from '@/platform/locale';
import { openStorage } from '@/platform/storage';
import type { Ports } from '../composition/default-services';
import { DATABASE_NAME } from '../database-name';

/** Starts the application in this page. `ports` take the place of the phone's own. */
export const openApplication = (ports: Ports = {}): void => {
  if (readDeviceKind() === 'ios') {
    addEventListener('vite:preloadError', () => whenIdle(forgetFailedPreloads));
  }
  // Until the database tells the chosen language. Browsers offer to translate from what stands here.
  localeDevice.setPageLanguage(detectDefaultLanguage());
  // The files and the engine are the longest wait of a start, so they are asked for first; the
  // application's own code arrives meanwhile.
  const storage = openStorage(DATABASE_NAME);
  for (const early of [storage, loadSqlite()]) early.catch(() => {});

  const show = () => {
    import('../application').catch(() => {});
    void import('.').then(({ showApplication }) => showApplication(storage, ports));
  };
  // The toolkit looks for its sheet once, when its code runs, which on an iPhone can be before the sheet
  // has come. One that failed is empty or cannot be read, and the page keeps its hint.
  const sheet = document.querySelector<HTMLLinkElement>('#react-native-stylesheet');
  if (sheet?.sheet?.cssRules.length) show();
  else sheet?.addEventListener('load', show);
};

/**
 * An iPhone never asks again for a script whose preload has failed, not even when the page is loaded anew,
 * until something else has asked for that address. It may be answered from the cache alone, or not at all.
 */
const forgetFailedPreloads = () => {
  for (const { href } of document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')) {
    fetch(href, { cache: 'only-if-cached', mode: 'same-origin' }).catch(() => {});
  }
};
