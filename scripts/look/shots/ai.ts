import type { Page } from 'playwright-core';
import { fillWater } from '../../../e2e/support/diary/water';
import { choosePhoto, mealPhoto } from '../../../e2e/support/meal-photo';
import { signInFromHome } from '../../../e2e/support/sign-in';
import { openOnboarded, type Shot, showWhole } from '../ways';

/** A test id to tap, or anything else to do. */
type Step = string | ((page: Page) => Promise<unknown>);

let people = 0;

const signedIn = (name: string, steps: readonly Step[], shows: string): Shot => ({
  name: `ai-${name}`,
  hasModel: true,
  open: async (page, address) => {
    await openOnboarded(page, address, 'hint-card', '', (db) => fillWater(db, 3));
    people += 1;
    await signInFromHome(page, `person ${people}`);
    for (const step of steps)
      await (typeof step === 'string' ? page.getByTestId(step).last().tap() : step(page));
    await page.getByTestId(shows).first().waitFor();
    await showWhole(page);
  },
});

const AGREE: Step[] = [
  'hint-personal',
  'consent-switch',
  (page) => page.getByRole('switch', { checked: true }).waitFor(),
  (page) => page.goBack(),
];
const PHOTO = ['open-food', 'diary-log-photo', 'consent-switch', 'consent-continue'];
const pick = async (page: Page) => choosePhoto(page, await mealPhoto(640, 480));

export const SHOTS: Shot[] = [
  signedIn('consent', ['hint-personal'], 'consent-switch'),
  signedIn('hint', AGREE, 'hint-ai'),
  signedIn(
    'meals',
    [...AGREE, 'hint-more-meals', 'suggestions-ask', 'suggestion-add-lunch'],
    'suggestions-added',
  ),
  signedIn('ways', ['open-food', 'diary-log-search'], 'method-photo'),
  signedIn('review', [...PHOTO, pick], 'review-row'),
  signedIn('analysis', [...PHOTO, (page) => page.goBack(), 'method-analysis'], 'analysis-dish'),
];
