import { useEffect } from 'react';
import { useStore } from 'zustand';
import { useConsent, useNow, useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { HINT_CONSENT_PURPOSE } from './api';
import type { TodayHint } from './daily';

export const useHintConsent = () => useConsent(HINT_CONSENT_PURPOSE);

/** What is kept, at once. The server is asked only while `active`, and its answer moves the revision. */
export const useTodayHint = (active: boolean): TodayHint => {
  const { hints } = useServices();
  const { revision } = useStore(hints.store);
  const { isAllowed, isOffered } = useHintConsent();
  const { language } = useTranslator();
  const hint = hints.today(useNow());
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them can call for a new hint
  useEffect(() => {
    if (active && isAllowed && isOffered) void hints.resolve();
  }, [hints, active, isAllowed, isOffered, revision, language, hint.localDate]);
  return hint;
};
