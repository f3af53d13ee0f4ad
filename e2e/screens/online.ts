/*
 * Opens each stop in turn on one phone while the server runs, and gathers text, layout,
 * accessibility and console faults after each visit.
 */
import type { BrowserContextOptions } from 'playwright-core';
import { expect, onTestFinished } from 'vitest';
import { faultsOf } from '../support/accessibility';
import { visibleFaultsOf, watchConsole } from './faults';
import { type Diary, startWorld } from './walk';

/** Opens every screen on one phone, and names all that have a fault. */
export const expectSoundScreens = async (diary: Diary, options: BrowserContextOptions) => {
  const world = await startWorld();
  onTestFinished(world.close);
  const { page, stops, visit } = await world.openPhone(diary, options);
  const errors = watchConsole(page);
  for (const stop of stops) {
    await visit(stop);
    const faults = [
      ...(await visibleFaultsOf(page)),
      ...(await faultsOf(page, { contrast: true })),
      ...errors(),
    ];
    // A soft expectation lets the walk go on. `errors()` has emptied its list, so no error is
    // counted for two stops.
    expect.soft(faults, `${stop.route} (${stop.shows})`).toEqual([]);
  }
};
