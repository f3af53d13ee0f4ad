import { generateKeyPairSync } from 'node:crypto';
import fs from 'node:fs';
import { exportJWK, SignJWT } from 'jose';
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { appConfig } from '@/app/composition/config';
import { MINUTE_MS } from '@/platform/time';
import { type RunningServer, startServer } from '../server/start';
import { scriptPorts } from './scripted';
import { HOME_NETWORK, launchBrowser, openContext, temporaryFolder } from './support/browser';
import { clock } from './support/moment';

const rsa = () => generateKeyPairSync('rsa', { modulusLength: 2048 });
const PROVIDERS = {
  google: {
    page: 'https://accounts.google.com/o/oauth2/v2/auth',
    keysUrl: 'https://www.googleapis.com/oauth2/v3/certs',
    keys: rsa(),
    asks: { response_type: 'id_token', scope: 'openid email', prompt: 'select_account' },
  },
  apple: {
    page: 'https://appleid.apple.com/auth/authorize',
    keysUrl: 'https://appleid.apple.com/auth/keys',
    keys: rsa(),
    asks: { response_type: 'code id_token', scope: 'name' },
  },
};
type Provider = keyof typeof PROVIDERS;

const dataDir = temporaryFolder();
let browser: Browser;
let server: RunningServer;

beforeAll(async () => {
  browser = await launchBrowser();
  server = await startServer({
    dataDir,
    appDir: 'dist/scripted',
    clock,
    clientIds: { google: ['our-google'], apple: ['our-apple'] },
    fetch: async (url) => {
      const { keys } = Object.values(PROVIDERS).find(({ keysUrl }) => keysUrl === `${url}`)!;
      return Response.json({ keys: [await exportJWK(keys.publicKey)] });
    },
  });
});
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));
afterAll(async () => {
  await Promise.all([browser.close(), server.close()]);
  fs.rmSync(dataDir, { recursive: true, force: true });
});

const openSignIn = async (url = server.url, fault = ''): Promise<Page> => {
  const context = await openContext(browser, { serviceWorkers: 'block' });
  await context.addInitScript(fault);
  await scriptPorts(context, (config) => ({ config }), {
    ...appConfig,
    apiBaseUrl: url,
    apple: { enabled: true, servicesId: 'our-apple' },
    google: { webClientId: 'our-google', iosClientId: '' },
  });
  // Like the real ones, the stand-ins cut their window off from the application.
  const headers = { 'Content-Type': 'text/html', 'Cross-Origin-Opener-Policy': 'same-origin' };
  for (const { page } of Object.values(PROVIDERS)) {
    await context.route(`${page}?*`, (route) =>
      route.fulfill({ headers, body: '<form method="post">Choose an account</form>' }),
    );
  }
  const page = await context.newPage();
  await page.goto(url);
  await page.getByTestId('welcome-have-account').click();
  await page.getByTestId('adult-check').click();
  return page;
};

/** In a test every page has the focus, so the application is told that it has lost it. */
const setFocus = (page: Page, hasFocus: boolean) =>
  page.evaluate((value) => {
    document.hasFocus = () => value;
  }, hasFocus);

const visit = async (page: Page, provider: Provider) => {
  await setFocus(page, false);
  const opening = page.context().waitForEvent('page');
  await page.getByTestId(`sign-in-${provider}`).click();
  const window = await opening;
  await window.getByText('Choose an account').waitFor();
  const asked = Object.fromEntries(new URL(window.url()).searchParams);
  return {
    asked,
    token: (nonce = asked.nonce) =>
      new SignJWT({ nonce, email: 'sara@example.com' })
        .setProtectedHeader({ alg: 'RS256' })
        .setIssuer(new URL(PROVIDERS[provider].page).origin)
        .setAudience(`${asked.client_id}`)
        .setSubject('sara')
        .setExpirationTime(new Date(clock().getTime() + 5 * MINUTE_MS))
        .sign(PROVIDERS[provider].keys.privateKey),
    /** Posts the form, and waits until the return page has closed the window. */
    answer: async (fields: Record<string, string>) => {
      const closed = window.waitForEvent('close');
      await window.evaluate(
        ([action, values]) => {
          const form = Object.assign(document.forms[0]!, { action });
          for (const [name, value] of Object.entries(values)) {
            form.append(Object.assign(document.createElement('input'), { name, value }));
          }
          setTimeout(() => form.submit());
        },
        [asked.redirect_uri, { state: asked.state, ...fields }] as const,
      );
      await closed;
    },
  };
};

const isOver = (page: Page) =>
  page.locator('[data-testid=sign-in-google]:not([aria-disabled=true])').waitFor();

it.each(['google', 'apple'] as const)(
  'signs in with %s, however long it takes',
  async (provider) => {
    const page = await openSignIn();
    const { asked, token, answer } = await visit(page, provider);
    expect(asked).toEqual({
      ...PROVIDERS[provider].asks,
      client_id: `our-${provider}`,
      redirect_uri: `${server.url}/vendor/${provider}-callback/index.html`,
      response_mode: 'form_post',
      state: expect.stringMatching(/^\w{32}$/),
      nonce: expect.stringMatching(/^\w{32}$/),
    });
    await page.waitForTimeout(1500);
    await answer({ id_token: await token(), code: 'a code' });
    await page.getByTestId('home-screen').waitFor();
  },
);

const isSignedIn = async (page: Page) => {
  await page.getByTestId('open-settings').tap();
  await page.getByTestId('this-session').waitFor();
};

/** What some iPhones do always, and each one while it is locked. */
const STORE_NO_KEYS = `const { put, get } = IDBObjectStore.prototype;
  IDBObjectStore.prototype.put = function (value, ...rest) {
    if (String(value) !== '[object CryptoKey]') return put.call(this, value, ...rest);
    window.hasRefused = true;
    throw new DOMException('', 'DataCloneError');
  };`;
const LOCKED = `${STORE_NO_KEYS}
  Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
  IDBObjectStore.prototype.get = function (id) {
    const request = get.call(this, id);
    return id === 'aes' ? Object.defineProperty(request, 'result', { value: null }) : request;
  };`;

it.each([
  ['that slept', ''],
  ['that stores no keys', STORE_NO_KEYS],
])(
  'signs in for good from a page that has lost its databases, on an iPhone %s',
  async (_, fault) => {
    const page = await openSignIn(server.url, fault);
    await page.evaluate(() => {
      IDBFactory.prototype.open = () => {
        throw new Error('Connection lost');
      };
    });
    const { token, answer } = await visit(page, 'google');
    await answer({ id_token: await token() });
    await page.getByTestId('home-screen').waitFor();
    // At most one for each of its two databases.
    expect([1, 2]).toContain(await page.locator('iframe').count());
    // A way back that is still being taken would end the reload.
    await page.waitForFunction('!history.state?.depth');
    await page.reload();
    await isSignedIn(page);

    // Nor does a start behind the lock take the session away.
    await page.addInitScript(LOCKED);
    await page.reload();
    await expect.poll(() => page.evaluate('window.hasRefused')).toBe(true);
    const next = await page.context().newPage();
    await page.close();
    await next.goto(server.url);
    await isSignedIn(next);
  },
);

it('tells cancellations from failures, and takes no answer that it did not ask for', async () => {
  const page = await openSignIn();
  const message = page.getByTestId('error-message');

  const foreign = await visit(page, 'google');
  await foreign.answer({ id_token: await foreign.token(), state: 'of somebody else' });
  await setFocus(page, true);
  await isOver(page);
  expect(await message.count()).toBe(0);

  for (const [provider, error, failures] of [
    ['google', 'access_denied', 0],
    ['apple', 'user_cancelled_authorize', 0],
    ['apple', 'invalid_request', 1],
  ] as const) {
    await (await visit(page, provider)).answer({ error });
    await isOver(page);
    expect(await message.count(), error).toBe(failures);
  }

  const replayed = await visit(page, 'google');
  await replayed.answer({ id_token: await replayed.token(foreign.asked.nonce) });
  await message.getByText('Sign-in did not work').waitFor();
});

it('lets people choose anew after "Done" on an iPhone, where the page gets no focus back', async () => {
  const iPhone = `Object.defineProperty(navigator, 'userAgent', { value: 'iPhone' });`;
  const page = await openSignIn(server.url, iPhone);
  const setVisible = (state: DocumentVisibilityState) =>
    page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
    }, state);
  await setVisible('hidden');
  await visit(page, 'google');
  await page.waitForTimeout(1500);
  expect(await page.locator('[data-testid=sign-in-google][aria-disabled=true]').count()).toBe(1);
  await setVisible('visible');
  await isOver(page);
});

it('says so when the server cannot be reached, and leaves no window behind', async () => {
  const page = await openSignIn();
  await page.route('**/v1/**', (route) => route.abort());
  await page.getByTestId('sign-in-google').click();
  await page.getByText('No connection.').waitFor();
  await expect.poll(() => page.context().pages().length, { timeout: 20_000 }).toBe(1);
});

it('names a plain http address as the reason why nothing is kept and nobody signs in', async () => {
  const page = await openSignIn(server.url.replace('127.0.0.1', HOME_NETWORK));
  await page.getByTestId('storage-not-kept').getByText('this address is not secure').waitFor();
  await page.getByTestId('sign-in-google').click();
  await page.getByTestId('error-message').getByText('it is not secure').waitFor();
});
