import axe from 'axe-core';
import type { Locator, Page } from 'playwright-core';

type Scope = { part?: string; contrast?: boolean };

/** What a screen reader says after the name. */
export const descriptionOf = (control: Locator): Promise<string> =>
  control.evaluate((element) =>
    (element.getAttribute('aria-describedby') ?? '')
      .split(' ')
      .map((id) => document.getElementById(id)?.textContent)
      .join(' '),
  );

/** What would stand in a screen reader's way on this page, or in one part of it. */
export const faultsOf = async (page: Page, { part, contrast = false }: Scope = {}) => {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  return page.evaluate(
    async ({ part, enabled }) => {
      const { violations } = await window.axe.run(part ?? document, {
        // Rows are named by more than they show.
        rules: { 'color-contrast': { enabled }, 'label-content-name-mismatch': { enabled: false } },
        resultTypes: ['violations'],
        // A 3D page is shut off and would never answer.
        iframes: false,
      });
      return violations.flatMap(({ id, nodes }) =>
        nodes.map(({ html, any }) => `${id}: ${any[0]?.message ?? ''} ${html}`),
      );
    },
    { part, enabled: contrast },
  );
};
