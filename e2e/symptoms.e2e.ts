/*
 * Drives the symptom check-in through a real browser: logging, editing, deleting, the calendar,
 * custom symptoms, work offline, Persian and the call from a care team. The tests share one
 * browser, while `open` gives a test its own context and a seeded page whose clock starts at 10:00
 * UTC on 10 June 2026. The dates and counts expected in the tests rest on that start. `press`,
 * `rate` and `pressTwice` then act on the page by test id, and most checks wait for text to appear
 * instead of reading it once.
 */
import fs from 'node:fs';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, it, onTestFinished } from 'vitest';
import type { Database } from '@/data/database';
import { upsertLocal } from '@/data/sync';
import { createSleepEntry } from '@/features/sleep/store';
import { CHECKINS } from '@/features/symptoms/records';
import { startReceiver } from '../server/care-calls/test-receiver';
import { startServer } from '../server/start';
import { launchBrowser, openContext, setHidden, temporaryFolder } from './support/browser';
import { fillCheckins } from './support/diary/checkins';
import { seedContext } from './support/diary/context';
import { fillTreatment } from './support/diary/doses';
import { clock } from './support/moment';
import { seedOnboarded } from './support/seed';
import { putFinger } from './ui/fingers';

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());

type Opening = { url?: string; fill?: (db: Database) => void; options?: BrowserContextOptions };

/**
 * The order matters: the page is seeded and its clock installed before the navigation, so the
 * application starts with both in place. `options` is spread last and can therefore override the
 * two defaults. The context is closed when the test ends, whether it passed or not.
 */
const open = async (path: string, { url = inject('appUrl'), fill, options }: Opening = {}) => {
  const context = await openContext(browser, {
    serviceWorkers: 'block',
    reducedMotion: 'reduce',
    ...options,
  });
  onTestFinished(() => context.close());
  const page = await context.newPage();
  await seedOnboarded(page, url, fill);
  // An installed clock runs on from this time, so timers in the page still fire.
  await page.clock.install({ time: new Date('2026-06-10T10:00:00Z') });
  await page.goto(url + path);
  return page;
};

/**
 * Clicks one after the other, each click waiting until its control can take it. Where an id occurs
 * several times, the last one in the document is taken; without `last()` Playwright would refuse
 * the ambiguous locator.
 */
const press = async (page: Page, ...testIds: string[]) => {
  for (const testId of testIds) await page.getByTestId(testId).last().click();
};

/**
 * Expects a score that is not set yet. The first ArrowUp sets 0 and each further one adds 1, so a
 * score of 3 takes four presses: 0, 1, 2, 3.
 */
const rate = async (page: Page, id: string, score: number) => {
  for (let step = 0; step <= score; step += 1)
    await page.getByTestId(`score-${id}-track`).press('ArrowUp');
};

/** Both presses arrive before the application can answer the first. */
const pressTwice = (page: Page, testId: string) =>
  page.getByTestId(testId).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });

it('goes from a mood on home through a check-in by keyboard to its edit and deletion', async () => {
  const page = await open('');
  // The second mood replaces the first: "Tired" ends up checked, and the history counts one
  // check-in, not two.
  await press(page, 'home-mood-okay', 'home-mood-tired');
  await page.getByRole('radio', { name: 'Tired', checked: true }).waitFor();
  await press(page, 'open-checkin');
  await page.getByText('1 check-in in the last seven days').waitFor();

  await press(page, 'symptoms-log-today');
  await page.getByRole('button', { name: '11 more symptoms' }).waitFor();
  // A symptom that is ticked but not rated does not count as content, so saving is still refused
  // with the message below.
  await page.getByRole('checkbox', { name: 'Nausea' }).press('Space');
  await page.getByRole('button', { name: "Log today's feeling" }).press('Enter');
  await page.getByRole('alert').getByText('Add a mood, a rating or a note first.').waitFor();
  await rate(page, 'nausea', 0);
  const finger = await putFinger(page);
  await finger.down(page.getByRole('slider', { name: 'Nausea' }));
  // A drag that goes almost straight down (4 across, 120 down) belongs to the page and must leave
  // the score at 0. The second drag goes only sideways and does set it, to 5.
  await finger.move(4, 120);
  await finger.up();
  expect(await page.getByTestId('score-nausea-value').textContent()).toBe('0 of 10');
  await finger.down(page.getByRole('slider', { name: 'Nausea' }));
  for (const dx of [60, -60]) await finger.move(dx, 0);
  await finger.up();
  await page.getByTestId('score-nausea-value').getByText('5 of 10').waitFor();

  await page.getByTestId('symptoms-another').press('Enter');
  // Typed with a leading space and three inner ones, and expected as a switch under the plain
  // name, already turned on.
  await page.getByLabel('New symptom').fill(' Dry   mouth');
  await page.keyboard.press('Enter');
  await page.getByRole('switch', { name: 'Dry mouth', checked: true }).waitFor();
  // The unsaved form must outlive this detour: the picture of Nausea further down can only show a
  // day if its score was still there on saving.
  await page.goBack();
  await page.getByRole('slider', { name: 'Dry mouth' }).press('ArrowUp');
  // Two clicks on save must store one check-in. With the mood from home that makes 2; a duplicate
  // would make it 3.
  await pressTwice(page, 'checkin-save');
  await press(page, 'checkin-done');
  await page.getByText('2 check-ins in the last seven days').waitFor();
  await page.getByRole('img', { name: 'Nausea, Last: 10 June 2026, 1 day' }).waitFor();

  await page.getByRole('button', { name: /· 2 entries$/ }).click();
  await page.getByRole('checkbox', { name: 'Dry mouth', checked: true }).waitFor();
  await press(page, 'checkin-delete', 'confirm-yes');
  await page.getByText('1 check-in in the last seven days').waitFor();
  // The text above may change before the deleted row has left the page, so the rows are polled.
  await expect.poll(() => page.getByTestId('checkin-row').count(), { timeout: 20_000 }).toBe(1);
});

it('asks once for the rating of a symptom that was only tapped, and has stored the rest by then', async () => {
  const page = await open('');
  await press(page, 'open-checkin', 'symptoms-log-today', 'mood-good', 'symptom-vomiting');
  const finger = await putFinger(page);
  // The loop only taps twice; its words are not used. A quick second tap must not pass for an
  // answer to the question that the first one raised, so the alert has to be there afterwards.
  for (const _ of ['double', 'tap']) {
    await finger.down(page.getByTestId('checkin-save'));
    await finger.up();
  }
  await page.getByRole('alert').getByText("Anything you don't rate isn't saved.").waitFor();
  await page.locator('[data-testid=score-vomiting-track]:focus').waitFor();
  // Focus has moved to the track that lacks a score. Since y grows downwards, the smaller y means
  // that the track starts above the message.
  const { y = 0 } = (await page.getByTestId('score-vomiting-track').boundingBox()) ?? {};
  expect(y).toBeLessThan((await page.getByRole('alert').boundingBox())?.y ?? 0);
  await page.keyboard.press('ArrowUp');
  await press(page, 'mood-sad', 'checkin-save', 'checkin-done');
  await page.getByText('1 check-in in the last seven days').waitFor();

  // Nausea stays without a rating here, so the first save asks for it again.
  await press(page, 'checkin-row', 'mood-good', 'symptom-nausea', 'checkin-save');
  await page.getByRole('alert').getByText(/./).waitFor();
  // The question comes once per form: this second save goes through without the rating. Reopened,
  // the check-in has the mood changed after the question, and still the 0 given to vomiting
  // earlier.
  await press(page, 'mood-sad', 'checkin-save', 'checkin-done', 'checkin-row');
  await page.getByRole('radio', { name: 'Sad', checked: true }).waitFor();
  await page.getByTestId('score-vomiting-value').getByText('0 of 10').waitFor();
  await page.getByRole('button', { name: 'Clear Vomiting' }).click();
  await press(page, 'checkin-save', 'checkin-done', 'checkin-row');

  // Put away after the first press, the form must not take the feelings of the evening for its own.
  await press(page, 'symptom-nausea', 'checkin-save');
  await page.getByRole('alert').getByText(/./).waitFor();
  // The clock jumps from 10:00 to 20:00, then the page is hidden and shown again. The form must
  // come back as finished, with its `checkin-done` button, not as one that still takes input.
  await page.clock.setSystemTime('2026-06-10T20:00:00Z');
  for (const isHidden of [true, false]) await setHidden(page, isHidden);
  await page.getByTestId('checkin-done').waitFor();
});

it('lets TalkBack rate by two buttons that no finger meets', async () => {
  const userAgent = 'Mozilla/5.0 (Linux; Android 14; Pixel 8)';
  const page = await open('/open/checkin', { options: { userAgent } });
  await press(page, 'symptom-nausea');
  const shown = page.getByTestId('score-nausea-value');
  // From a score that is not set, the first press of "More" gives 0 and the second 1, the same
  // steps as ArrowUp takes.
  for (const score of ['0 of 10', '1 of 10']) {
    await page.getByRole('button', { name: 'More Nausea' }).press('Enter');
    await shown.getByText(score).waitFor();
  }
  await page.getByRole('button', { name: 'Less Nausea' }).press('Enter');
  await shown.getByText('0 of 10').waitFor();
  // At the lowest score the button is marked with `aria-disabled`. Unlike the `disabled` attribute
  // this leaves it focusable, so somebody using a screen reader does not lose their place.
  await page.locator('[aria-label="Less Nausea"][aria-disabled=true]:focus').waitFor();
  // A tap in the middle of the track sets the middle score, 5, and so has not landed on either
  // button.
  await page.getByTestId('score-nausea-track').tap();
  await shown.getByText('5 of 10').waitFor();
});

it('stores the rating that it has asked for when one goes back, and nothing without it', async () => {
  const page = await open('');
  await press(page, 'open-checkin', 'symptoms-log-today', 'mood-good', 'symptom-nausea');
  // Presses save with a symptom unrated, changes the mood after the question, then leaves by the
  // back button and reopens the check-in. Takes a score of 1 or more to answer with, or null to
  // leave the question open.
  const saveAndGoBack = async (score: number | null) => {
    await press(page, 'checkin-save');
    await page.getByRole('alert').getByText(/./).waitFor();
    await press(page, 'mood-sad');
    if (score) await rate(page, 'nausea', score);
    await press(page, 'header-back', 'checkin-row');
  };
  await saveAndGoBack(2);
  await page.getByRole('radio', { name: 'Sad', checked: true }).waitFor();
  await page.getByTestId('score-nausea-value').getByText('2 of 10').waitFor();
  await press(page, 'symptoms-show-all', 'symptom-vomiting', 'mood-good');
  // The first save has already stored "Good". Without a rating, going back drops the later change
  // to "Sad", so "Good" is what reopens. In the round above the rating was given, and "Sad" was
  // stored with it.
  await saveAndGoBack(null);
  await page.getByRole('radio', { name: 'Good', checked: true }).waitFor();
});

it('keeps a day of the calendar filled, and lets a rating of an unknown symptom be saved', async () => {
  const page = await open('', {
    fill: (db) => {
      // 21:00 UTC is shown as 23:00 below, two hours ahead, which is still 9 June. `local_date`
      // says 10 June, and the calendar has to go by that: the check-in counts for the 10th and the
      // 9th has no entries.
      const row = {
        logged_at: '2026-06-09T21:00:00.000Z',
        local_date: '2026-06-10',
        custom_scores: [{ symptom_id: '01900000-0000-7000-8000-000000000001', score: 4 }],
      };
      upsertLocal(seedContext(db), CHECKINS, 'a', row);
      upsertLocal(seedContext(db), CHECKINS, 'b', { ...row, mood_name: 'elated' });
      // Runs from 23:30 to 07:00 in local time, and is expected on 10 June, the day on which it
      // ends.
      const night = { startAt: '2026-06-09T21:30:00Z', endAt: '2026-06-10T05:00:00Z' };
      createSleepEntry(seedContext(db), { ...night, quality: null, notes: null });
    },
  });
  await press(page, 'open-checkin', 'symptoms-to-SymptomCalendar');
  await page.getByRole('button', { name: '10 June: check-in, sleep' }).waitFor();
  await page.getByRole('button', { name: /^9 June: no entries/ }).waitFor();
  // Turning to July must not empty the list of the chosen day: the sleep and the check-in of 10
  // June are still there to open.
  await press(page, 'calendar-next');
  await page.getByText('July 2026').waitFor();
  await page.getByText('Sleep, 23:30 – 07:00').waitFor();
  await page.getByRole('button', { name: 'Check-in, 23:00' }).click();
  // Nothing seeded here defines the symptom id of the row, so the form gives it a general name.
  // Its score can still be changed and saved.
  await page.getByRole('slider', { name: 'Your own symptom' }).press('ArrowUp');
  await press(page, 'checkin-save');
  await page.getByTestId('checkin-saved').waitFor();
});

it.each([
  { of: 'an Android phone', userAgent: 'Linux; Android 14; Pixel 8', names: ['Itching', 'Thirst'] },
  // There it chooses among the words of an input method.
  { of: 'a computer', userAgent: 'X11; Linux x86_64', names: [] },
])('stores $names by the Enter of $of while the word is open', async ({ userAgent, names }) => {
  const page = await open('', { options: { userAgent } });
  await press(page, 'open-checkin', 'symptoms-to-CustomSymptoms');
  const field = page.getByTestId('custom-new');
  await field.focus();
  const keyboard = await page.context().newCDPSession(page);
  // `imeSetComposition` leaves the word open, as an on-screen keyboard does while one types. On
  // the phone, Enter turns the open word into a symptom and empties the field. On the computer
  // nothing is stored, and the second word takes the place of the first, so the field ends with
  // "Thirst".
  for (const text of ['Itching', 'Thirst']) {
    const end = { selectionStart: text.length, selectionEnd: text.length };
    await keyboard.send('Input.imeSetComposition', { text, ...end });
    await page.keyboard.press('Enter');
  }
  const tiles = page.getByRole('switch');
  const stored = () => tiles.evaluateAll((all) => all.map(({ ariaLabel }) => ariaLabel));
  await expect.poll(stored).toEqual(names);
  expect(await field.inputValue()).toBe(names.length > 0 ? '' : 'Thirst');
});

it('keeps what was logged offline when the page is closed', async () => {
  const page = await open('');
  await press(page, 'open-checkin', 'symptoms-log-today', 'mood-sad');
  // Lets the loading come to rest before the network goes, so that nothing is cut off halfway.
  await page.waitForLoadState('networkidle');
  await page.context().setOffline(true);
  await page.getByTestId('checkin-notes').fill('On the train');
  await press(page, 'checkin-save', 'checkin-done');
  await page.getByText('1 check-in in the last seven days').waitFor();
  await page.close();

  await page.context().setOffline(false);
  // A page of the same context shares the storage of the closed one, which is where the note has
  // to have survived.
  const next = await page.context().newPage();
  await next.goto(inject('appUrl'));
  await press(next, 'open-checkin', 'checkin-row');
  expect(await next.getByTestId('checkin-notes').inputValue()).toBe('On the train');
});

it('reads from the right in Persian, in Jalali months and without a Latin digit', async () => {
  const page = await open('', { options: { locale: 'fa' }, fill: (db) => fillCheckins(db, 20) });
  await page.getByTestId('home-mood').waitFor();
  // Leaves the fixed day in June for the time of the shared test clock. The reload lets the
  // application start under the new time.
  await page.clock.setSystemTime(clock());
  await page.reload();
  // Returns the lines of the accessibility tree that hold a digit from 0 to 9, or null if there
  // are none, so a failure prints the offending text. The snapshot itself writes heading levels
  // such as `[level=2]`, which are taken out first.
  const latinDigits = async (testId: string) =>
    (await page.getByTestId(testId).ariaSnapshot())
      .replace(/\[level=\d\]/g, '')
      .match(/.*[0-9].*/g);
  // Compares the left edges of the first and last mark in document order. In a chart that reads
  // from the right, the newest lies further left.
  const runsLeftwards = async (marks: ReturnType<Page['locator']>) => {
    const [oldest, newest] = [await marks.first().boundingBox(), await marks.last().boundingBox()];
    return (newest?.x ?? 0) < (oldest?.x ?? 0);
  };

  await press(page, 'open-checkin');
  expect(await runsLeftwards(page.getByTestId('mood-chart').getByRole('img'))).toBe(true);
  await page.getByTestId('checkin-row').first().waitFor();
  expect(await latinDigits('symptoms-screen')).toBeNull();
  await press(page, 'symptoms-to-SymptomLanes');
  const bars = await page
    .getByTestId('lane-symptom:energy')
    .locator('[stroke-linecap=round]')
    .getAttribute('d');
  // The number after each `M` of the path is the x at which a bar starts: "M40 8" gives 40. The
  // last bar must start to the left of the first.
  const places = (bars?.match(/(?<=M)[\d.]+/g) ?? []).map(Number);
  expect(places.at(-1)).toBeLessThan(places[0] ?? 0);
  expect(await latinDigits('symptom-lanes')).toBeNull();
  await page.goBack();
  await press(page, 'symptoms-to-SymptomCalendar');
  // Expects a year of four Persian digits beginning with ۱۴, such as ۱۴۰۵, then white space, an
  // optional right-to-left mark and the letter ش.
  expect(await page.getByTestId('calendar-month').innerText()).toMatch(/۱۴[۰-۹]{2}\s+\u200f?ش\s/);
  expect(await latinDigits('symptom-calendar')).toBeNull();
  await page.goBack();
  // Opens the choice of time and saves an empty form, so that the check for digits covers more
  // than the bare screen.
  await press(page, 'symptoms-log-today', 'checkin-choose-when', 'checkin-save');
  expect(await latinDigits('checkin-screen')).toBeNull();
});

/** Somebody on a medication who feels sad and sick. */
const checkInUnwell = async (opening: Opening) => {
  const page = await open('/open/checkin', {
    ...opening,
    // Stands after the spread, so it replaces any `fill` in `opening`.
    fill: (db) => fillTreatment(db, { days: 0 }),
  });
  await press(page, 'mood-sad', 'symptom-nausea');
  await rate(page, 'nausea', 3);
  await press(page, 'checkin-save');
  await page.getByTestId('checkin-saved').waitFor();
  return page;
};

it('offers a call only where a team takes it, and says "Sent" only when they hold it', async () => {
  // The common server is started without `careCalls`, and there the card must not appear. The rest
  // of the test needs a server of its own that has them.
  expect(await (await checkInUnwell({})).getByTestId('care-call-card').count()).toBe(0);

  const [receiver, dataDir] = [await startReceiver(), temporaryFolder()];
  const careCalls = { url: receiver.url, makers: ['novo nordisk'] };
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true, careCalls, clock });
  // The server is closed before its data folder is removed.
  onTestFinished(async () => {
    receiver.close();
    await server.close();
    fs.rmSync(dataDir, { recursive: true });
  });
  const page = await checkInUnwell({ url: server.url, options: { locale: 'tr' } });
  await press(page, 'care-call-yes');
  const number = page.getByTestId('care-call-phone');
  // Too short for a phone number: the form must refuse it and put the focus on the field.
  await number.fill('123 456');
  await press(page, 'care-call-send');
  await page.locator('[aria-invalid=true]:focus').waitFor();

  receiver.status = 500;
  // As it comes out of the phone's contacts.
  const pasted = '\u202a۰۹۱۲\u00a0۳۴۵ ۶۷۸۹\u202c';
  // The number is wrapped in invisible direction marks, has Persian digits and contains a no-break
  // space. After the failed attempt the field must still hold exactly this text.
  await number.fill(pasted);
  await page.getByTestId('care-call-note').fill('   ');
  // The receiver answers 500 now, so this attempt ends in an alert. The two clicks may send one
  // request, which the list of bodies below confirms.
  await pressTwice(page, 'care-call-send');
  await page.getByTestId('care-call').getByRole('alert').waitFor();
  expect(await number.inputValue()).toBe(pasted);

  receiver.status = 200;
  await press(page, 'care-call-send');
  await page.getByTestId('care-call-result').waitFor();
  // What becomes of the input: the digits are turned into Latin ones, the direction marks are
  // gone, and the note of mere spaces is left out. The reasons come from the mood and the rated
  // symptom.
  const body =
    '{"phone":"0912 345 6789","reasons":["sad","nausea"],"when":"soon","lang":"en","consent_version":"2026-11-07"}';
  expect(receiver.received.map((request) => request.body)).toEqual([body, body]);
  // The failed attempt and the repeated one carry the same key, by which a receiver can tell a
  // retry from a second call.
  expect(new Set(receiver.received.map(({ headers }) => headers['idempotency-key'])).size).toBe(1);

  // The call can also be reached from the settings, even after one has been sent.
  await press(page, 'care-call-done', 'open-settings', 'open-section-about', 'open-care-call');
  await page.getByTestId('care-call').waitFor();
});
