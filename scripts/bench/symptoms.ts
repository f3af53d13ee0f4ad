import type { Browser } from 'playwright-core';
import { fillCheckins } from '../../e2e/support/diary/checkins';
import { fillTreatment } from '../../e2e/support/diary/doses';
import { startServer } from '../../server/start';
import type { BenchRow } from './row';
import { openPhone, prepareTaps } from './taps';

const DAYS = 3 * 365;

export const symptomsBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  try {
    const page = await openPhone(browser, server.url, '', (db) => {
      fillTreatment(db, { days: DAYS });
      fillCheckins(db, DAYS, 3000);
    });
    const tap = await prepareTaps(page);
    const find = (testId: string) => page.getByTestId(testId);
    const range = (index: number) => find('lanes-range').getByRole('radio').nth(index);
    const rows: BenchRow[] = [];
    const measure = async (
      name: string,
      limit: number,
      ...[target, tapping]: Parameters<typeof tap>
    ) => {
      rows.push({ name, value: await tap(target, { times: 3, ...tapping }), unit: 'ms', limit });
    };

    await measure('a mood tapped on home', 100, find('home-mood-tired'), {
      undo: () => find('home-mood-okay').tap(),
    });
    await measure('tap to the hub', 300, find('open-checkin'));
    await find('open-checkin').tap();
    await measure('tap to a check-in', 300, find('symptoms-log-today'));
    await measure('tap to the calendar', 300, find('symptoms-to-SymptomCalendar'));
    await measure('tap to the lanes', 300, find('symptoms-to-SymptomLanes'));
    await find('symptoms-to-SymptomLanes').tap();
    await measure('the lanes over 90 days', 300, range(2), { undo: () => range(0).tap() });
    await page.context().close();
    return rows;
  } finally {
    await server.close();
  }
};
