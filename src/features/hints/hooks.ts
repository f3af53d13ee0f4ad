import { useEffect } from 'react';
import { useStore } from 'zustand';
import { useConsent, useNow, useServices } from '@/app/services';
import { isHidden } from '@/platform/foreground';
import { HINT_CONSENT_PURPOSE } from './api';
import type { TodayHint } from './daily';

export const useHintConsent = () => useConsent(HINT_CONSENT_PURPOSE);

/** What is kept, at once. The server is asked only while `active`, and its answer moves the revision. */
export const useTodayHint = (active: boolean): TodayHint => {
  const { hints } = useServices();
  useStore(hints.store);
  // Another language, sign-in or offer draws the card again, as does each minute and each return.
  useHintConsent();
  const hint = hints.today(useNow());
  useEffect(() => {
    // A page that was put away would send its facts at midnight, unseen and before the night's sleep.
    if (active && !isHidden()) void hints.resolve();
  });
  return hint;
};
