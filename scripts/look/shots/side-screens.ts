import type { RouteName } from '@/ui/navigation';
import { stopsFor } from '../../../e2e/screens/stops';
import { offerScan } from '../../../e2e/support/body-scan';
import { fillWorkouts, trainEveryDay } from '../../../e2e/support/diary/workouts';
import { openRoute } from '../../../e2e/support/navigator';
import { openOnboarded, type Shot, showWhole } from '../ways';

/** Screens that the ways in the other files pass by, or do not come to. */
const NAMES: Partial<Record<RouteName, string>> = {
  PhoneSignIn: 'sign-in',
  OtpCode: 'sign-in-code',
  ReminderPermission: 'reminders-permission',
  FoodBarcode: 'food-barcode',
  FoodScanConsent: 'ai-photo-consent',
  WorkoutSetup: 'workouts-setup-page',
  WorkoutSuggestion: 'workouts-suggestion',
  BodyScanTutorial: 'scan-tutorial-again',
};

export const SHOTS = stopsFor({ medicationId: '', sessionId: '' }).flatMap(
  ({ route, params, shows }): Shot[] => {
    const name = NAMES[route];
    const open: Shot['open'] = async (page, address) => {
      if (route === 'BodyScanTutorial') await offerScan(page);
      await openOnboarded(page, address, 'home-screen', '', (db) => {
        fillWorkouts(db, 14);
        trainEveryDay(db);
      });
      await openRoute(page, route, params);
      const screen = page.getByTestId(shows);
      // The scanner offers nothing until it knows whether there is a camera.
      const sign = route === 'FoodBarcode' ? screen.locator('[role=alert], [role=button]') : screen;
      await sign.first().waitFor();
      await showWhole(page);
    };
    return name ? [{ name, open, hasModel: true }] : [];
  },
);
