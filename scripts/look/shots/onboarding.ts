import { type Shot, showWhole } from '../ways';

const byTestId = (id: string): string => `[data-testid=${id}]`;

/** Walks on from the first hello, as a newcomer does. */
const onboarding = (name: string, ways: string[]): Shot => ({
  name: `onboarding-${name}`,
  open: async (page, address) => {
    await page.goto(address);
    await page.getByTestId('welcome-screen').waitFor();
    for (const way of ways) await page.locator(way).last().tap();
    await showWhole(page);
  },
});

const TO_CHAT = ['welcome-start', 'adult-switch', 'promise-accept'].map(byTestId);
const TO_CHOICE = [
  ...TO_CHAT,
  '[data-testid=wake-time] [role=radio]',
  byTestId('know-you-continue'),
];
const TO_SEX = [...TO_CHOICE, ...['prescribed-none', 'prescribed-continue'].map(byTestId)];
const TO_HEIGHT = [...TO_SEX, byTestId('journey-sex-skip')];
const TO_WEIGHT = [...TO_HEIGHT, byTestId('journey-height-continue')];
const TO_GOAL = [...TO_WEIGHT, ...['journey-weight-continue', 'journey-goal-add'].map(byTestId)];
const TO_PERMISSIONS = [...TO_GOAL, byTestId('journey-goal-continue')];
const TO_SCHEDULE = [
  ...TO_CHOICE,
  ...['prescribed-pen', 'prescribed-continue', 'brand-ozempic'].map(byTestId),
  '[data-testid=dose-choices] [role=radio]',
  byTestId('medication-save'),
];

export const SHOTS: readonly Shot[] = [
  onboarding('welcome', []),
  onboarding('promise', TO_CHAT.slice(0, 1)),
  onboarding('know-you', TO_CHOICE.slice(0, -1)),
  onboarding('prescribed', TO_CHOICE),
  onboarding('schedule', TO_SCHEDULE),
  onboarding('body-sex', TO_SEX),
  onboarding('body-height', TO_HEIGHT),
  onboarding('body-weight', TO_WEIGHT),
  onboarding('body-goal', TO_GOAL),
  onboarding('permissions', TO_PERMISSIONS),
  onboarding('account', [byTestId('welcome-have-account')]),
];
