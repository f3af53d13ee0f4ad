import { type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { elementOf } from '../web';

/** What a press opens or changes at the lower end of the window is seen whole: it may hold a value. */
export const useShowOpened = (opened: unknown, place: RefObject<View | null>): void => {
  const last = useRef(opened);
  useEffect(() => {
    if (opened && opened !== last.current) elementOf(place)?.scrollIntoView({ block: 'nearest' });
    last.current = opened;
  }, [opened, place]);
};
