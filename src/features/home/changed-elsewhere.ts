import { useState } from 'react';
import { useScreenFocused } from '@/ui';

/**
 * For what comes and goes on home: the value as it was when another screen was in front last. Here it
 * would move what is below a finger.
 */
export const useChangedElsewhere = <Value>(latest: Value): Value => {
  const isInFront = useScreenFocused();
  const [shown, setShown] = useState(latest);
  if (!isInFront && shown !== latest) setShown(latest);
  return shown;
};
