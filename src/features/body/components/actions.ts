import { useRef, useState } from 'react';
import type { View } from 'react-native';
import { useFocusAfter } from '@/ui';

/** For lists whose rows are removed without a question. The focus goes on at the title in `list`. */
export const useRemoval = () => {
  const list = useRef<View>(null);
  const [removals, setRemovals] = useState(0);
  useFocusAfter(removals, list, 'title');
  const removing = (remove: () => unknown) => () => {
    remove();
    setRemovals(removals + 1);
  };
  return { list, removing };
};
