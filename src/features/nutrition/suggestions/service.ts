/*
 * Keeps the day's meal picks and decides when the server may be asked for new ones. `today` turns
 * the kept entry into a view, while `suggest` asks only if that view allows it, writes the answer
 * to the day cache and then reads the view again. Consent or sign-in is checked before a question
 * and again after each wait, since either may change meanwhile. The store holds nothing but a
 * revision, raised after an answer is handled, so that readers know to call `today` again.
 */
import { type ConsentKeeper, createDayCache, createSharedRequests } from '@/data/ai';
import type { Database } from '@/data/database';
import type { SessionManager } from '@/data/session';
import type { Revised } from '@/data/writer';
import type { ReadFacts } from '@/features/hints';
import type { Language } from '@/i18n/languages';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type Clock, type DayKey, dayOf, realTimers, type Timers, within } from '@/platform/time';
import type { Food } from '../foods/food';
import type { Meal } from '../records';
import {
  type MealSuggestion,
  type MealsApi,
  mealFactsOf,
  NO_PICKS,
  type Picks,
  parsePicks,
} from './api';
import { type RulesLine, rulesLineFor } from './line';

/**
 * One limit for the whole request: sending a pending withdrawal again and asking for the picks
 * share these 25 seconds.
 */
export const MEALS_TIMEOUT_MS = 25_000;
/** For each day and language. */
export const ATTEMPTS_MAX = 2;

/**
 * `source` is "ai" or "rules" here: `viewOf` turns "none" into the status "nothing" before it
 * builds this view.
 */
export type ReadyView = Picks & {
  status: 'ready';
  localDate: DayKey;
  lang: Language;
  line: RulesLine;
};

export type MealsView =
  { status: 'not_allowed' | 'ask' } | { status: 'nothing'; canRetry: boolean } | ReadyView;

export type SuggestedFood = { meal: Meal; food: Food };

/** Nothing here rejects. */
export type MealSuggestionService = {
  readonly store: ObservableStore<Revised>;
  /** From what is kept; it never asks. */
  today: (now?: Date) => MealsView;
  /** A question that did not reach the server uses up no attempt. */
  suggest: (now?: Date) => Promise<MealsView | 'offline'>;
  /** Without those that could not be loaded. */
  foods: (meals: readonly MealSuggestion[], lang?: Language) => Promise<SuggestedFood[]>;
};

type Options = {
  db: Database;
  clock: Clock;
  api: MealsApi;
  session: Pick<SessionManager, 'isSignedIn' | 'scope'>;
  consent: ConsentKeeper;
  language: () => Language;
  readFacts: ReadFacts;
  loadFood: (id: string, lang: Language) => Promise<Food>;
  timers?: Timers;
  timeoutMs?: number;
};

export const createMealSuggestionService = (options: Options): MealSuggestionService => {
  const { db, clock, api, session, consent, language } = options;
  const { timers = realTimers, timeoutMs = MEALS_TIMEOUT_MS } = options;
  const store = createObservableStore<Revised>({ revision: 0 });
  const cache = createDayCache(db, { key: 'meals.today', member: 'entries' }, parseEntry);
  const requests = createSharedRequests<MealsView | 'offline'>();
  // Keyed by language and id, as a food is loaded for one language. Failures are not kept, so a
  // retry asks for just the foods that are still lacking.
  const loaded = new Map<string, Food>();
  /** A server without a model picks by rules, for which the sign-in is enough. */
  const isAllowed = () => (consent.isOffered() ? consent.isAllowed() : session.isSignedIn());

  consent.onChange((event) => {
    if (event === 'revoked' || event === 'refused') cache.clear();
  });

  // Reading has a side effect: once the picks are no longer allowed, the kept ones are deleted and
  // not merely hidden.
  const viewOf = (localDate: DayKey, lang: Language): MealsView => {
    if (!isAllowed()) {
      cache.clear();
      return { status: 'not_allowed' };
    }
    const entry = cache.read(localDate, lang);
    if (!entry) return { status: 'ask' };
    const { attempts, ...picks } = entry;
    if (picks.source === 'none') return { status: 'nothing', canRetry: attempts < ATTEMPTS_MAX };
    const view: ReadyView = { status: 'ready', localDate, lang, ...picks };
    // Picks kept from a time when consent was offered may carry a reason written by the model.
    // When it is no longer offered they are shown as rules, and the screen falls back to the text
    // for `line`.
    return consent.isOffered() ? view : { ...view, source: 'rules', reason: null };
  };

  const ask = async (now: Date, lang: Language): Promise<'offline' | undefined> => {
    const [day, scope] = [dayOf(now), session.scope()];
    // Called after each wait. If the account changed or the permission ended meanwhile, the answer
    // is dropped, so it cannot land in the cache of somebody else.
    const stands = () => scope?.isCurrent() && isAllowed();
    // Counts the question being asked: the first is written as 1, the second as 2, and with no
    // picks after the second `canRetry` turns false.
    const attempts = Math.min(ATTEMPTS_MAX, (cache.read(day, lang)?.attempts ?? 0) + 1);
    const facts = mealFactsOf(await options.readFacts(now).catch(() => null));
    if (!stands()) return;
    // The server may have a model by now, and still hold a consent that was withdrawn here.
    const request = async () =>
      (await consent.resendWithdrawal()) && stands() ? api.meals(day, lang, facts) : NO_PICKS;
    // A rejection counts as an answer without picks and is written below, so it uses up an
    // attempt.
    const answer = await within(request, timeoutMs, timers).catch(() => NO_PICKS);
    if (!stands()) return;
    // Has to come before the write: returning here leaves the attempts as they were.
    if (answer === 'offline') return answer;
    if (answer === 'consent_required') consent.refused();
    else cache.write(day, lang, { ...answer, line: rulesLineFor(facts), attempts });
    store.setState(({ revision }) => ({ revision: revision + 1 }));
  };

  // Gives a list of one or none, so that `flat` in `foods` drops the failures and keeps the order
  // of the meals.
  const load = async ({ meal, foodId }: MealSuggestion, lang: Language) => {
    const key = `${lang}:${foodId}`;
    const food = loaded.get(key) ?? (await options.loadFood(foodId, lang).catch(() => null));
    if (!food) return [];
    loaded.set(key, food);
    return [{ meal, food }];
  };

  return {
    store,
    today: (now = clock()) => viewOf(dayOf(now), language()),
    suggest: async (now = clock()) => {
      // Day and language are fixed before the wait, so the view read afterwards belongs to the
      // question even if midnight passes or the language changes.
      const [day, lang] = [dayOf(now), language()];
      const view = viewOf(day, lang);
      if (view.status !== 'ask' && !(view.status === 'nothing' && view.canRetry)) return view;
      // Callers with the same day and language share one request, so two screens do not use up two
      // attempts. "offline" goes through as it is; otherwise the result is read from the cache
      // again.
      return requests.share(
        `${day}:${lang}`,
        async () => (await ask(now, lang).catch(() => null)) ?? viewOf(day, lang),
      );
    },
    foods: async (meals, lang = language()) =>
      (await Promise.all(meals.map((meal) => load(meal, lang)))).flat(),
  };
};

type MealsCacheEntry = Picks & { line: RulesLine; attempts: number };

/**
 * The cache holds the ids under `foodId`, the server's reply under `food_id`. Damaged fields are
 * repaired: attempts of 2.7 become 2, and missing ones or 0 become 1, so a kept entry counts as
 * asked at least once.
 */
const parseEntry = (stored: Record<string, unknown>): MealsCacheEntry | null => {
  const picks = parsePicks(stored, 'foodId');
  const { line, attempts } = stored;
  return (
    picks && {
      ...picks,
      line: line === 'afterInjection' ? line : 'steady',
      attempts: typeof attempts === 'number' && attempts >= 1 ? Math.floor(attempts) : 1,
    }
  );
};
