import { setLocal } from '@/data/local-keys';
import { fillDiary } from '../../../e2e/support/diary';
import { allowNotifications } from '../../../e2e/support/push';
import { arrange, openOnboarded, type Shot, walkTo } from '../ways';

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
  withPermission('granted', {
    name: 'reminders-device-id',
    open: async (page, address) => {
      const registered = page.waitForResponse('**/v1/notifications/installations/*', {
        timeout: 90_000,
      });
      await openOnboarded(page, address, 'settings-screen', '/open/settings');
      await registered;
      await page.getByTestId('open-section-reminders').tap();
      await arrange(page, () => page.getByTestId('push-device-id').scrollIntoViewIfNeeded());
    },
  }),
  withPermission(
    'granted',
    walkTo('reminders-schedule', {
      link: '/open/dose',
      opens: 'medication-list',
      taps: [/^medication-[0-9a-f-]{36}$/, 'detail-schedule'],
      fill: (db) => fillDiary(db, 14),
    }),
  ),
];
