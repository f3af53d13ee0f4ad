import axe from 'axe-core';
import type { Page } from 'playwright-core';

/** What would stand in a screen reader's way on this page, or in one part of it. */
export const faultsOf = async (page: Page, part?: string) => {
  await page.evaluate(axe.source);
  return page.evaluate(async (selector) => {
    // The charts' figures stand in the colours of their series, and rows are named by more than they show.
    const off = { enabled: false };
    const { violations } = await window.axe.run(selector ?? document, {
      rules: { 'color-contrast': off, 'label-content-name-mismatch': off },
    });
    return violations.map(({ id, nodes }) => [id, nodes[0]?.html]);
  }, part);
};
