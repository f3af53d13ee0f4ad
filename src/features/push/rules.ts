import { isObject } from '@/data/json';
import { isOneOf, isTimeOfDay, isWholeNumber } from '@/data/values';
import type { PlannableRule } from '@/features/reminders';
import { type Language, SUPPORTED_LANGUAGES } from '@/i18n';
import { OPEN_SCREENS, type OpenScreen } from '@/platform/links/grammar';
import { screenLink } from '@/platform/links/inside';
import type { ClockText, DayKey } from '@/platform/time';

export const CONDITION_KINDS = [
  'water',
  'food',
  'weight',
  'sleep',
  'body_scan',
  'app_open',
] as const;

export type ConditionKind = (typeof CONDITION_KINDS)[number];

/** A reminder for whoever has not done something for some days. The phone decides, not the server. */
export type PushRule = {
  id: string;
  kind: ConditionKind;
  days: number;
  time: ClockText;
  weekdays: number[];
  title: Texts;
  body: Texts;
  screen: OpenScreen;
};

export type RulesFeed = { version: string; rules: PushRule[] };

/** A rule that is not valid is left out. */
export const parseRulesFeed = (value: unknown): RulesFeed | null =>
  isObject(value) && typeof value.version === 'string' && Array.isArray(value.rules)
    ? { version: value.version, rules: value.rules.flatMap((rule) => parseRule(rule) ?? []) }
    : null;

export const parseRule = (value: unknown): PushRule | null => {
  if (!isObject(value) || !Array.isArray(value.weekdays)) return null;
  const { id, kind, days, time, screen } = value;
  const weekdays = [...new Set(value.weekdays.filter((day) => isWholeNumber(day, 1, 7)))].sort();
  const title = parseTexts(value.title, 120);
  const body = parseTexts(value.body, 400);
  const isValid =
    typeof id === 'string' &&
    id !== '' &&
    isOneOf(CONDITION_KINDS, kind) &&
    isWholeNumber(days, 1, 60) &&
    isTimeOfDay(time) &&
    isOneOf(OPEN_SCREENS, screen);
  if (!isValid || weekdays.length === 0 || !title || !body) return null;
  return { id, kind, days, time, weekdays, title, body, screen };
};

/** `floor` is the day on which everything counts as done at the earliest. */
export const plannableRules = (
  rules: readonly PushRule[],
  language: Language,
  lastDone: (kind: ConditionKind) => DayKey | null,
  floor: DayKey | null,
): PlannableRule[] => {
  const kinds = new Set(rules.map(({ kind }) => kind));
  const dates = new Map([...kinds].map((kind) => [kind, lastDone(kind)]));
  return rules.map(({ id, kind, time, weekdays, days, title, body, screen }) => ({
    ruleId: id,
    time,
    weekdays,
    days,
    lastDone: laterDate(dates.get(kind) ?? null, floor),
    title: title[language] ?? title.en,
    body: body[language] ?? body.en,
    link: screenLink(screen),
  }));
};

export const laterDate = (a: DayKey | null, b: DayKey | null): DayKey | null =>
  (a ?? '') > (b ?? '') ? a : b;

/** A server may leave out the others, which then get English. */
type Texts = Record<'en' | 'fa', string> & Partial<Record<Language, string>>;

const parseTexts = (value: unknown, maxLength: number): Texts | null => {
  if (!isObject(value)) return null;
  const texts: Partial<Record<Language, string>> = {};
  for (const language of SUPPORTED_LANGUAGES) {
    const text = value[language];
    if (typeof text === 'string' && text.trim() && text.length <= maxLength) texts[language] = text;
  }
  const { en, fa } = texts;
  return en && fa ? { ...texts, en, fa } : null;
};
