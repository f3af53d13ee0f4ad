import type { Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { logDose } from '@/features/medication/store';
import { taken } from '@/features/medication/test-medication';
import { seedContext } from '../../../e2e/support/diary/context';
import { fillTreatment } from '../../../e2e/support/diary/doses';
import { arrange, openOnboarded, type Shot, showWhole } from '../ways';

/** "14 21:00" is that time on a Monday in December 2026, in Berlin. */
const at = (short: string) => new Date(`2026-12-${short.replace(' ', 'T')}:00+01:00`).toISOString();

const injection = (db: Database) =>
  fillTreatment(db, {
    days: 0,
    isLocal: true,
    medication: { doseAmount: 0.5 },
    regimen: {
      recurrence: { kind: 'weekly', weekdays: ['mon'] },
      startDate: '2026-12-07',
      timeOfDay: '21:00',
    },
  });

const tablet = (db: Database) =>
  fillTreatment(db, {
    days: 0,
    isLocal: true,
    medication: { catalogId: null, customName: 'Vitamin D', form: 'oral', doseUnit: 'mcg' },
    regimen: { recurrence: { kind: 'daily' }, startDate: '2026-12-13', timeOfDay: '21:30' },
  });

const log = (db: Database, id: string, slot: string, time = slot) =>
  logDose(seedContext(db), taken(id, at(slot), at(time)));

const weekly = (db: Database) => {
  const id = injection(db);
  log(db, id, '07 21:00');
  return id;
};

const loggedTonight = (db: Database) => log(db, weekly(db), '14 21:00', '14 21:05');

const two = (db: Database) => {
  weekly(db);
  log(db, tablet(db), '13 21:30');
};

const twoLogged = (db: Database) => {
  weekly(db);
  const id = tablet(db);
  log(db, id, '13 21:30');
  log(db, id, '14 21:30', '14 21:31');
};

const takenInTheMorning = (db: Database) => log(db, tablet(db), '14 21:30', '15 07:30');

const showCard = (page: Page) =>
  arrange(page, () =>
    page.getByTestId('next-dose').evaluate((card) => card.scrollIntoView({ block: 'center' })),
  );

/** Home at a moment of its own. */
const moment = (
  name: string,
  now: string,
  fill: (db: Database) => void,
  then: (page: Page) => Promise<unknown> = showCard,
): Shot => ({
  name,
  open: async (page, address) => {
    await page.clock.setFixedTime(at(now));
    await openOnboarded(page, address, 'next-dose', '', fill);
    await then(page);
  },
});

const openForm = async (page: Page) => {
  await page.getByTestId('next-dose-log').tap();
  await page.getByTestId('dose-save').waitFor();
};

export const SHOTS: readonly Shot[] = [
  moment('home-dose-before', '14 20:58', weekly),
  moment('home-dose-due', '14 21:03', weekly),
  moment('home-dose-taken', '14 21:10', loggedTonight),
  moment('home-dose-night', '15 00:20', weekly),
  moment('home-dose-two', '14 21:35', two),
  moment('home-dose-two-taken', '14 21:35', twoLogged),
  moment('home-dose-morning', '15 07:31', takenInTheMorning),
  moment('medication-log-earlier', '14 20:30', injection, async (page) => {
    for (const tap of ['tab-zizu', 'zizu-to-MedicationList', 'history-entry-open']) {
      await page.getByTestId(tap).tap();
    }
    await page.getByTestId('dose-now').waitFor();
  }),
  moment('medication-log-again', '14 21:10', loggedTonight, async (page) => {
    await openForm(page);
    await showWhole(page);
  }),
  moment('medication-log-to-come', '15 00:20', weekly, async (page) => {
    await openForm(page);
    await page.getByTestId('dose-time').tap();
    const hours = page.getByTestId('dose-when-time-hours-value');
    for (const _ of ['23', '22']) await hours.press('ArrowDown');
    await page.getByTestId('dose-save').tap();
    await page.getByRole('alert').first().waitFor();
    await showWhole(page);
  }),
];
