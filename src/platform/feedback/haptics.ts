import { wasTouched } from './touched';

/** Milliseconds of vibration and, in between, of rest. */
const PATTERNS = {
  impactLight: [10],
  impactMedium: [20],
  notificationSuccess: [14, 70, 28],
} as const;

export type HapticPattern = keyof typeof PATTERNS;

/** Stays still on a phone that cannot vibrate or is set not to. */
export const vibrate = (pattern: HapticPattern): void => {
  if ('vibrate' in navigator && wasTouched()) navigator.vibrate([...PATTERNS[pattern]]);
};
