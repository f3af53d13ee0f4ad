import * as core from '../core';
import { normalizeSearchFallback } from '../search-fallback';

/** The form in which search texts are stored and compared; it never fails. */
export function normalizeSearch(text: string): string {
  try {
    return core.normalizeSearch(text);
  } catch {
    return normalizeSearchFallback(text);
  }
}
