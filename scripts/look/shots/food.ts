import type { Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { setSingletonFields } from '@/data/sync';
import { NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID } from '@/features/hydration/records';
import { fillDiary } from '../../../e2e/support/diary';
import { seedContext } from '../../../e2e/support/diary/context';
import { playOpenFoodFacts } from '../../../e2e/support/packaged-foods';
import { openOnboarded, type Shot, showWhole } from '../ways';

/** A test id to tap, or anything else to do. */
type Step = string | ((page: Page) => Promise<unknown>);

const withTargets = (db: Database) => {
  fillDiary(db, 30);
  setSingletonFields(seedContext(db), NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID, {
    targets_enabled: true,
    water_goal_ml: 2000,
    weekly_change_kg: -0.7,
    profile: { sex: 'female', birth_year: 1986, height_cm: 170, activity: 'light' },
  });
};

const fromDiary = (name: string, steps: readonly Step[], fill?: (db: Database) => void): Shot => ({
  name: `food-${name}`,
  open: async (page, address) => {
    await playOpenFoodFacts(page.context());
    await openOnboarded(page, address, 'diary-screen', '/open/food', fill);
    for (const step of steps)
      await (typeof step === 'string' ? page.getByTestId(step).first().tap() : step(page));
    if (!name.endsWith('sheet')) await showWhole(page);
  },
});

const type =
  (field: string, text: string, found: string): Step =>
  async (page) => {
    await page.getByTestId(field).fill(text);
    await page.getByTestId(found).first().waitFor();
  };

const SEARCH = ['add-lunch', type('food-search', 'ghormeh', 'quick-add')];
const DETAIL = [
  ...SEARCH,
  (page: Page) => page.getByTestId('food-row').getByRole('button').first().tap(),
];
const FOODS = [
  'diary-log-analysis',
  ...['ghormeh sabzi', 'rice'].flatMap((text) => [
    type('analysis-search', text, 'analysis-suggestion'),
    'analysis-suggestion',
  ]),
];

export const SHOTS: readonly Shot[] = [
  fromDiary('diary-empty', []),
  fromDiary('diary-filled', [], withTargets),
  fromDiary('add-empty', ['add-lunch']),
  fromDiary(
    'add-search',
    [
      'add-lunch',
      type('food-search', 'rice', 'favourite'),
      (page) => page.waitForTimeout(1500),
      'quick-add',
    ],
    withTargets,
  ),
  fromDiary(
    'add-cart',
    [...SEARCH, 'quick-add', 'food-search-clear', 'favourite', 'quick-add'],
    withTargets,
  ),
  fromDiary('add-no-packaged', [
    (page) =>
      page.route('**/v1/foods/off-search*', (route) =>
        route.fulfill({ status: 503, json: { title: 'nutrition.search_unavailable' } }),
      ),
    'add-lunch',
    type('food-search', 'cornflakes', 'food-row'),
    (page) => page.waitForTimeout(3000),
  ]),
  fromDiary('add-category', ['add-lunch', 'category-main_course']),
  fromDiary('detail', DETAIL),
  fromDiary('detail-sheet', [...DETAIL, 'group-trace']),
  fromDiary('manual', [
    ...SEARCH,
    'quick-add',
    (page) => page.getByTestId('cart-row').getByRole('button').first().tap(),
  ]),
  fromDiary('analysis-foods', FOODS),
  ...['origins', 'amounts', 'results'].map((name, at) =>
    fromDiary(`analysis-${name}`, [...FOODS, ...Array(at + 1).fill('analysis-next')]),
  ),
  fromDiary('targets', ['diary-targets'], withTargets),
];
