import { type ChildProcess, spawn } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from 'playwright-core';
import { findBrowser } from '../../scripts/lib/browser.mjs';
import { lookBeforeTaps } from './looking';
import { setClock, ZONE } from './moment';

export const PHONE = { width: 412, height: 915 };
export const SMALL_PHONE = { width: 360, height: 640 };

const executablePath = findBrowser() ?? undefined;

/** Every new window would start pages for an address bar that nobody sees: seconds of processor time. */
const WINDOW_PARTS = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxFullPopup',
  'InitialWebUI',
  'PreloadTopChromeWebUI',
];

/** What Playwright turns off itself: Chromium reads only the last such list. */
const OFF_FOR_PLAYWRIGHT = `AvoidUnnecessaryBeforeUnloadCheckSync DestroyProfileOnBrowserClose
  HttpsUpgrades HttpsFirstBalancedModeAutoEnable LensOverlay MediaRouter PaintHolding
  ThirdPartyStoragePartitioning AvoidCorsURLLoaderRestartOnRedirect OptimizationHints
  NetworkTimeServiceQuerying AimEnabled PreconnectToSearch`.split(/\s+/);

const without = (features: readonly string[]) => `--disable-features=${features.join(',')}`;

/** A name of this machine that a browser takes for another's. */
export const HOME_NETWORK = 'home-network.test';

/** No other machine is found, so a test that forgets to play a service cannot reach the real one. */
const OWN_MACHINE_ONLY = [
  `--host-resolver-rules=MAP ${HOME_NETWORK} 127.0.0.1, MAP * ~NOTFOUND, EXCLUDE localhost, EXCLUDE 127.0.0.1, EXCLUDE ::1`,
  '--no-proxy-server',
];

const ARGS = [without([...OFF_FOR_PLAYWRIGHT, ...WINDOW_PARTS]), ...OWN_MACHINE_ONLY];

/** A browser for tests that need nothing but pages. */
export const launchBrowser = async (args: string[] = []): Promise<Browser> => {
  const browser = await chromium.launch({ executablePath, args: [...ARGS, ...args] });
  const newContext = browser.newContext.bind(browser);
  browser.newContext = async (options) => {
    const context = await newContext(options);
    context.on('page', lookBeforeTaps);
    return context;
  };
  return browser;
};

export const phone = (options: BrowserContextOptions = {}): BrowserContextOptions => ({
  viewport: PHONE,
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'en-US',
  timezoneId: ZONE,
  ...options,
});

/** A phone with a storage of its own, at the moment of the tests. */
export const openContext = async (
  browser: Browser,
  options?: BrowserContextOptions,
): Promise<BrowserContext> => {
  const context = await browser.newContext(phone(options));
  await setClock(context);
  return context;
};

/**
 * A phone whose files lie in `profile`, where a person's diary lies. The others are private windows, from
 * whose files a browser reads several times as slowly.
 */
export const openKeptContext = async (
  profile: string,
  options?: BrowserContextOptions,
  args: string[] = [],
): Promise<BrowserContext> => {
  const context = await chromium.launchPersistentContext(profile, {
    ...phone(options),
    executablePath,
    args: [...ARGS, ...args],
  });
  context.on('page', lookBeforeTaps);
  return context;
};

/** The phone is put away, or picked up again. */
export const setHidden = (page: Page, isHidden: boolean) =>
  page.evaluate(
    (value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    },
    isHidden ? 'hidden' : 'visible',
  );

/**
 * The browser's history follows a closed screen a moment later, and that move calls off an address
 * that is being opened just then. It is opened again, as a person would.
 */
export const outlastHistoryMoves = (page: Page): void => {
  const goto = page.goto.bind(page);
  page.goto = (...address) =>
    goto(...address).catch((error) => {
      if (!/ERR_ABORTED|interrupted by another navigation/.test(error.message)) throw error;
      return goto(...address);
    });
};

export type Device = {
  page: Page;
  /** Ends the browser at once, as a phone does that runs out of memory or power. */
  kill: () => Promise<void>;
};

/** Those that still run, and would go on after a test run that is ended in the middle. */
const devices = new Set<ChildProcess>();
process.on('exit', () => devices.forEach(killGroup));
for (const signal of ['SIGHUP', 'SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1));

/**
 * A phone with a storage of its own, started from `folder` and able to die in the middle: its
 * browser is a process of ours, not one that the test library would close politely.
 */
export const startDevice = async (
  folder: string,
  language = 'en-US',
  args: string[] = [],
  env: NodeJS.ProcessEnv = {},
): Promise<Device> => {
  const browser = spawn(
    executablePath ?? 'chromium',
    [
      '--headless=new',
      '--remote-debugging-port=0',
      `--user-data-dir=${folder}`,
      `--accept-lang=${language}`,
      `--lang=${language}`,
      '--no-first-run',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--disable-gpu',
      without(WINDOW_PARTS),
      ...OWN_MACHINE_ONLY,
      `--window-size=${PHONE.width},${PHONE.height}`,
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      ...args,
      'about:blank',
    ],
    {
      detached: true,
      env: { ...process.env, TZ: ZONE, ...env },
      stdio: ['ignore', 'ignore', 'pipe'],
    },
  );
  devices.add(browser);
  const ended = new Promise((resolve) => browser.once('exit', resolve));
  ended.then(() => devices.delete(browser));
  const connection = await chromium.connectOverCDP(await debuggerAddress(browser));
  const context = connection.contexts()[0];
  const page = context?.pages()[0] ?? (await context?.newPage());
  if (!context || !page) throw new Error('The browser has no page');
  await setClock(context);
  return {
    page,
    kill: async () => {
      killGroup(browser);
      await ended;
      await connection.close().catch(() => {});
    },
  };
};

const killGroup = (browser: ChildProcess) => {
  process.kill(-(browser.pid as number), 'SIGKILL');
};

export const temporaryFolder = (): string =>
  fs.mkdtempSync(path.join(os.tmpdir(), 'gelto-device-'));

const debuggerAddress = (browser: ChildProcess): Promise<string> =>
  new Promise((resolve, reject) => {
    let said = '';
    browser.stderr?.on('data', (chunk) => {
      said += chunk;
      const found = said.match(/ws:\/\/\S+/);
      if (found) resolve(found[0]);
    });
    browser.once('exit', () => reject(new Error(`The browser did not start: ${said}`)));
  });
