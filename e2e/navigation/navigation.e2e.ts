/*
 * Tests moving between screens in a real browser, against a small page served for the purpose:
 * tabs, the back button, links, animations and screens that fail. Each test calls open, which
 * loads the page in a context of its own and puts it in the shared variable that the other helpers
 * read. Taps and links then change the stack, and expectStack waits until nothing moves before it
 * compares the screens. The browser history is a second state beside the stack, and many tests
 * check that the two stay in step.
 */
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, it } from 'vitest';
import { deployment } from '@/platform/deployment';
import type { RunningServer } from '../../server/start';
import { launchBrowser, openContext } from '../support/browser';
import { keepRealClock } from '../support/moment';
import { servePage } from './page';
import type { PageSettings } from './page/main';

keepRealClock();

let server: RunningServer;
let browser: Browser;
/**
 * Set anew by open. The helpers and the closing after each test use it, so a test has to call open
 * first.
 */
let page: Page;

beforeAll(async () => {
  [server, browser] = await Promise.all([servePage(), launchBrowser()]);
});
afterAll(async () => {
  await browser.close();
  await server.close();
});
afterEach(() => page.context().close());

type Opening = Partial<PageSettings> & {
  at?: string;
  device?: BrowserContextOptions;
  /** Files that do not arrive. */
  without?: string;
};

/**
 * The address, device and blocked files are for the test itself; whatever is left goes to the page
 * as its settings. Given values win over the defaults, so a language of fa still comes with
 * onboarded true.
 */
const open = async ({ at = '/', device, without, ...settings }: Opening = {}) => {
  page = await (await openContext(browser, device)).newPage();
  // Runs before the scripts of the page, so the settings are there when it starts. It runs again
  // after a reload, which therefore begins with the same settings.
  await page.addInitScript(
    (settings) => {
      window.settings = settings;
    },
    { onboarded: true, language: 'en', ...settings } satisfies PageSettings,
  );
  // The block must be set before the page is loaded, or the file could arrive first.
  if (without) await page.route(without, (route) => route.abort());
  await page.goto(server.url + at);
  await page.getByRole('main').waitFor();
};

/** The screens of the stack from the lowest to the one in front, once everything stands still. */
const expectStack = (...names: string[]) =>
  expect
    .poll(
      () =>
        page
          .locator('[data-testid$="-screen"]')
          .evaluateAll((screens) =>
            document.getAnimations().length > 0
              ? 'moving'
              : screens.map((screen) => screen.getAttribute('data-testid')?.replace('-screen', '')),
          ),
      { timeout: 10_000 },
    )
    .toEqual(names);

/** The history follows the screens a moment later. */
const goBackFrom = async (depth: number) => {
  // Going back too early would leave from an older entry and close the wrong thing. The expected
  // depth counts the entries above the first screen: a sheet on a tab opened from home is at 2.
  await expect.poll(() => page.evaluate(() => history.state?.depth)).toBe(depth);
  await page.goBack();
};

/**
 * Lower screens stay in the document with the same ids, so hidden matches are dropped. Two visible
 * matches would make the tap throw.
 */
const tap = (testId: string) => page.getByTestId(testId).filter({ visible: true }).tap();
/**
 * Answers at once without waiting, so it belongs after expectStack has seen the screens settle.
 */
const isShown = (testId: string) => page.getByTestId(testId).filter({ visible: true }).isVisible();
const openLink = (url: string) => page.evaluate((url) => window.openUrl(url), url);

describe('the tabs', () => {
  it('belong to the top level; further up there is always a way back', async () => {
    await open();
    await tap('tab-meds');
    await expectStack('Home', 'MedicationList');
    expect(await isShown('header-back')).toBe(false);
    const meds = page.getByRole('tab', { name: 'Meds', selected: true });
    expect(await meds.isVisible()).toBe(true);

    await tap('MedicationList-to-MedicationDetail');
    await expectStack('Home', 'MedicationList', 'MedicationDetail');
    expect(await isShown('tab-bar')).toBe(false);
    await tap('header-back');
    await expectStack('Home', 'MedicationList');
    await tap('tab-home');
    await expectStack('Home');

    await tap('Home-to-Settings');
    await tap('Settings-to-Home');
    // Home opened from the settings is a second one on top of the stack. It gets a way back and no
    // tab bar, although it is a screen of the tabs.
    await expectStack('Home', 'Settings', 'Home');
    expect(await isShown('tab-bar')).toBe(false);
    await tap('header-back');
    await expectStack('Home', 'Settings');
  });

  it('begin home anew, but leave it as it is below another screen', async () => {
    await open();
    // A handle stays with this one element, whereas a locator would find whichever home is there
    // now. After going back the same element is visible again; after a tap on the home tab it is
    // not, since a new one has taken its place.
    const home = await page.getByTestId('Home-screen').elementHandle();
    await tap('tab-meds');
    await expectStack('Home', 'MedicationList');
    await page.goBack();
    await expectStack('Home');
    expect(await home?.isVisible()).toBe(true);
    await tap('tab-meds');
    await expectStack('Home', 'MedicationList');
    await tap('tab-home');
    await expectStack('Home');
    expect(await home?.isVisible()).toBe(false);
  });
});

describe("the phone's back button", () => {
  it('does what the way back does, again and again, and then leaves', async () => {
    await open();
    await tap('Home-to-Settings');
    await tap('Settings-to-CompanionSettings');
    await expectStack('Home', 'Settings', 'CompanionSettings');
    // The second step comes without waiting for the first, and both must count.
    await page.goBack();
    await page.goBack();
    await expectStack('Home');
    // Screens that were closed are not opened again by going forward.
    await page.goForward();
    await expectStack('Home');
    await tap('Home-to-DoseLog');
    await tap('header-back');
    await expectStack('Home');
    await page.goBack();
    // The blank page is what the browser held before the application was loaded. Reaching it means
    // that no leftover entry stands between home and the way out.
    await expect.poll(() => page.url(), { timeout: 10_000 }).toBe('about:blank');
  });

  it('closes one screen only, also when it comes while that screen is being opened', async () => {
    await open();
    await tap('Home-to-Settings');
    await expectStack('Home', 'Settings');
    await page.evaluate(() => {
      // Bound to the history, because the browser refuses the method when it is called without its
      // object.
      const push = history.pushState.bind(history);
      history.pushState = (...entry) => {
        // The real method is put back first, so the interference happens once. The call to go back
        // only queues the step, which lets the push below run before it. The back step thus
        // arrives in the middle of opening, and must close the new screen but not the settings.
        history.pushState = push;
        history.back();
        push(...entry);
      };
    });
    await tap('Settings-to-CompanionSettings');
    await expectStack('Home', 'Settings');
    await page.goBack();
    await expectStack('Home');
  });

  it('closes a sheet before it leaves the screen', async () => {
    await open();
    await tap('tab-progress');
    await tap('open-sheet');
    await page.getByTestId('sheet').waitFor();
    // The sheet has an entry of its own above that of its screen: depth 2 closes the sheet, depth
    // 1 the screen.
    await goBackFrom(2);
    await page.getByTestId('sheet').waitFor({ state: 'detached' });
    await expectStack('Home', 'Body');
    await goBackFrom(1);
    await expectStack('Home');
  });

  it.each([
    ['a sheet', ['tab-progress', 'open-sheet'], ['1', '0']],
    [
      'a later step',
      ['Home-to-MealAnalysis', 'next-step', 'next-step'],
      ['2 Step 2', '1 Step 1', '0'],
    ],
  ])('leads home from %s without a touch in between', async (_, taps, stops) => {
    await open();
    for (const testId of taps) await tap(testId);
    // A browser's own button, unlike `goBack`, skips the whole page once it makes entries untouched.
    await page.evaluate(() => {
      // From here the page can add no entries, so each step back has to find one that was made
      // during the taps.
      history.pushState = () => {};
    });
    // Joins the depth with the texts of what is open. After three taps into the later steps, going
    // back reads "2 Step 2", then "1 Step 1", then "0". An entry without a state counts as 0.
    const readPlace = () =>
      page.evaluate(() => {
        const seen = document.querySelectorAll('[data-testid=sheet], [data-testid=next-step]');
        return [history.state?.depth ?? 0, ...[...seen].map((each) => each.textContent)].join(' ');
      });
    for (const stop of stops) {
      await page.goBack();
      await expect.poll(readPlace).toBe(stop);
    }
    await expectStack('Home');
  });

  it('is in time for a screen that nobody has seen yet', async () => {
    await open();
    // Click and reading share one call, with just one animation frame between them. Such a
    // callback runs before that frame is painted, so the entry must exist by then.
    const depth = await page.getByTestId('Home-to-Settings').evaluate((button) => {
      (button as HTMLElement).click();
      return new Promise((resolve) => requestAnimationFrame(() => resolve(history.state?.depth)));
    });
    expect(depth).toBe(1);
  });

  it('works after a reload in the middle', async () => {
    await open();
    await tap('Home-to-Settings');
    await tap('Settings-to-CompanionSettings');
    await expectStack('Home', 'Settings', 'CompanionSettings');
    // A reload keeps the entries of the browser but starts the stack at home. A screen opened
    // afterwards must still close with a single step back.
    await page.reload();
    await expectStack('Home');
    await tap('Home-to-Settings');
    await expectStack('Home', 'Settings');
    await page.goBack();
    await expectStack('Home');
  });
});

describe('a link', () => {
  // The third value is given where the screen's parameters matter. The address there also names a
  // logId, which must not reach the screen, while isLink is added without being in the address.
  it.each([
    ['/open/settings', ['Home', 'Settings']],
    [
      '/medication/log?medicationId=m1&logId=l1',
      ['Home', 'DoseLog'],
      { medicationId: 'm1', isLink: true },
    ],
    ['/open/water', ['Home', 'Water']],
    ['/r/AbCd12', ['Home']],
    ['/no/such/thing', ['Home']],
  ])('in the address leads from the start: %s', async (at, stack, params?: object) => {
    await open({ at });
    await expectStack(...stack);
    if (params) {
      const shown = await page.getByTestId(`${stack.at(-1)}-params`).textContent();
      expect(JSON.parse(shown ?? '')).toEqual(params);
    }
    // Whatever address led in, the root is shown once the link has been handled.
    expect(new URL(page.url()).pathname).toBe('/');
  });

  it('that arrives replaces whatever is open', async () => {
    await open();
    await tap('Home-to-DoseLog');
    await tap('DoseLog-to-InjectionSite');
    // The link puts the settings directly above home, so one step back does not meet the two
    // screens that were open before.
    await openLink('gelto://open/settings');
    await expectStack('Home', 'Settings');
    await page.goBack();
    await expectStack('Home');

    await tap('Home-to-DoseLog');
    await expectStack('Home', 'DoseLog');
    // The first address merely begins with the known domain; its host is a different one.
    const foreign = [
      `https://${deployment.webDomain}.evil/open/settings`,
      'javascript:window.close()',
    ];
    await page.evaluate(() => {
      // Null is also what a browser returns when it blocks a new window.
      window.open = () => null;
    });
    // An error thrown inside the page comes out here as a rejected promise. The stack must be
    // unchanged after both.
    for (const url of foreign) await expect(openLink(url)).rejects.toThrow();
    await expectStack('Home', 'DoseLog');
  });

  it('is not followed before the journey is over, and not afterwards either', async () => {
    await open({ at: '/open/settings', onboarded: false });
    await expectStack('Welcome');
    await openLink('gelto://open/settings');
    await expectStack('Welcome');
    // Finishing the journey does not by itself leave the welcome, nor does it bring back the two
    // links that came too early. A link that arrives from now on is followed, until erasing closes
    // that way again.
    await page.evaluate(() => window.setOnboarded(true));
    await expectStack('Welcome');
    await openLink('gelto://open/settings');
    await expectStack('Home', 'Settings');

    await page.evaluate(() => window.erase());
    await expectStack('Welcome');
    await openLink('gelto://open/settings');
    await expectStack('Welcome');
  });
});

describe('a change of screen', () => {
  // Reads the transforms of the animations present at this moment. A keyframe without one still
  // yields the text "undefined", so an empty list means that nothing is animated at all.
  const movements = () =>
    page.evaluate(() =>
      document
        .getAnimations()
        .flatMap(({ effect }) => (effect as KeyframeEffect).getKeyframes())
        .map(({ transform }) => String(transform)),
    );
  // Pressed and read in one go, before the movement can end.
  const press = (testId: string) =>
    page.getByTestId(testId).evaluate((element) => (element as HTMLElement).click());

  it('runs against the reading direction in Persian', async () => {
    await open({ language: 'fa' });
    await press('Home-to-Settings');
    expect(await movements()).toContain('translate(-28%, 0%)');
    await expectStack('Home', 'Settings');
  });

  it.each([
    ['says so', 'get hasUAVisualTransition() { return true; }'],
    ['is too old to say so', 'hasUAVisualTransition: undefined'],
  ])('is not shown again after a swipe on an iPhone that %s', async (_, property) => {
    await open();
    // Passed as source text, since a getter cannot be handed over as an argument. Copying the
    // descriptors keeps the getter itself, where a plain assignment would copy its value.
    await page.evaluate(`
      const swipe = Object.getOwnPropertyDescriptors({ ${property} });
      Object.defineProperties(PopStateEvent.prototype, swipe);
      navigator.standalone = true;`);
    await tap('tab-progress');
    await tap('open-sheet');
    await page.getByTestId('sheet').waitFor();
    // The handle leaves the list in the page, so later readings include what was added since. A
    // plain evaluate would return a copy while it is still empty.
    const moves = await page.evaluateHandle(() => {
      const asked: unknown[] = [];
      const { animate } = Element.prototype;
      // Notes the call and passes it on unchanged, so movements still run and end as usual.
      Element.prototype.animate = function (...movement) {
        asked.push(movement);
        return animate.apply(this, movement);
      };
      return asked;
    });
    await goBackFrom(2);
    await page.getByTestId('sheet').waitFor({ state: 'detached' });
    await goBackFrom(1);
    await expectStack('Home');
    expect(await moves.jsonValue()).toEqual([]);
    // An ordinary tap must be animated. This also shows that the recorder works, and that the
    // empty list above was no accident.
    await tap('Home-to-Settings');
    await expectStack('Home', 'Settings');
    expect(await moves.jsonValue()).not.toEqual([]);
  });

  it('is immediate for those who asked for less motion', async () => {
    await open({ device: { reducedMotion: 'reduce' } });
    await press('Home-to-DoseLog');
    // Read straight after the press, when a movement would still be running.
    expect(await movements()).toEqual([]);
    await expectStack('Home', 'DoseLog');
    await page.goBack();
    await expectStack('Home');
  });
});

describe('a screen that fails', () => {
  it('leaves all others alone', async () => {
    await open();
    await tap('Home-to-Badges');
    await page.getByTestId('screen-failed').waitFor();
    // The failed screen keeps its header, so the way back works and home is intact.
    await tap('header-back');
    await expectStack('Home');
  });

  it('is tried again when its code did not arrive', async () => {
    // Kept in a constant because lifting the block needs the same pattern that set it.
    const without = '**/late-screen*';
    await open({ without });
    await tap('Home-to-Share');
    await page.getByTestId('screen-failed').waitFor();
    // With the block gone, trying again can fetch the code, and the screen opens in its place
    // without a reload of the page.
    await page.unroute(without);
    await tap('screen-retry');
    await expectStack('Home', 'Share');
  });
});
