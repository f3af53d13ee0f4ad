import { randomUUID } from 'node:crypto';
import { signInFromSettings } from '../../../e2e/support/sign-in';
import { openOnboarded, type Shot, showWhole } from '../ways';

/** Taps its way on from the settings and makes the phone as tall as the screen it comes to. */
const settings = (name: string, ways: string[], isSignedIn = false): Shot => ({
  name: `settings-${name}`,
  open: async (page, address) => {
    await openOnboarded(page, address, 'settings-screen', '/open/settings');
    if (isSignedIn) await signInFromSettings(page, `sara-${randomUUID()}@example.com`);
    for (const way of ways) await page.getByTestId(way).tap();
    await showWhole(page);
  },
});

export const SHOTS: readonly Shot[] = [
  settings('medical-sources', ['open-section-about', 'open-medication-sources']),
  settings('signed-out', []),
  settings('signed-in', [], true),
  settings('deletion', ['open-delete-account'], true),
  settings('appearance', ['open-section-appearance']),
  settings('about', ['open-section-about']),
  settings('sources', ['open-section-about', 'open-data-sources']),
  settings('companion', ['open-companion-settings']),
];
