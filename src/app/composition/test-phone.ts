import { onTestFinished, vi } from 'vitest';
import { openMemoryDatabase } from '@/data/database/node';
import type { Fetch } from '@/data/http';
import { createMemoryTokenStore } from '@/data/session';
import { getReminderRuntime } from '@/features/reminders/runtime';
import type { SecureStore } from '@/platform/keystore';
import { createAppLinks } from '@/platform/links/links';
import { listPending } from '@/platform/notifications/list';
import { createTestBrowser } from '@/platform/notifications/test-host';
import { secureRandomBytes } from '@/platform/random';
import { localDateParts, systemClock } from '@/platform/time';
import { appConfig } from './config';
import { createAppServices } from './create-services';
import type { AppDeps } from './deps';

/** All but `setImmediate`: after an answer, `fetch` waits for one before it uses the connection again. */
const TIMERS = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const;

/**
 * The whole container with its reminders, at 08:00 on Monday, 15 June 2026, in a zone. It is that of
 * somebody who is past the welcome journey.
 */
export const createTestPhone = (
  timeZone = 'UTC',
  fetch: Fetch = () => Promise.reject(),
  storage?: AppDeps['storage'],
) => {
  vi.stubEnv('TZ', timeZone);
  const at = (time: string) => new Date(time.includes('T') ? time : `2026-06-15T${time}`);
  vi.useFakeTimers({ now: at('08:00'), toFake: ['Date', ...TIMERS] });
  const db = openMemoryDatabase();
  const browser = createTestBrowser();
  const secrets = new Map<string, string>();
  const secureStore: SecureStore = {
    read: async (_service, account) => secrets.get(account) ?? null,
    write: async (_service, account, secret) => void secrets.set(account, secret),
    remove: async (_service, account) => void secrets.delete(account),
  };
  const links = createAppLinks(globalThis);
  const tokenStore = createMemoryTokenStore();
  const opened: string[] = [];
  links.subscribe((url) => opened.push(url));

  const build = () =>
    createAppServices({
      db,
      tokenStore,
      fetch,
      storage,
      clock: systemClock,
      randomBytes: secureRandomBytes,
      config: appConfig,
      platform: 'android',
      defaultLanguage: 'en',
      shareDevice: null,
      links,
      reminderDevice: {
        loadNotifications: async () => browser.openPage(),
        appState: browser.appState,
        secureStore,
      },
    });

  const pass = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(0);
  };

  const phone = {
    db,
    browser,
    secureStore,
    opened,
    services: build(),
    at,
    pass,
    /** The application is opened, and has planned by `time`. */
    open: async (time: string) => {
      phone.close();
      vi.setSystemTime(at(time).getTime() - 500);
      phone.services = build();
      await phone.services.start();
      await pass(500);
      while (!getReminderRuntime()) await pass(0);
    },
    close: () => phone.services.dispose(),
    /** Time passes with the application open, up to `time`. */
    waitUntil: (time: string) => pass(at(time).getTime() - systemClock().getTime()),
    /** Those whose id begins so, each with its local day and time. */
    pending: async (prefix = '') =>
      (await listPending(browser.host))
        .filter(({ id }) => id.startsWith(prefix))
        .map((entry) => ({ ...entry, ...localDateParts(new Date(entry.at)) })),
  };
  phone.services.completeOnboarding();
  onTestFinished(() => {
    phone.close();
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });
  return phone;
};
