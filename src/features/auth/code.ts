import { toLatinDigits } from '@/i18n';

/** Digits of a one-time code. */
export const OTP_LENGTH = 6;

/** The digits of what was typed or pasted, whatever stands between them. */
export const normaliseOtp = (text: string): string =>
  toLatinDigits(text)
    .replace(/[^0-9]/g, '')
    .slice(0, OTP_LENGTH);

/** Whole seconds from now until an instant, never fewer than 0; an unreadable one has passed. */
export const secondsUntil = (instant: string, now: Date): number =>
  Math.max(0, Math.ceil((Date.parse(instant) - now.getTime()) / 1000) || 0);
