import { NavigationContext } from '@react-navigation/native';
import { startTransition, useContext, useEffect, useState } from 'react';

/** Whether the screen around a control is the one in front. True outside any navigator. */
export const useScreenFocused = (): boolean => {
  const navigation = useContext(NavigationContext);
  const [isFocused, setFocused] = useState(() => navigation?.isFocused() ?? true);
  useEffect(() => {
    if (!navigation) return;
    setFocused(navigation.isFocused());
    const stops = [
      navigation.addListener('focus', () => setFocused(true)),
      // The screen that was opened gets its first picture before this one is drawn again.
      navigation.addListener('blur', () => startTransition(() => setFocused(false))),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [navigation]);
  return isFocused;
};
