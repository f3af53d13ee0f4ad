/*
 * Asks the server for the daily hint and the chart insight and turns the outcome into a
 * `HintAnswer`. Both methods go through `ask`, which posts the day, language and facts, reads the
 * text from the reply field it is told, and tidies it. Callers branch on `kind` and need no catch.
 */
import { ApiError } from '@/data/http';
import { isObject } from '@/data/json';
import type { SessionManager } from '@/data/session';
import { cutText } from '@/data/values';
import type { Language } from '@/i18n/languages';
import type { DayKey } from '@/platform/time';
import type { HintFacts, InsightFacts } from './facts';

/** One consent for the daily hint, the chart insight and the meal ideas. */
export const HINT_CONSENT_PURPOSE = 'ai_daily_hint';
export const HINT_TIMEOUT_MS = 20_000;
export const HINT_TEXT_MAX = 400;

export const HINT_PATHS = {
  daily: '/v1/hints/daily',
  insight: '/v1/hints/insight',
  meals: '/v1/hints/meals',
} as const;

export type HintAnswer =
  { kind: 'ai'; text: string } | { kind: 'none' | 'consent_required' | 'offline' | 'failed' };

/** Neither ever rejects. */
export type HintApi = {
  daily: (day: DayKey, lang: Language, facts: HintFacts) => Promise<HintAnswer>;
  insight: (day: DayKey, lang: Language, key: string, facts: InsightFacts) => Promise<HintAnswer>;
};

export const createHintApi = (session: Pick<SessionManager, 'authorized'>): HintApi => {
  const ask = async (path: string, field: string, body: object): Promise<HintAnswer> => {
    try {
      const reply = await session.authorized({ method: 'POST', path, body });
      // A reply that is no object, has another source or holds only blanks leaves this false or
      // null, which becomes 'none' below.
      const text =
        isObject(reply) && reply.source === 'ai' && tidyText(reply[field], HINT_TEXT_MAX);
      return text ? { kind: 'ai', text } : { kind: 'none' };
    } catch (error) {
      // A number is the server's answer, null is read as offline, and undefined marks an error
      // that is no `ApiError` and ends as 'failed'.
      const status = error instanceof ApiError ? error.status : undefined;
      if (status === 403) return { kind: 'consent_required' };
      return { kind: status === null ? 'offline' : 'failed' };
    }
  };
  return {
    daily: (local_date, lang, facts) =>
      ask(HINT_PATHS.daily, 'hint', { local_date, lang, facts: withoutUnknown(facts) }),
    insight: (local_date, lang, refresh_key, facts) =>
      ask(HINT_PATHS.insight, 'insight', {
        local_date,
        lang,
        refresh_key,
        facts: withoutUnknown(facts),
      }),
  };
};

/**
 * Drops only null, and only at the top level; 0, false and empty strings stay.
 */
export const withoutUnknown = (facts: object): object =>
  Object.fromEntries(Object.entries(facts).filter(([, fact]) => fact !== null));

/** One line. A longer one than `max` is cut, after a word where that keeps more than half. */
export const tidyText = (value: unknown, max: number): string | null => {
  const text = typeof value === 'string' ? value.replace(/\s+/g, ' ').trim() : '';
  if (text.length <= max) return text || null;
  const cut = cutText(text, max);
  const lastSpace = cut.lastIndexOf(' ');
  // With a `max` of 400, a last space at 390 cuts there, while one at 150 is ignored and the word
  // is split.
  return `${(lastSpace > max / 2 ? cut.slice(0, lastSpace) : cut).trimEnd()}…`;
};
