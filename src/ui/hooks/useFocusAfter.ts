import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import type { ScrollView, View } from 'react-native';
import { elementOf } from '../web';

const TARGETS = {
  title: 'h1, [role=heading]',
  control: '[tabindex="0"]',
  field: 'input, textarea',
} as const;

/**
 * The control that was pressed went with the change it made: keys and screen readers go on at the
 * first title, control or field of `place`. Nothing moves until `change` differs for the first time.
 */
export const useFocusAfter = (
  change: unknown,
  place: RefObject<View | ScrollView | null>,
  target: keyof typeof TARGETS,
): void => {
  const last = useRef(change);
  useEffect(() => {
    if (last.current === change) return;
    last.current = change;
    const found = elementOf(place)?.querySelector<HTMLElement>(TARGETS[target]);
    if (!found) return;
    const isTitle = target === 'title';
    if (isTitle) {
      found.tabIndex = -1;
      found.style.outline = 'none';
    }
    found.focus({ preventScroll: isTitle });
  }, [change, place, target]);
};

/** For a change that no value tells of: a ref for the place, and what moves the focus there. */
export const useMoveFocus = (target: keyof typeof TARGETS) => {
  const place = useRef<View>(null);
  const [moves, setMoves] = useState(0);
  useFocusAfter(moves, place, target);
  const moveFocus = useCallback(() => setMoves((count) => count + 1), []);
  return [place, moveFocus] as const;
};
