import { useRef, useState } from 'react';
import type { View } from 'react-native';
import { useFocusAfter } from '@/ui';
import { useBodyService } from '../hooks';

/**
 * For lists whose rows are removed without a question. The next row moves under the finger, and the
 * second half of a double tap must not take it too. The focus goes on at the title in `list`.
 */
export const useRemoveOnce = () => {
  const { clock } = useBodyService();
  const lastAt = useRef(Number.NEGATIVE_INFINITY);
  const list = useRef<View>(null);
  const [removals, setRemovals] = useState(0);
  useFocusAfter(removals, list, 'title');
  const removeOnce = (remove: () => unknown) => {
    const now = clock().getTime();
    if (Math.abs(now - lastAt.current) < DOUBLE_TAP_MS) return;
    lastAt.current = now;
    remove();
    setRemovals(removals + 1);
  };
  return { list, removeOnce };
};

const DOUBLE_TAP_MS = 500;
