import type { BrowserContext, Page } from 'playwright-core';
import type { Ports } from '@/app/composition/default-services';

/**
 * Replaces ports of the application at `inject('scriptedUrl')`, from its next start on. `make` runs
 * in the page and sees only its argument; to steer a device later, let it leave a handle on
 * `globalThis`. Several calls add up.
 */
export const scriptPorts = async <Argument = undefined>(
  phone: Page | BrowserContext,
  make: (argument: Argument) => Ports,
  argument?: Argument,
): Promise<void> => {
  // tsx names every function through a helper, which the page does not have.
  await phone.addInitScript(`globalThis.__name ??= (named) => named;
    globalThis.scriptedPorts = { ...globalThis.scriptedPorts, ...(${make})(${JSON.stringify(argument)}) };`);
};
