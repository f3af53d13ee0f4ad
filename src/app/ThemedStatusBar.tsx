import { useEffect } from 'react';
import { setStatusBar } from '@/platform/status-bar';
import { usePalette, useResolvedColorScheme } from '@/ui';

export const ThemedStatusBar = () => {
  const scheme = useResolvedColorScheme();
  const { bg } = usePalette();
  useEffect(
    () => setStatusBar(scheme === 'dark' ? 'light-content' : 'dark-content', bg),
    [scheme, bg],
  );
  return null;
};
