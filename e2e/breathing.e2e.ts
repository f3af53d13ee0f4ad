import { expect, inject, it, onTestFinished } from 'vitest';
import { launchBrowser, openContext, setHidden } from './support/browser';
import { seedOnboarded } from './support/seed';

const openBreathing = async () => {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await seedOnboarded(page, inject('appUrl'));
  await page.clock.install({ time: '2026-06-01T10:00:00Z' });
  await page.goto(`${inject('appUrl')}/open/breathing`);
  return page;
};

it('guides a run by keys and cues, and waits while the phone is put away', async () => {
  const page = await openBreathing();
  await page.getByTestId('breath-start').tap({ trial: true });
  await page.clock.pauseAt('2026-06-01T10:30:00Z');
  const shown = () =>
    expect.poll(() =>
      Promise.all(
        ['breath-spoken', 'breath-progress'].map((id) => page.getByTestId(id).textContent()),
      ),
    );

  await page.getByTestId('breath-start').press('Enter');
  await shown().toEqual(['Breathe in', 'Round 1 of 133:02 left']);
  await page.clock.runFor(5000);
  await shown().toEqual(['Hold', 'Round 1 of 132:57 left']);
  await setHidden(page, true);
  await page.clock.runFor(60_000);
  await setHidden(page, false);
  await shown().toEqual(['Paused', 'Round 1 of 132:57 left']);
  const ring = page.getByTestId('breath-ring');
  expect(await ring.evaluate((discs) => new DOMMatrix(getComputedStyle(discs).transform).a)).toBe(
    1,
  );

  // The focus went from Start to the button that pauses and resumes.
  await page.keyboard.press('Enter');
  await page.clock.runFor(4000);
  await shown().toEqual(['Breathe out', 'Round 1 of 132:53 left']);
  await page.clock.runFor(5500);
  await shown().toEqual(['Breathe in', 'Round 2 of 132:48 left']);
  await page.getByTestId('breath-done').press('Enter');
  await page
    .getByTestId('breath-spoken')
    .getByText('Your session is saved.')
    .waitFor({ state: 'attached' });
  await page.clock.resume();
  await page.keyboard.press('Enter');
  await page.getByTestId('home-greeting').waitFor();
});

it('keeps the breaths of a run whose page is loaded anew', async () => {
  const page = await openBreathing();
  await page.getByTestId('breath-start').tap();
  await page.getByTestId('breath-pause').waitFor();
  await page.clock.runFor(30_000);
  await page.reload();
  await page.getByRole('img', { name: 'Monday: something logged' }).waitFor();
});

it('gives way to another window in the middle of a run, and says so', async () => {
  const page = await openBreathing();
  await page.getByTestId('breath-start').tap();
  await page.getByTestId('breath-pause').waitFor();
  const other = await page.context().newPage();
  await other.goto(inject('appUrl'));
  await other.getByTestId('start-action').click();
  await other.getByTestId('home-greeting').waitFor();
  await page.getByTestId('start-elsewhere').waitFor();
});
