import { useEffect, useEffectEvent } from 'react';
import { systemBack } from '@/platform/links';
import { useScreenFocused } from '../hooks';

/**
 * For sheets and other layers of a screen: as long as `onBack` is given, the phone's back button
 * calls it instead of leaving the screen.
 */
export const useSystemBack = (onBack: (() => void) | null): void => {
  const isWaiting = useScreenFocused() && onBack !== null;
  const goBack = useEffectEvent(() => onBack?.());
  useEffect(
    () => (isWaiting ? systemBack.add({ steps: () => 1, goBack: () => goBack() }) : undefined),
    [isWaiting],
  );
};
