import type { Page } from 'playwright-core';
import { fillDiary } from '../../../e2e/support/diary';
import { fillCheckins } from '../../../e2e/support/diary/checkins';
import { fillTreatment } from '../../../e2e/support/diary/doses';
import { type Shot, walkTo } from '../ways';

const SCREENS: Record<string, readonly string[]> = {
  hub: [],
  checkin: ['symptoms-log-today'],
  calendar: ['symptoms-to-SymptomCalendar'],
  lanes: ['symptoms-to-SymptomLanes'],
  own: ['symptoms-to-CustomSymptoms'],
};

const fromHub = (name: string, taps: readonly string[], fill?: typeof fillDiary) =>
  walkTo(`symptoms-${name}`, { opens: 'home-mood', taps: ['open-checkin', ...taps], fill });

const fromCheckin = (name: string, taps: readonly string[]) =>
  walkTo(`symptoms-${name}`, {
    link: '/open/checkin',
    opens: 'checkin-save',
    taps: ['mood-sad', 'symptom-nausea', 'score-nausea-track', ...taps],
    fill: (db) => void fillTreatment(db),
  });

const andThen = (shot: Shot, more: (page: Page) => Promise<void>): Shot => ({
  ...shot,
  open: (page, address) => shot.open(page, address).then(() => more(page)),
});

const TO_CALL = ['checkin-save', 'care-call-yes'];

export const SHOTS: readonly Shot[] = [
  ...Object.entries(SCREENS).flatMap(([name, taps]) => [
    fromHub(`${name}-empty`, taps),
    fromHub(`${name}-year`, taps, fillDiary),
  ]),
  andThen(fromHub('hub-month', [], fillDiary), (page) =>
    page.getByTestId('symptoms-range').getByRole('radio').last().tap(),
  ),
  andThen(fromHub('lanes-quarter', ['symptoms-to-SymptomLanes'], fillDiary), (page) =>
    page.getByTestId('lanes-range').getByRole('radio').last().tap(),
  ),
  fromHub('checkin-edit', ['checkin-row', 'checkin-choose-when', 'symptoms-show-all'], (db) =>
    fillCheckins(db, 1, 1),
  ),
  fromHub('own-rename', ['symptoms-to-CustomSymptoms', 'custom-rename'], fillDiary),
  fromCheckin('checkin-saved', ['checkin-save']),
  fromCheckin('call', TO_CALL),
  andThen(fromCheckin('call-sent', TO_CALL), async (page) => {
    await page.getByTestId('care-call-phone').fill('0912 345 6789');
    await page.getByTestId('care-call-send').tap();
    await page.getByTestId('care-call-result').waitFor();
  }),
];
