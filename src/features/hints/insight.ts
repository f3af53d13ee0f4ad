/*
 * Keeps a single model-written insight on the charts in local storage and asks for a new one when
 * it no longer fits. A kept insight stands only for the same data key and language, and for a
 * limited time. Asking returns the kept one if it stands; otherwise it adds the dose to the
 * trends, sends them and overwrites what was kept. Failures come back as unavailable without being
 * written, and revoking consent clears the entry.
 */
import { createSharedRequests } from '@/data/ai';
import { isObject, parseJson } from '@/data/json';
import { getLocal, setLocal } from '@/data/local-keys';
import { DAY_MS, dayOf } from '@/platform/time';
import type { Asking } from './asking';
import { clampInsightFacts, isEmptyInsight, type TrendFacts } from './facts';
import { refreshKeyOf } from './keys';

export const INSIGHT_KEEP_DAYS = 3;

/**
 * "none" is an answer worth keeping, unlike "unavailable", which is only ever returned.
 */
export type KeptInsight = { source: 'ai'; text: string } | { source: 'none'; text: null };
export type ChartInsight = KeptInsight | { source: 'unavailable'; text: null };

export type ChartInsights = {
  /** The kept one, while it stands for this data and language; it never asks. */
  chartInsight: (refreshKey: string, now?: Date) => KeptInsight | null;
  /** Never rejects. A failure is not kept, so that one may ask again. */
  askChartInsight: (facts: TrendFacts, refreshKey: string, now?: Date) => Promise<ChartInsight>;
};

export const createChartInsights = (asking: Asking): ChartInsights => {
  const { db, clock, api, consent, language, aiAllowed } = asking;
  const requests = createSharedRequests<ChartInsight>();

  consent.onChange((event) => {
    if (event === 'revoked') setLocal(db, KEY, '');
    // A running request belongs to the consent it began under, so the next call must start its
    // own.
    if (event === 'revoked' || event === 'granted') requests.forget();
  });

  const chartInsight: ChartInsights['chartInsight'] = (refreshKey, now = clock()) => {
    const kept = parseJson(getLocal(db, KEY));
    if (!aiAllowed() || !isObject(kept)) return null;
    if (kept.refreshKey !== refreshKeyOf(refreshKey) || kept.lang !== language()) return null;
    // That there was nothing to say holds only for the day it was found, while a text lasts up to
    // three days.
    if (kept.source === 'none') return kept.localDate === dayOf(now) ? NONE : null;
    const { source, text } = kept;
    const ageMs = now.getTime() - Date.parse(String(kept.at));
    // A clock set back gives a negative age and a broken date gives NaN; neither counts as fresh.
    // At exactly 72 hours the text has expired.
    const isFresh = ageMs >= 0 && ageMs < INSIGHT_KEEP_DAYS * DAY_MS;
    return isFresh && source === 'ai' && typeof text === 'string' && text ? { source, text } : null;
  };

  const ask = async (trends: TrendFacts, refreshKey: string, now: Date): Promise<ChartInsight> => {
    // Read together before anything is awaited, so that the insight is stored under the language
    // and day it was asked for, even if either changes meanwhile.
    const [stands, lang, localDate] = [consent.guard(), language(), dayOf(now)];
    const known = await asking.readFacts(now).catch(() => null);
    const facts = clampInsightFacts({ ...trends, days_since_dose: known?.days_since_dose });
    // The test for emptiness sits inside the request, so even an answer made without the server
    // passes the consent checks of `send`.
    const answer = await asking.send(stands, async () =>
      isEmptyInsight(facts) ? { kind: 'none' } : api.insight(localDate, lang, refreshKey, facts),
    );
    if (answer.kind !== 'ai' && answer.kind !== 'none') return UNAVAILABLE;
    const insight: KeptInsight = answer.kind === 'ai' ? { source: 'ai', text: answer.text } : NONE;
    const at = now.toISOString();
    setLocal(db, KEY, JSON.stringify({ refreshKey, lang, at, localDate, ...insight }));
    asking.changed();
    return insight;
  };

  return {
    chartInsight,
    askChartInsight: async (trends, refreshKey, now = clock()) => {
      if (!aiAllowed()) return UNAVAILABLE;
      // The key is shortened here because `ask` stores it as given, and the reader compares
      // against the shortened form.
      const request = () => ask(trends, refreshKeyOf(refreshKey), now).catch(() => UNAVAILABLE);
      return chartInsight(refreshKey, now) ?? requests.share(KEY, request);
    },
  };
};

const KEY = 'hints.chart_insight';
const NONE: KeptInsight = { source: 'none', text: null };
const UNAVAILABLE: ChartInsight = { source: 'unavailable', text: null };
