import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { useLanguage } from '@/i18n';
import { useScreenFocused } from '@/ui';
import { useNutritionService } from '../hooks';
import { createVoiceSearch, type VoiceSearchState } from './voice';

export type Voice = { state: VoiceSearchState; start: () => void; stop: () => void };

/** `onQuery` stays the same function from one drawing to the next. */
export const useVoiceSearch = (onQuery: (query: string, isFinal: boolean) => void): Voice => {
  const port = useNutritionService().device.speech;
  const language = useLanguage();
  const isInFront = useScreenFocused();
  const { store, open, start, stop } = useMemo(
    () => createVoiceSearch(port, onQuery),
    [port, onQuery],
  );
  useEffect(() => open(language), [open, language]);
  // Nothing on the screen above would show that the microphone is on.
  useEffect(() => {
    if (!isInFront) stop();
  }, [isInFront, stop]);
  return { state: useStore(store), start, stop };
};
