import { type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { elementOf } from '../web';

/** What a press has opened at the lower end of the window is seen whole: it may hold a value already. */
export const useShowOpened = (isOpen: boolean, place: RefObject<View | null>): void => {
  const wasOpen = useRef(isOpen);
  useEffect(() => {
    if (isOpen && !wasOpen.current) elementOf(place)?.scrollIntoView({ block: 'nearest' });
    wasOpen.current = isOpen;
  }, [isOpen, place]);
};
