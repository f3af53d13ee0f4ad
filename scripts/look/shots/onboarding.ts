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
const TO_PERMISSIONS = [...TO_CHOICE, ...['prescribed-none', 'prescribed-continue'].map(byTestId)];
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
  onboarding('permissions', TO_PERMISSIONS),
  onboarding('account', [byTestId('welcome-have-account')]),
];
