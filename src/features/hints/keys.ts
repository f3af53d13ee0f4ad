import { cutText } from '@/data/values';

/** Scores of a check-in that tell how the day was, and of no complaint. */
export const NOT_SYMPTOMS: readonly string[] = ['mood', 'energy'];

export const REFRESH_KEY_MAX = 32;
export const NO_REFRESH_KEY = 'none';

/** Names the data that an insight was written for, in the length that the server takes. */
export const refreshKeyOf = (text: string | null): string =>
  cutText(text ?? '', REFRESH_KEY_MAX) || NO_REFRESH_KEY;
