import { useLayoutEffect, useRef, useState } from 'react';
import type { ScrollView, View } from 'react-native';
import { spacing, useReducedMotion } from '../theme';
import { elementOf } from '../web';

/**
 * Some forms begin with an answer, and their button stores it: it is seen before that, whatever the size
 * of the phone and its text. A `picture` of that height above gives way to it, and a page that is still
 * too long scrolls there as soon as the answer `isGiven`.
 */
export const useAnswerInSight = (isGiven: boolean, picture = 0) => {
  const scroller = useRef<ScrollView>(null);
  const answer = useRef<View>(null);
  const isOpening = useRef(true);
  const isStill = useReducedMotion();
  const [fitted, setFitted] = useState<number | null>(null);

  useLayoutEffect(() => {
    const page = elementOf(scroller);
    const place = elementOf(answer);
    if (!page || !place) return;
    const end = place.getBoundingClientRect().bottom + spacing.sm;
    const hidden = Math.max(0, end - page.getBoundingClientRect().bottom);
    if (fitted === null) {
      setFitted(picture - hidden < SMALLEST ? 0 : picture - hidden);
      return;
    }
    const animated = !isOpening.current && !isStill;
    isOpening.current = false;
    if (isGiven && hidden > 0) {
      scroller.current?.scrollTo({ y: page.scrollTop + hidden, animated });
    }
  }, [fitted, isGiven, picture, isStill]);

  return { scroller, answer, pictureSize: fitted ?? picture };
};

/** Zizu would be no more than a spot. */
const SMALLEST = 72;
