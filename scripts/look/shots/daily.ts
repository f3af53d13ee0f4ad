import { fillDiary } from '../../../e2e/support/diary';
import { type Shot, walkTo } from '../ways';

type Walk = Parameters<typeof walkTo>[1];

const emptyAndFull = (name: string, walk: Walk): Shot[] => [
  walkTo(`${name}-nothing`, walk),
  walkTo(`${name}-year`, { ...walk, fill: fillDiary }),
];

const SLEEP = { opens: 'open-sleep', taps: ['open-sleep'] };
const BREATHING = { link: '/open/breathing', opens: 'breathing' };

export const SHOTS: readonly Shot[] = [
  ...emptyAndFull('daily-water', { link: '/open/water', opens: 'water-screen' }),
  ...emptyAndFull('daily-water-settings', {
    link: '/open/settings',
    opens: 'settings-screen',
    taps: ['open-section-nutrition'],
  }),
  ...emptyAndFull('daily-sleep', SLEEP),
  walkTo('daily-sleep-add', { link: '/open/sleep', opens: 'sleep-entry' }),
  walkTo('daily-sleep-edit', { ...SLEEP, taps: ['open-sleep', 'night-manual'], fill: fillDiary }),
  walkTo('daily-breathing-setup', BREATHING),
  walkTo('daily-breathing-running', { ...BREATHING, taps: ['breath-start'] }),
  walkTo('daily-breathing-done', { ...BREATHING, taps: ['breath-start', 'breath-done'] }),
];
