/*
 * Turns planned reminders into the texts, fingerprint and series of a notification. Doses pass
 * through `tellApart` first, which compares their words and gives a place to those that are alike,
 * and then through `resolveReminder`, which builds the words again with that place. Meals, nudges
 * and rules share `forTimeOfDay`, which adds the local time of day. Both ways end in
 * `withFingerprint`.
 */
import { compareTexts } from '@/data/order';
import { formatNameAndDose, weekdayLabel } from '@/features/medication';
import type { DigitStyle, Language, Translator } from '@/i18n';
import { localDateParts, weekdayOf } from '@/platform/time';
import type { ReminderNotification } from '../platform';
import type { PlannedReminder, ReminderContent } from './doses';
import { fingerprint, reminderId } from './ids';
import type { PlannedMealReminder, PlannedNudgeReminder, PlannedRuleReminder } from './others';

// From what is planned to what is shown.

export type WordsContext = { person: string | null; digits: DigitStyle };

export const doseWords = (
  { content, scheduledFor }: PlannedReminder,
  person: string | null,
  digits: DigitStyle,
  t: Translator,
): { title: string; body: string } => {
  // True for 'nextDay' as well, so a late reminder gets the title of a follow-up, and its day
  // tells which dose is meant.
  const isFollowUp = asksWhetherDone(content);
  const name = isFollowUp ? 'followUpTitle' : 'title';
  const greeting = person
    ? t(`reminders.zizu.${name}Person`, { person })
    : t(`reminders.zizu.${name}`);
  // It may be read days later, and the other words speak of today.
  const day = weekdayLabel(weekdayOf(new Date(scheduledFor)), t);
  // A circled number: "1/2" would read as half a dose.
  const mark = content.place === undefined ? [] : [String.fromCodePoint(0x2460 + content.place)];
  // Place 0 gives ① and place 1 gives ②. Without a place the array is empty, and no separator is
  // left hanging at the end.
  const title = [greeting, day, ...mark].join(t('medication.metaSeparator'));
  const main = mainLine(content, digits, t);
  // Folded, a notification shows its first line alone.
  if (content.isLast) return { title, body: `${t('reminders.zizu.last')}\n${main}` };
  const sign = t(isFollowUp ? 'reminders.zizu.signFollowUp' : 'reminders.zizu.sign');
  return { title, body: `${main}\n${sign}` };
};

/** The second of two that ring together in the same words looks like a repeat, and is swiped away. */
export const tellApart = (
  reminders: readonly PlannedReminder[],
  { person, digits }: WordsContext,
  t: Translator,
): PlannedReminder[] => {
  // Compared as they would be shown, time included: the same words at another time need no mark.
  const rings = reminders.map((reminder) => {
    const { title, body } = doseWords(reminder, person, digits, t);
    return [reminder.fireAtMs, title, body].join('\n');
  });
  return reminders.map((reminder, index) => {
    // The reminder finds itself too, so a length of 1 means that nothing else is like it.
    const alike = reminders
      .filter((_, other) => rings[other] === rings[index])
      .map(({ medicationId }) => medicationId);
    if (alike.length === 1) return reminder;
    // Sorted by id, so that the place does not hang on the order of the input: "b" before "a"
    // still gives "a" place 0 and "b" place 1. Otherwise the mark, and the fingerprint with it,
    // could change between two passes.
    const place = alike.sort(compareTexts).indexOf(reminder.medicationId);
    return { ...reminder, content: { ...reminder.content, place } };
  });
};

export const resolveReminder = (
  reminder: PlannedReminder,
  t: Translator,
  language: Language,
  timeSensitive: boolean,
  { person, digits }: WordsContext,
): ReminderNotification => {
  const { id, medicationId, scheduledFor, fireAtMs, deepLink, content } = reminder;
  const shown = { id, fireAtMs, deepLink, ...doseWords(reminder, person, digits, t) };
  // Only the wording is replaced; name, dose and place stay, so the late text is about the same
  // dose with the same mark.
  const late: ReminderContent = { ...content, wording: 'nextDay' };
  const nextDay = doseWords({ ...reminder, content: late }, person, digits, t);
  // `timeSensitive` has to follow the spread, which sets it to false. The setting, the language
  // and the late body go into the fingerprint because they can change while title and body stay
  // the same. `follows` is built from the time of the dose, not from the time at which the
  // follow-up rings.
  return {
    ...withFingerprint(shown, timeSensitive, language, nextDay.body),
    timeSensitive,
    series: medicationId,
    ...(content.wording === 'followUp'
      ? { follows: reminderId(medicationId, Date.parse(scheduledFor)) }
      : { nextDay }),
  };
};

export const resolveMealReminder = (
  reminder: PlannedMealReminder,
  t: Translator,
  language: Language,
): ReminderNotification => {
  const title = t('mealReminders.notification.title');
  const body = t('mealReminders.notification.body');
  return {
    ...forTimeOfDay({ ...reminder, title, body }, 'meal', language),
    kind: 'meal',
    series: `meal ${reminder.meal}`,
  };
};

/**
 * Title and body come ready with the nudge, hence no translator. The channel is in the fingerprint
 * because 'rest' makes the entry silent without changing a word.
 */
export const resolveNudgeReminder = (
  nudge: PlannedNudgeReminder,
  language: Language,
): ReminderNotification => ({
  ...forTimeOfDay({ ...nudge, deepLink: nudge.link }, 'nudge', nudge.channel, language),
  kind: 'nudge',
  series: `nudge ${nudge.group}`,
  channel: nudge.channel,
});

export const resolveRuleReminder = (
  reminder: PlannedRuleReminder,
  language: Language,
): ReminderNotification => ({
  ...forTimeOfDay(reminder, 'rule', language),
  kind: 'rule',
  series: `rule ${reminder.ruleId}`,
});

type Shown = Pick<ReminderNotification, 'id' | 'fireAtMs' | 'title' | 'body' | 'deepLink'>;

/**
 * `more` is for what matters but cannot be seen in the texts. The id is not part of the
 * fingerprint.
 */
const withFingerprint = (
  { id, fireAtMs, title, body, deepLink }: Shown,
  ...more: (string | boolean)[]
): Omit<ReminderNotification, 'series'> => ({
  id,
  fireAtMs,
  title,
  body,
  deepLink,
  timeSensitive: false,
  fingerprint: fingerprint([fireAtMs, title, body, deepLink, ...more]),
});

const forTimeOfDay = (shown: Shown, ...more: string[]) => {
  const clock = localDateParts(new Date(shown.fireAtMs)).time;
  // In the fingerprint too: in another time zone, the same instant is for another time of day.
  return { ...withFingerprint(shown, clock, ...more), clock };
};

/** In place of telling to take it: that may well have happened. */
const asksWhetherDone = ({ wording }: ReminderContent) =>
  wording === 'followUp' || wording === 'nextDay';

const mainLine = (content: ReminderContent, digits: DigitStyle, t: Translator): string => {
  const { wording, name, site } = content;
  // Without a name or a dose the text names nothing. 'site' has no such text of its own and
  // borrows that of 'due'.
  if (name === undefined || !content.dose) {
    return t(`reminders.zizu.${wording === 'site' ? 'due' : wording}`);
  }
  const { amount, unit } = content.dose;
  const named = { medication: formatNameAndDose(name, amount, unit, { digits }, t) };
  if (wording === 'followUp' || wording === 'nextDay') {
    return t(`reminders.zizu.${wording}Named`, named);
  }
  // 'site' without a known site falls through to the last line, and an injectable one ends as
  // 'dueNamed.injectable'.
  if (wording === 'site' && site) {
    return t('reminders.zizu.siteNamed', { ...named, site: t(`reminders.zizu.sites.${site}`) });
  }
  const form = content.injectable ? 'injectable' : 'oral';
  return t(`reminders.zizu.${wording === 'first' ? 'first' : 'due'}Named.${form}`, named);
};
