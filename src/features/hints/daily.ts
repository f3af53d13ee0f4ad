/*
 * Yields a hint for a day and language: a text kept from the model where there is one, and
 * otherwise a prewritten line chosen by the date alone. Reading looks only at the day cache.
 * Resolving looks there first, then gathers facts, sends them, writes down the outcome and reads
 * the cache again, so both paths return through the same builder. Consent events empty the cache
 * and let go of running requests, except for a refusal or a refresh, which leave both as they are.
 */
import { createDayCache, createSharedRequests } from '@/data/ai';
import type { Language } from '@/i18n/languages';
import { type DayKey, dayOf, daysBetween } from '@/platform/time';
import type { Asking } from './asking';
import { isEmptyFacts } from './facts';

/**
 * The order matters, since the day number modulo the length picks the entry: 2026-01-01 is day
 * 20454, which gives index 4, the short walk. Adding or moving an entry changes which hint a date
 * gets.
 */
export const PREWRITTEN_HINTS = [
  'hints.prewritten.smallMeals',
  'hints.prewritten.gentleProtein',
  'hints.prewritten.sipWater',
  'hints.prewritten.proteinFiber',
  'hints.prewritten.shortWalk',
  'hints.prewritten.breathe',
  'hints.prewritten.lightDinner',
  'hints.prewritten.stretch',
  'hints.prewritten.slowBites',
  'hints.prewritten.kind',
] as const;

/** The pause after a request that found no connection. */
export const RETRY_AFTER_MS = 900_000;

/** A kept "local" says that the server is not asked again that day. */
type CachedHint = { source: 'ai'; text: string } | { source: 'local'; text: null };

/**
 * The prewritten line is always present, so a card has words to show even when the text is null.
 */
export type TodayHint = CachedHint & {
  localDate: DayKey;
  lang: Language;
  prewritten: (typeof PREWRITTEN_HINTS)[number];
};

export type DailyHints = {
  /** From what is kept; it never asks. */
  today: (now?: Date) => TodayHint;
  /** Asks the server, once for each day and language. It never rejects. */
  resolve: (now?: Date) => Promise<TodayHint>;
};

/** The same for everybody on one day. */
export const prewrittenHintFor = (day: DayKey): TodayHint['prewritten'] =>
  PREWRITTEN_HINTS.at(daysBetween('1970-01-01', day) % PREWRITTEN_HINTS.length) ??
  PREWRITTEN_HINTS[0];

export const createDailyHints = (asking: Asking): DailyHints => {
  const { db, clock, api, consent, language, aiAllowed } = asking;
  const cache = createDayCache(db, { key: 'hints.today', member: 'hints' }, parseCachedHint);
  const requests = createSharedRequests<TodayHint>();
  // Held in memory only, and starting infinitely far back so that the first request is never
  // paused.
  let offlineAt = Number.NEGATIVE_INFINITY;

  consent.onChange((event) => {
    if (event === 'refused' || event === 'refreshed') return;
    cache.clear();
    requests.forget();
    if (event === 'granted') offlineAt = Number.NEGATIVE_INFINITY;
  });

  // A kept text is shown only while the model is allowed; otherwise the cache is not even read.
  const hintOf = (localDate: DayKey, lang: Language): TodayHint => ({
    ...((aiAllowed() && cache.read(localDate, lang)) || LOCAL),
    localDate,
    lang,
    prewritten: prewrittenHintFor(localDate),
  });

  /** What to keep for the day, if anything. */
  const ask = async (now: Date, lang: Language): Promise<CachedHint | null> => {
    // Taken before the first await, so that a change of consent while the facts are read is
    // noticed.
    const stands = consent.guard();
    const facts = await asking.readFacts(now).catch(() => null);
    // A failed read counts like an empty one: the day is kept as local and no request goes out.
    if (!facts || isEmptyFacts(facts)) return stands() ? LOCAL : null;
    const answer = await asking.send(stands, () => api.daily(dayOf(now), lang, facts));
    if (answer.kind === 'ai') return { source: 'ai', text: answer.text };
    if (answer.kind === 'offline') offlineAt = clock().getTime();
    // These outcomes settle the day. Being offline, dropped or without consent keeps nothing, so a
    // later call may ask again.
    return ['timeout', 'none', 'failed'].includes(answer.kind) ? LOCAL : null;
  };

  return {
    today: (now = clock()) => hintOf(dayOf(now), language()),
    resolve: (now = clock()) => {
      const [day, lang] = [dayOf(now), language()];
      // The absolute distance keeps a clock that was set back from prolonging the pause: an hour
      // back is 3,600,000 ms, beyond the 900,000 allowed.
      const isPaused = Math.abs(now.getTime() - offlineAt) < RETRY_AFTER_MS;
      if (!aiAllowed() || isPaused || cache.read(day, lang)) {
        return Promise.resolve(hintOf(day, lang));
      }
      return requests.share(`${day}:${lang}`, async () => {
        await ask(now, lang)
          .then((entry) => {
            if (!entry) return;
            cache.write(day, lang, entry);
            asking.changed();
          })
          .catch(() => {});
        // Read anew instead of returned from the answer, so that consent withdrawn meanwhile gives
        // the local hint.
        return hintOf(day, lang);
      });
    },
  };
};

const LOCAL: CachedHint = { source: 'local', text: null };

/**
 * An unknown source or an empty text yields null, which makes the day count as not asked yet.
 */
const parseCachedHint = ({ source, text }: Record<string, unknown>): CachedHint | null => {
  if (source === 'local') return LOCAL;
  return source === 'ai' && typeof text === 'string' && text !== '' ? { source, text } : null;
};
