import type { Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { completeProgramDay, startProgram } from '@/features/workouts/store';
import { fillBody } from '../../../e2e/support/diary/body';
import { fillWorkouts, trainEveryDay } from '../../../e2e/support/diary/workouts';
import { openOnboarded, type Shot, walkTo } from '../ways';

const fill = (db: Database) => {
  fillBody(db, 7);
  fillWorkouts(db, 60);
  trainEveryDay(db);
};

const resting = (db: Database) => {
  fill(db);
  startProgram(db, 'first-steps-30');
  completeProgramDay(db, 1, 'first-steps-30');
};

const GYM = { link: '/open/gym', opens: 'gym-home', fill };

/** For sheets and the player, which must fit the phone as it is. */
const asItIs = (name: string, taps: string[], then?: (page: Page) => Promise<void>): Shot => ({
  name,
  open: async (page, address) => {
    await openOnboarded(page, address, GYM.opens, GYM.link, fill);
    for (const tap of taps) await page.getByTestId(tap).filter({ visible: true }).first().tap();
    await then?.(page);
  },
});

const toMainMove = async (page: Page) => {
  while (
    !(await page
      .getByTestId('player-marks')
      .getByText(/[2-9۲-۹]/)
      .count())
  ) {
    await page.getByTestId('player-next').tap();
  }
};

const finishSet = async (page: Page) => {
  await toMainMove(page);
  while (!(await page.getByTestId('player-extend').count())) {
    await page.getByTestId('player-go').tap({ timeout: 70_000 });
  }
};

const loseSignal = (page: Page) => page.route('**/v1/**', (route) => route.abort());

const openMain = (page: Page) => page.getByTestId('group-main').getByRole('button').first().tap();

export const SHOTS: readonly Shot[] = [
  {
    name: 'workouts-setup',
    open: (page, address) => openOnboarded(page, address, 'workout-setup', GYM.link),
  },
  walkTo('workouts-hub', GYM),
  walkTo('workouts-hub-rest', { ...GYM, fill: resting }),
  asItIs('workouts-programs', ['gym-programs']),
  asItIs('workouts-hub-offline', [], async (page) => {
    const card = page.getByTestId('gym-home').getByTestId('today-workout');
    await card.getByTestId('today-another').and(page.locator(':enabled')).waitFor();
    await loseSignal(page);
    await card.getByTestId('today-another').tap();
    await card.getByRole('alert').waitFor();
  }),
  asItIs('workouts-preview', ['today-preview']),
  asItIs('workouts-preview-offline', ['today-preview'], async (page) => {
    await page.getByTestId('preview-another').waitFor();
    await loseSignal(page);
    await page.getByTestId('preview-another').tap();
    await page.getByTestId('session-preview').getByRole('alert').scrollIntoViewIfNeeded();
  }),
  walkTo('workouts-day', { opens: 'today-preview', fill, taps: ['today-preview', 'preview-edit'] }),
  asItIs('workouts-swap', ['today-preview'], async (page) => {
    await openMain(page);
    await page.getByTestId('move-swap').first().tap();
  }),
  asItIs('workouts-player-ready', ['today-start'], toMainMove),
  asItIs('workouts-player-work', ['today-start'], async (page) => {
    await toMainMove(page);
    await page.getByTestId('player-go').tap();
  }),
  asItIs('workouts-player-rest', ['today-start'], finishSet),
  asItIs('workouts-player-settings', ['today-start', 'player-open-settings']),
  asItIs('workouts-summary', ['today-start'], async (page) => {
    await finishSet(page);
    for (const tap of ['player-close', 'player-end-yes']) await page.getByTestId(tap).tap();
  }),
  asItIs('workouts-library', ['gym-library', 'move-add']),
  asItIs('workouts-filters', ['gym-library', 'exercise-filters']),
  walkTo('workouts-exercise', { ...GYM, taps: ['gym-library', /^move-(?!add)/] }),
];
