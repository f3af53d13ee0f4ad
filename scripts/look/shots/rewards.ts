import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { fillActivityDays, forgetBadges } from '../../../e2e/support/diary/rewards';
import { openOnboarded, type Shot, walkTo } from '../ways';

const newcomer = (db: Database) => {
  forgetBadges(db);
  setLocal(db, 'installed_at', new Date().toISOString());
};

const fill = (db: Database) => {
  fillActivityDays(db, 34);
  setLocal(db, 'journey.goal', 'steady');
};

const BADGES = { link: '/open/badges', opens: 'badges-screen' };
const HOME = { opens: 'this-week', fill };

export const SHOTS: readonly Shot[] = [
  walkTo('rewards-home-new', { ...HOME, fill: newcomer }),
  {
    name: 'rewards-celebration',
    open: async (page, address) => {
      await openOnboarded(page, address, 'first-steps', '', newcomer);
      await page.getByTestId('first-step-water').tap();
      await page.getByTestId('new-badges').waitFor();
    },
  },
  walkTo('rewards-badges-none', { ...BADGES, fill: newcomer }),
  walkTo('rewards-badges-all', { ...BADGES, fill }),
  walkTo('rewards-week', { ...HOME, taps: ['this-week'] }),
  walkTo('rewards-care-week', { ...HOME, taps: ['tab-progress', 'care-week'] }),
  walkTo('rewards-road', { ...HOME, taps: ['tab-zizu', 'zizu-to-Journey'] }),
  walkTo('rewards-share', {
    ...HOME,
    taps: ['tab-zizu', 'zizu-to-Share', 'share-streak', 'share-badge'],
  }),
];
