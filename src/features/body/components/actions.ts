import { useRef, useState } from 'react';
import type { View } from 'react-native';
import type { TextKey } from '@/i18n';
import { useFocusAfter } from '@/ui';
import { useBodyService } from '../hooks';

/** A write that fails leaves its form as it is, and says so through `errors`. */
export const useSaveErrors = () => {
  const [errors, setErrors] = useState<readonly TextKey[]>([]);
  const fail = (error: unknown) => {
    console.error('Saving failed', error);
    setErrors(['errors.internal']);
  };
  /** False when `write` threw. */
  const attempt = (write: () => unknown): boolean => {
    try {
      write();
      setErrors([]);
      return true;
    } catch (error) {
      fail(error);
      return false;
    }
  };
  return { errors, fail, attempt };
};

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
