import type { TextKey } from '@/i18n';
import { isStillToCome } from '@/platform/time';

/**
 * What is wrong with a moment that a `WhenPicker` gave. After midnight somebody enters last evening
 * by its hour alone, and the day stays today. An entry's `stored` moment is never refused.
 */
export const whenErrors = (chosen: string | null, stored: string | null, now: Date): TextKey[] =>
  chosen !== null && chosen !== stored && isStillToCome(chosen, now)
    ? ['common.picker.stillToCome']
    : [];
