import type { Database } from '@/data/database';
import { scriptScale } from '../../../e2e/scripted/scale';
import { fillDiary } from '../../../e2e/support/diary';
import { arrange, openOnboarded, type Shot, showWhole, walkTo } from '../ways';

const hub = (name: string, taps: (string | RegExp)[], fill?: (db: Database) => void) =>
  walkTo(`body-${name}`, { opens: 'home-weight', taps: ['home-weight', ...taps], fill });

const log = (name: string, taps: string[], fill?: (db: Database) => void) =>
  walkTo(`body-${name}`, { link: '/open/weight', opens: 'weight-log-screen', taps, fill });

/** Longer than one picture, so it is taken from a card on. */
const report = (name: string, card: string): Shot => ({
  name: `body-report-${name}`,
  open: async (page, address) => {
    await openOnboarded(page, address, 'composition-fat-range', '/open/body_report', fillDiary);
    await showWhole(page);
    await arrange(page, () => page.getByTestId(card).evaluate((view) => view.scrollIntoView()));
  },
});

/** With a scale that sends one finished weigh-in. */
const weighIn = (name: string, taps: string[]): Shot => ({
  name: `body-scale-${name}`,
  isScripted: true,
  open: async (page, address) => {
    await scriptScale(page);
    await openOnboarded(page, address, 'home-weight', '', fillDiary);
    for (const tap of ['home-weight', 'body-weigh-in', ...taps]) await page.getByTestId(tap).tap();
    await showWhole(page);
  },
});

const trendOf = (name: string, place: number): Shot => ({
  name: `body-trends-${name}`,
  open: async (page, address) => {
    await openOnboarded(page, address, 'home-weight', '', fillDiary);
    for (const tap of ['home-weight', 'body-open-trends']) await page.getByTestId(tap).tap();
    await page.getByTestId('body-trends-metrics').getByRole('radio').nth(place).tap();
    await showWhole(page);
  },
});

export const SHOTS: readonly Shot[] = [
  hub('hub-nothing', []),
  hub('hub-year', [], fillDiary),
  log('log-first', []),
  log('log-again', [], fillDiary),
  log('log-saved', ['weight-save']),
  hub('history', ['body-weight-history'], fillDiary),
  trendOf('bmi', 1),
  trendOf('thigh', 7),
  trendOf('fat', 8),
  hub('path-nothing', ['body-open-trajectory']),
  hub('path-year', ['body-open-trajectory'], fillDiary),
  hub(
    'tape',
    ['body-open-measurements', 'measurement-waist-add', 'measurement-arm-add'],
    fillDiary,
  ),
  hub('numbers', ['body-add-reading', 'scale-add-body_fat_pct']),
  hub('details', ['body-open-settings'], fillDiary),
  hub('periods', ['body-report-top'], fillDiary),
  walkTo('body-report-nothing', { link: '/open/body_report', opens: 'composition-empty' }),
  report('figure', 'composition-estimate-label'),
  report('history', 'composition-history'),
  weighIn('intro', []),
  weighIn('found', ['scale-start']),
  weighIn('result', ['scale-start', 'scale-use']),
  weighIn('saved', ['scale-start', 'scale-use', 'scale-its-me']),
];
