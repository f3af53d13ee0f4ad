import { onNutritionSettingsChanged } from '@/features/hydration';
import { whenIdle } from '@/platform/idle';
import type { ObservableStore } from '@/platform/observable';
import { realTimers } from '@/platform/time';
import type { AuthState } from '../services/state';
import type { AppDeps } from './deps';
import type { FeatureServices } from './features';
import { type Running, whileRunning } from './lifecycle';

/** Keeps the activity days and the badge catalog up to date. */
export const followRewards = (
  { gamification, share }: FeatureServices,
  authStore: ObservableStore<AuthState>,
  { subscribeForeground }: AppDeps,
): Running =>
  whileRunning(() => {
    void share.sweep();
    // A newcomer's first entry is to earn its badge.
    if (!gamification.hasCatalog()) void gamification.refreshCatalog();
    return [
      gamification.listen(),
      onNutritionSettingsChanged(gamification.recheckWaterGoal),
      subscribeForeground?.(() => void gamification.refreshCatalog()),
      // Signed out, the rest of a pull never comes, and no badge is to wait for it.
      authStore.subscribe(({ status }) => {
        if (status === 'signed_out') gamification.setPullUnfinished(false);
      }),
      afterFirstScreen(() => void gamification.backfill()),
    ];
  });

/** The page is also idle while it waits for the code of its first screen, so that alone is too soon. */
const afterFirstScreen = (work: () => void): (() => void) => {
  let stopWaiting = () => {};
  const timer = realTimers.set(() => {
    stopWaiting = whenIdle(work);
  }, FIRST_SCREEN_MS);
  return () => {
    realTimers.clear(timer);
    stopWaiting();
  };
};

const FIRST_SCREEN_MS = 2000;
