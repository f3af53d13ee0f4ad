import { type RefObject, useEffect, useRef } from 'react';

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
  place: RefObject<unknown>,
  target: keyof typeof TARGETS,
): void => {
  const last = useRef(change);
  useEffect(() => {
    if (last.current === change) return;
    last.current = change;
    const found = (place.current as HTMLElement | null)?.querySelector<HTMLElement>(
      TARGETS[target],
    );
    if (!found) return;
    const isTitle = target === 'title';
    if (isTitle) {
      found.tabIndex = -1;
      found.style.outline = 'none';
    }
    found.focus({ preventScroll: isTitle });
  }, [change, place, target]);
};
