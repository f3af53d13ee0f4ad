import { setLocal } from '@/data/local-keys';
import { fillDiary } from '../../../e2e/support/diary';
import { allowNotifications } from '../../../e2e/support/push';
import { type Shot, walkTo } from '../ways';

const settings = (name: string, ...taps: string[]) =>
  walkTo(`reminders-${name}`, {
    link: '/open/settings',
    opens: 'settings-screen',
    taps: ['open-section-reminders', ...taps],
    fill: (db) => {
      fillDiary(db, 14);
      setLocal(db, 'nudges.settings', '{"bed":"23:30"}');
    },
  });

/** A browser without a window answers "denied" unless it is told otherwise. */
const withPermission = (permission: NotificationPermission, { name, open }: Shot): Shot => ({
  name,
  open: async (page, address) => {
    if (permission === 'granted') await allowNotifications(page.context());
    await page.addInitScript(
      `Object.defineProperty(Notification, 'permission', { value: '${permission}' })`,
    );
    await open(page, address);
  },
});

export const SHOTS: readonly Shot[] = [
  withPermission('default', settings('asking')),
  withPermission('granted', settings('allowed', 'nudges-wake')),
];
