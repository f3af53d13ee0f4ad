import { useCallback, useEffect, useState } from 'react';
import { realTimers } from '@/platform/time';

const RETRY_MS = 10_000;

/**
 * What an `<img>` needs, so that a picture that did not come is asked for again. Until then it has no
 * address: a browser asks only once for one that stays.
 */
export const useRetriedImage = (source: string | undefined) => {
  const [lost, setLost] = useState<string>();
  useEffect(() => {
    if (lost === undefined) return;
    const retry = realTimers.set(() => setLost(undefined), RETRY_MS);
    return () => realTimers.clear(retry);
  }, [lost]);
  const onError = useCallback(() => setLost(source), [source]);
  return { src: source === lost ? undefined : source, onError };
};
