/*
 * Drives the list, the page's service and the worker's push handlers against one in-memory
 * browser, in fake time that starts at 08:00 of a fixed day. A test puts entries into the list,
 * moves the clock or delivers a push, and compares what was shown, what is still pending or what
 * the server was sent. `pass` runs the timers on its way, while `vi.setSystemTime` moves the clock
 * alone and fires none: that decides whether the open page or a push gets to show a reminder. The
 * last test does without that browser and asks a real host under a stubbed `navigator`.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { addressOf } from '@/platform/links/inside';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/platform/time';
import { createHost } from './host';
import { addEntries, type Entry, listPending } from './list';
import { createTestBrowser } from './test-host';
import { readSubscription, sendWakeups } from './wakeups';
import { onPush, onSubscriptionChange } from './worker';

/**
 * Without an offset the text is read as local time, so the quiet hours, which go by the wall
 * clock, fall the same in whatever zone the tests run.
 */
const at = (time: string) => new Date(`2026-06-15T${time}`).getTime();

/**
 * The title repeats the id, so that `titles` tells which entries were shown. Without a `clock` an
 * entry is never dropped for its time zone.
 */
const entry = (id: string, time: string, more: Partial<Entry> = {}): Entry => ({
  id,
  at: at(time),
  title: id,
  body: 'Body',
  link: 'gelto://open/water',
  fp: '',
  ...more,
});

/** The first endpoint of the test's browser. */
const FIRST = 'https://fcm.googleapis.com/1';

const dose = (time: string) => entry('dose', time, { isDose: true });
/**
 * In spite of `isDose` it has only the 30 minutes of other reminders, because it has `follows`;
 * the quiet hours apply to it too.
 */
const followUp = (time: string) => entry('followUp', time, { isDose: true, follows: 'dose' });

let browser: ReturnType<typeof createTestBrowser>;
/**
 * In the order of showing, with what has since been closed. A function, because each test gets a
 * new browser.
 */
const titles = () => browser.shown.map(({ title }) => title);
/**
 * The asynchronous form lets promises settle between timers: the page sets its next timer only
 * after it has awaited the list.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers({ now: at('08:00') });
  browser = createTestBrowser();
});
afterEach(() => void vi.useRealTimers());

describe('the list', () => {
  // The rows stand on both sides of each limit. A push looks one minute ahead, so 08:59:00 shows
  // the dose of 09:00 and 08:58:59 does not. At 21:00 it is exactly 12 hours late and dropped, as
  // is water after exactly 30 minutes. A follow-up gives way to its dose when both are due, and to
  // the quiet hours from 22:00. At 07:59:30 it is still quiet, but the later of now and 08:00
  // counts, so it is shown.
  it.each<[string, Entry[], string[]]>([
    ['08:58:59', [dose('09:00')], []],
    ['08:59:00', [dose('09:00')], ['dose']],
    ['20:59', [dose('09:00')], ['dose']],
    ['21:00', [dose('09:00')], []],
    ['11:29', [entry('water', '11:00')], ['water']],
    ['11:30', [entry('water', '11:00'), followUp('11:00')], []],
    ['11:10', [dose('09:00'), followUp('11:00')], ['dose']],
    ['11:10', [followUp('11:00')], ['followUp']],
    ['22:00', [followUp('21:50')], []],
    ['07:59:30', [followUp('08:00')], ['followUp']],
  ])('at a push at %s shows what is due and still of use (%#)', async (time, entries, shown) => {
    await addEntries(browser.host, entries);
    vi.setSystemTime(at(time));
    await onPush(browser.host);
    // The second push finds only marks, which are not pending, and must add nothing.
    await onPush(browser.host);
    expect(titles()).toEqual(shown);
  });

  it('shows once for timer and push together, and again only after the clock was put back', async () => {
    const page = browser.openPage();
    await page.schedule([dose('09:00')]);
    await page.deliver();
    // One millisecond short of 09:00: unlike a push, the page does not look ahead.
    await pass(HOUR_MS - 1);
    expect(titles()).toEqual([]);
    // All three find the reminder due; the lock lets one in at a time, and the first leaves a mark
    // for the others.
    await Promise.all([pass(1), onPush(browser.host), onPush(browser.host)]);
    expect(browser.shown).toMatchObject([
      { tag: 'dose', timestamp: at('09:00'), requireInteraction: true },
    ]);
    // The words are gone; the id and the instant stay to keep it from being scheduled again.
    expect(await browser.host.read('list')).toEqual([{ id: 'dose', at: at('09:00') }]);

    // A mark counts unless it is more than an hour ahead. At 08:00 the limit is 09:00, so the mark
    // of 09:00 holds and nothing is pending; at 07:59 the limit is 08:59, and the dose is taken in
    // again.
    for (const [time, pending] of [
      ['08:00', 0],
      ['07:59', 1],
    ] as const) {
      vi.setSystemTime(at(time));
      await page.schedule([dose('09:00')]);
      expect(await page.listPending()).toHaveLength(pending);
    }
  });

  it('leaves it to its push for ten seconds at Apple, but not offline nor at a start', async () => {
    browser.pushService = 'https://web.push.apple.com';
    const page = browser.openPage();
    await page.schedule([dose('09:00'), entry('water', '11:00')]);
    await page.deliver();
    // 09:00:09, one second before the page would stop leaving the dose to its push.
    await pass(HOUR_MS + 9_000);
    expect(titles()).toEqual([]);
    await onPush(browser.host);
    expect(titles()).toEqual(['dose']);
    // 11:00:09, so water still waits; the next second completes the ten, and as no push came, the
    // page shows it.
    await pass(2 * HOUR_MS);
    expect(titles()).toEqual(['dose']);
    await pass(1000);
    expect(titles()).toEqual(['dose', 'water']);

    await page.schedule([entry('lunch', '13:00'), entry('rest', '15:00')]);
    // With the server out of reach `whileClosed` turns false, and lunch comes at 13:00 sharp.
    browser.isOnline = false;
    await page.deliver();
    await pass(at('13:00') - Date.now());
    expect(titles().slice(2)).toEqual(['lunch']);
    page.stop();
    browser.isOnline = true;
    vi.setSystemTime(at('15:00:01'));
    // A new page does not know yet whether pushes arrive, so it shows at once what is one second
    // late.
    await browser.openPage().deliver();
    expect(titles().slice(2)).toEqual(['lunch', 'rest']);
  });

  it('keeps what could not be shown, and waits for an instant weeks away', async () => {
    browser.permission = 'undetermined';
    const page = browser.openPage();
    // 29 days are more milliseconds than a timer can hold, and such a delay would fire at once;
    // the service therefore wakes at least every minute.
    await page.schedule([
      dose('08:01'),
      { ...dose('09:00'), id: 'far', at: Date.now() + 29 * DAY_MS },
    ]);
    await page.deliver();
    await pass(10 * MINUTE_MS);
    expect([titles(), browser.sendings]).toEqual([[], []]);
    browser.permission = 'granted';
    // Showing failed and left no mark, so the look a minute later tries again.
    await pass(MINUTE_MS);
    expect(browser.shown.map(({ tag }) => tag)).toEqual(['dose']);
    page.stop();
    expect(vi.getTimerCount()).toBe(0);
  });

  it("closes on Android what was shown before the browser's last start, once and in silence", async () => {
    const page = browser.openPage();
    const tomorrow = { ...dose('09:00'), id: 'tomorrow', at: at('09:00') + DAY_MS };
    await page.schedule([dose('09:00'), tomorrow].map((each) => ({ ...each, series: 'pen' })));
    // The page never delivers, so the pushes alone show. Before the second one the browser
    // restarts, which makes the first dose one that it can only forget.
    for (const { at: time } of await page.listPending()) {
      browser.restartOnAndroid();
      vi.setSystemTime(time);
      await onPush(browser.host);
    }
    const onScreen = () => [...browser.onScreen].map(({ tag, silent }) => [tag, silent === true]);
    const [first, next] = [
      ['dose', true],
      ['tomorrow', false],
    ];
    // The first dose now comes last: to be closed it was shown again under its tag, silently, and
    // so moved behind the next.
    expect(onScreen()).toEqual([next, first]);
    await pass(2900);
    // Already on its way out: a second request must neither show it again nor close it early.
    await page.dismiss((id) => id === 'dose');
    expect(onScreen()).toEqual([next, first]);
    await pass(100);
    // Three showings in all: the two reminders and the one silent repeat.
    expect([onScreen(), browser.shown.length]).toEqual([[next], 3]);
  });

  it('reads what the first version of the page wrote', async () => {
    // The first is a mark and stays one, `null` is passed over, and only `a` is pending and due at
    // 08:00.
    await browser.host.write('list', [
      { id: 'shown', at: at('07:00') },
      null,
      { id: 'a', at: at('08:00'), title: 'T', body: 'B', link: 'gelto://open/water', fp: '0' },
    ]);
    await onPush(browser.host);
    expect([titles(), await listPending(browser.host)]).toEqual([['T'], []]);
  });

  it.each([
    ['{"title":"Hi","body":"B","link":"gelto://open/water"}', ['gelto://open/water']],
    [
      '{"title":"Hi","body":"B","link":"gelto://medication/log?medicationId=1"}',
      ['gelto://open/home'],
    ],
    ['{"title":"Hi"}', []],
    ['no JSON', []],
  ])('shows the message %s', async (payload, links) => {
    // Awaited, so a payload that cannot be read must not make the handler fail either.
    await onPush(browser.host, payload);
    expect(browser.shown.map(({ data }) => data.link)).toEqual(links);
  });

  // A path that kept its double slash would be read as the name of another host.
  it.each([
    ['gelto://medication/log?medicationId=1', '/medication/log?medicationId=1'],
    ['https://zelmo.example//medication/log', '/medication/log'],
    ['gelto://open/sleep', '/open/sleep'],
    ['https://evil.example/open/sleep', '/open/home'],
    ['javascript:alert(1)', '/open/home'],
  ])('opens %s at %s', (link, address) => {
    expect(addressOf(link)).toBe(address);
  });
});

describe('wake-ups', () => {
  const open = async () => {
    const page = browser.openPage();
    await page.schedule([dose('09:00'), entry('water', '11:00')]);
    // Not awaited, since it may wait for a subscription that hangs.
    void page.deliver();
    await pass(10);
    const comeBack = async () => {
      // Becoming active allows one more try at subscribing, which a mere `deliver` does not.
      browser.become('active');
      void page.deliver();
      await pass(10);
    };
    return { page, comeBack, whileClosed: () => page.delivery.getState().whileClosed };
  };
  /** The endpoints that the server would push to. */
  const woken = () =>
    Object.keys(browser.lists)
      .filter((endpoint) => browser.lists[endpoint]?.length)
      .map((endpoint) => endpoint.split('/').at(-1));

  it('tells instants and nothing else, after a plan and after a push', async () => {
    const { page, whileClosed } = await open();
    expect(whileClosed()).toBe(true);
    await page.schedule([followUp('11:00')]);
    page.stop();
    vi.setSystemTime(at('08:59:58'));
    await onPush(browser.host);
    // The first sending follows the new subscription. At 08:59:58 the push shows the dose, and the
    // two entries left at 11:00 make one instant. `lastingFrom` is null then, as a follow-up is
    // not of use for hours.
    expect(browser.sendings).toEqual([
      {
        endpoint: FIRST,
        now: at('08:00'),
        instants: [at('09:00'), at('11:00')],
        lastingFrom: at('09:00'),
      },
      { endpoint: FIRST, now: at('08:59:58'), instants: [at('11:00')], lastingFrom: null },
    ]);
  });

  it('asks for no push at which nothing would be shown, after a flight', async () => {
    const told = async (zone: string) => {
      vi.stubEnv('TZ', zone);
      await sendWakeups(browser.host);
      return browser.sendings.at(-1)?.instants.length;
    };
    vi.stubEnv('TZ', 'Europe/Berlin');
    // Set again, because 08:00 is another instant in the new zone.
    vi.setSystemTime(at('08:00'));
    const { page } = await open();
    await page.schedule([entry('lunch', '13:00', { clock: '13:00' })]);
    page.stop();
    // Lunch at 13:00 in Berlin is 20:00 in Tokyo, so it is left out there and counts again at
    // home. The other two have no `clock`.
    expect([await told('Asia/Tokyo'), await told('Europe/Berlin')]).toEqual([2, 3]);
    vi.unstubAllEnvs();
  });

  it('subscribes anew for another key and for an endpoint that is gone', async () => {
    const { comeBack, whileClosed } = await open();
    await comeBack();
    expect(woken()).toEqual(['1']);
    // Contains both characters in which base64url differs from plain base64.
    browser.serverKey = 'B-_B';
    await comeBack();
    // The list of the old endpoint has to be empty as well, or the phone would be woken twice.
    expect(woken()).toEqual(['2']);
    browser.refusals['https://fcm.googleapis.com/2'] = 410;
    await onPush(browser.host);
    await comeBack();
    expect([woken(), whileClosed()]).toEqual([['3'], true]);
  });

  it.each([
    ['names the key', true, 1],
    ['does not name the key', false, 2],
  ])('keeps what an older version subscribed to in a browser that %s', async (...row) => {
    const [, namesKey, subscribed] = row;
    browser.namesKey = namesKey;
    const { comeBack } = await open();
    await comeBack();
    expect(browser.subscribed).toBe(1);
    const { endpoint, token } = (await readSubscription(browser.host)) ?? {};
    // Leaves a record that does not say for which key the subscription was made.
    await browser.host.write('subscription', { endpoint, token });
    // Several returns, because a browser that does not name the key may cost one new subscription,
    // but not one at each return.
    for (let count = 0; count < 3; count += 1) await comeBack();
    expect(browser.subscribed).toBe(subscribed);
  });

  it('tells the server without the permission too, and subscribes only with it', async () => {
    const { page, comeBack } = await open();
    browser.permission = 'undetermined';
    await page.cancel(['dose']);
    await comeBack();
    expect(browser.sendings.at(-1)?.instants).toEqual([at('11:00')]);
    browser.refusals[FIRST] = 410;
    await comeBack();
    browser.permission = 'granted';
    browser.become('active');
    const delivered = page.deliver();
    // Withdrawn while the delivery is under way: subscribing now would make the browser ask the
    // user, which `asked` counts.
    browser.permission = 'undetermined';
    await delivered;
    expect([browser.asked, browser.sentLater]).toEqual([0, 0]);
    browser.permission = 'granted';
    await page.deliver();
    expect(woken()).toEqual(['2']);
  });

  it.each(['the browser', 'the server'])(
    'renews a subscription that %s gave up, also when the first try fails',
    async (who) => {
      const { page } = await open();
      page.stop();
      if (who === 'the browser') {
        browser.isOnline = false;
        await onSubscriptionChange(browser.host, FIRST);
      } else {
        browser.refusals[FIRST] = 410;
        browser.subscribeHangs = true;
        // The subscribing never settles, so time has to pass alongside for the handler to give up
        // on it.
        await Promise.all([onPush(browser.host), pass(MINUTE_MS)]);
      }
      expect(browser.sentLater).toBe(1);
      Object.assign(browser, { isOnline: true, subscribeHangs: false });
      expect([await sendWakeups(browser.host), woken()]).toEqual([true, ['2']]);
    },
  );

  it('reminds and tells the truth while subscribing hangs, and tries again at the next return', async () => {
    browser.subscribeHangs = true;
    const { page, comeBack, whileClosed } = await open();
    expect(whileClosed()).toBe(false);
    await pass(HOUR_MS);
    expect(titles()).toEqual(['dose']);
    browser.subscribeHangs = false;
    // Too early: the one try was used up, and only a return allows another.
    await page.deliver();
    expect(whileClosed()).toBe(false);
    await comeBack();
    expect(whileClosed()).toBe(true);
  });

  it.each([
    ['the browser gives no subscription', { subscribeHangs: true }, true],
    ['only the server does not answer', { isOnline: false }, false],
    ['it has an address that the server refuses', { refusals: { [FIRST]: 422 } }, true],
  ])('knows whether a push can wake the phone when %s', async (_, state, isOutOfReach) => {
    Object.assign(browser, state);
    const { page, comeBack, whileClosed } = await open();
    await comeBack();
    expect(page.delivery.getState()).toMatchObject({ whileClosed: false, isOutOfReach });
    Object.assign(browser, { subscribeHangs: false, isOnline: true, refusals: {} });
    await comeBack();
    await pass(MINUTE_MS);
    // Still the first subscription: a hanging try makes none, and one that the server refused for
    // a while is kept.
    expect([whileClosed(), browser.subscribed]).toEqual([true, 1]);
  });

  it('subscribes with the next plan where only the server was not reached', async () => {
    browser.isOnline = false;
    const { page, whileClosed } = await open();
    // Set directly and not through `become`, so no event tells the service of it.
    browser.isOnline = true;
    await page.deliver();
    await page.deliver();
    expect([whileClosed(), browser.subscribed]).toEqual([true, 1]);
  });

  it('leaves the sending to the browser when it fails or the page is put away first', async () => {
    const { page, whileClosed } = await open();
    browser.isOnline = false;
    await page.deliver();
    expect([browser.sentLater, whileClosed()]).toEqual([1, false]);
    browser.become('online');
    // The sending that `online` set off is still open, so hiding the page hands it to the browser
    // too.
    browser.become('hidden');
    expect(browser.sentLater).toBe(2);
    await pass(10);
    expect(whileClosed()).toBe(true);
  });
});

const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X)';
/**
 * An iPad gives the same user agent as a Mac; the touch points tell them apart.
 */
const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)';

it.each([
  ["an iPhone's tab", { userAgent: IPHONE, standalone: false }, 'homeScreen'],
  ["an iPad's tab", { userAgent: MAC, maxTouchPoints: 5, standalone: false }, 'homeScreen'],
  ["an iPhone's Home Screen", { userAgent: IPHONE, standalone: true }, 'denied'],
  ['a Mac', { userAgent: MAC, maxTouchPoints: 0 }, 'denied'],
])('without notifications in the browser, says what would bring them on %s', async (...row) => {
  const [, navigator, word] = row;
  vi.stubGlobal('navigator', navigator);
  // The registration never arrives, and the answer must not wait for it.
  const host = createHost(() => new Promise(() => {}));
  expect(await host.permission()).toBe(word);
  vi.unstubAllGlobals();
});
