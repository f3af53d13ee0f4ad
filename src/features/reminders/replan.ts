/*
 * Makes one full pass: reads language, schedule and settings into one set of facts, then brings
 * the widget, the live activity and the notifications in line with them, one after the other. For
 * notifications it plans each kind, compares the plan with what is pending on the phone, and
 * cancels or schedules the difference. A part that fails is named in `failed` and does not hold up
 * the next; an error while the facts are read rejects the whole call.
 */
import { occurrences as coreOccurrences } from '@native/gelto-core-rn';
import type { Database } from '@/data/database';
import { readFirstName } from '@/data/first-name';
import { loadExplicitPreferences, resolvePreferences } from '@/data/preferences';
import { readScheduleSnapshot, type ScheduleSnapshot } from '@/features/medication';
import {
  type DigitStyle,
  directionOf,
  type Language,
  loadLanguage,
  type Translator,
  translatorFor,
} from '@/i18n';
import {
  FOLLOW_UP_MAX,
  type Occurrences,
  planFollowUps,
  planLateFollowUps,
  planReminders,
} from './plan/doses';
import {
  isMealReminderId,
  isNudgeReminderId,
  isRuleReminderId,
  nudgeGroupPrefix,
} from './plan/ids';
import {
  answeredMealReminders,
  answeredRuleReminders,
  type EatenMeal,
  isStaleMeal,
  latestMeals,
  planMealReminders,
  planNudgeReminders,
  planRuleReminders,
} from './plan/others';
import { diffReminders, isStaleDose, openDoseOf, planStillOwed } from './plan/pending';
import {
  computeNextDoseSurface,
  GENERIC_LABEL,
  planLiveActivity,
  widgetStrings,
} from './plan/surface';
import { OTHER_KIND_MIN, REMINDER_WINDOW, takeDistinct } from './plan/window';
import {
  resolveMealReminder,
  resolveNudgeReminder,
  resolveReminder,
  resolveRuleReminder,
  tellApart,
} from './plan/words';
import type { ReminderNotification, ReminderPlatform, ScheduledReminder } from './platform';
import { type ReminderSettings, readReminderSettings } from './settings';
import {
  readAnsweredNudgeGroups,
  readEatenMeals,
  readRegisteredMealReminders,
  readRegisteredNudges,
  readRegisteredRuleReminders,
} from './sources';

/**
 * `language` is a function so that each pass asks for the language of that moment. Left out,
 * `readSnapshot` and `occurrences` fall back to the stored schedule and the native module.
 */
export type ReplanContext = {
  platform: ReminderPlatform;
  language: () => Language;
  readSnapshot?: (db: Database) => ScheduleSnapshot;
  occurrences?: Occurrences;
};

/**
 * 'notifications' can stand in `failed` beside counts above zero: part of the plan was then
 * carried out.
 */
export type ReplanResult = {
  scheduled: number;
  cancelled: number;
  unchanged: number;
  failed: ('surface' | 'liveActivity' | 'notifications')[];
};

/** Computes everything anew from what is stored, and changes on the phone only what differs. */
export const replanWith = async (
  ctx: ReplanContext,
  db: Database,
  now: Date,
): Promise<ReplanResult> => {
  const { platform, readSnapshot = readScheduleSnapshot, occurrences = coreOccurrences } = ctx;
  const language = ctx.language();
  // A reminder in English is better than none.
  await loadLanguage(language).catch(() => {});
  // The language of this pass is laid over the stored preferences, so that the digits are resolved
  // for the language of the texts.
  const { digits } = resolvePreferences({ ...loadExplicitPreferences(db), language }, language);
  const facts: Facts = {
    ...platform,
    db,
    now,
    language,
    digits,
    t: translatorFor(language, digits),
    occurrences,
    snapshot: readSnapshot(db),
    settings: readReminderSettings(db),
  };
  const result: ReplanResult = { scheduled: 0, cancelled: 0, unchanged: 0, failed: [] };
  // The three jobs are async functions, so even an error thrown at their start arrives here as a
  // rejection.
  const section = (name: ReplanResult['failed'][number], work: Promise<void>) =>
    work.catch(() => result.failed.push(name));

  await section('surface', writeSurface(facts));
  await section('liveActivity', updateLiveActivity(facts));
  await section('notifications', updateNotifications(facts, result));
  return result;
};

type Facts = ReminderPlatform & {
  db: Database;
  now: Date;
  language: Language;
  digits: DigitStyle;
  t: Translator;
  occurrences: Occurrences;
  snapshot: ScheduleSnapshot;
  settings: ReminderSettings;
};

const writeSurface = async ({ surface, snapshot, now, occurrences, language, t }: Facts) =>
  surface.write({
    ...computeNextDoseSurface(snapshot, now, occurrences),
    language,
    direction: directionOf(language),
    strings: widgetStrings(t),
  });

const updateLiveActivity = async (facts: Facts) => {
  const { surface, snapshot, now, occurrences, settings, language } = facts;
  // Switched off or unsupported, the plan comes out as 'end', so an activity that is still showing
  // is ended by the next pass.
  const isEnabled = settings.liveActivity && surface.liveActivitySupported();
  const plan = planLiveActivity(snapshot, now, isEnabled, occurrences);
  if (plan.kind === 'end') return surface.endLiveActivity();
  const { title, due, generic } = widgetStrings(facts.t);
  const { key, next_dose_at } = plan;
  // GENERIC_LABEL is a marker, not a text. Here it is swapped for the translated word; the widget
  // gets the marker itself, with the strings beside it.
  const label = plan.label === GENERIC_LABEL ? generic : plan.label;
  return surface.showLiveActivity({ key, next_dose_at, label, title, due, language });
};

const updateNotifications = async (facts: Facts, result: ReplanResult) => {
  const { scheduler, db, snapshot, now, occurrences, t } = facts;
  // Has to come before `schedule`, since the scheduler puts the title kept from here on the dose
  // entries.
  await scheduler.prepare({ logDoseAction: t('reminders.action.logDose') });
  const plan = planAll(facts, await scheduler.listScheduled());
  const { pending, planned, answered, eaten, isWhole } = plan;
  const { cancel, schedule, unchanged } = diffReminders(pending, planned);
  // Cancelling goes first: should an id stand in both lists, the other order would take away the
  // new entry.
  if (cancel.length > 0) await scheduler.cancel(cancel);
  if (schedule.length > 0) await scheduler.schedule(schedule);

  await scheduler.dismissDelivered(
    (shown) => isStaleDose(shown, snapshot, now, occurrences) || isStaleMeal(shown, eaten),
  );
  // `answered` holds ids, the nudge groups give prefixes, and both are matched by how a shown id
  // begins.
  const prefixes = [...answered, ...readAnsweredNudgeGroups(db, now).map(nudgeGroupPrefix)];
  if (prefixes.length > 0) await scheduler.dismissDeliveredPrefixed(prefixes);

  // Reached only when all calls above went through. If one rejects, the counts stay 0, even if
  // some entries were already cancelled.
  Object.assign(result, { scheduled: schedule.length, cancelled: cancel.length, unchanged });
  if (!isWhole) result.failed.push('notifications');
};

/**
 * The kinds share one cap, each getting what those before it left, and a few at least. One that fails
 * costs the others nothing, and what is pending of it is left out of `pending`, so that it stays as it is.
 * `answered` are the ids of reminders that have nothing left to ask.
 */
const planAll = (facts: Facts, scheduled: readonly ScheduledReminder[]) => {
  const { db, now, language, t, snapshot } = facts;
  const capped: ReminderNotification[] = [];
  const answered: string[] = [];
  const eaten: EatenMeal[] = [];
  let owed: ReminderNotification[] = [];
  let pending = scheduled;
  let isWhole = true;

  // With 30 doses, meals may have 18. If they use 10, 8 would be left for nudges, so the minimum
  // of 14 applies. The total can therefore exceed REMINDER_WINDOW.
  const add = (
    plan: (limit: number) => ReminderNotification[],
    staysOnFailure: (reminder: ScheduledReminder) => boolean,
  ) => {
    try {
      // `plan` runs to its end before anything is pushed, so a kind that throws adds nothing to
      // `capped`. What it had already put into `answered` or `eaten` stays there.
      capped.push(...plan(Math.max(REMINDER_WINDOW - capped.length, OTHER_KIND_MIN)));
    } catch (error) {
      console.error('The reminders of one kind stay as they were', error);
      pending = pending.filter((reminder) => !staysOnFailure(reminder));
      isWhole = false;
    }
  };

  add(
    () => {
      const doses = planDoses(facts, scheduled);
      owed = doses.owed;
      // A plain assignment works only because doses are planned first; further down it would wipe
      // out a failure noted earlier.
      isWhole = doses.isWhole;
      return doses.ahead;
    },
    (reminder) => openDoseOf(reminder, snapshot) !== null,
  );
  add(
    (limit) => {
      // The order counts: the eaten meals decide which reminders are answered, and those are
      // handed to the planner. So far `answered` holds nothing but meals.
      const items = readRegisteredMealReminders(db);
      eaten.push(...latestMeals((day) => readEatenMeals(db, day), now));
      answered.push(...answeredMealReminders(items, eaten));
      return planMealReminders(items, now, limit, answered).map((meal) =>
        resolveMealReminder(meal, t, language),
      );
    },
    ({ id }) => isMealReminderId(id),
  );
  add(
    (limit) =>
      planNudgeReminders(readRegisteredNudges(db, now, language), now, limit).map((nudge) =>
        resolveNudgeReminder(nudge, language),
      ),
    ({ id }) => isNudgeReminderId(id),
  );
  add(
    (limit) => {
      const rules = readRegisteredRuleReminders(db);
      answered.push(...answeredRuleReminders(rules, now));
      return planRuleReminders(rules, now, limit).map((rule) =>
        resolveRuleReminder(rule, language),
      );
    },
    ({ id }) => isRuleReminderId(id),
  );
  // Owed doses stand outside the cap: they are not in `capped`, so they take no room from the
  // other kinds.
  return { pending, planned: [...owed, ...capped], answered, eaten, isWhole };
};

const planDoses = (facts: Facts, scheduled: readonly ScheduledReminder[]) => {
  const { db, snapshot, now, occurrences, language, digits, t, settings } = facts;
  const { followUp, timeSensitive } = settings;
  const { reminders, uncalculated } = planReminders(snapshot, now, REMINDER_WINDOW, occurrences);
  // Follow-ups come on top of the window: `planReminders` alone is held to REMINDER_WINDOW, and a
  // maximum of 0 stands for follow-ups switched off.
  const ahead = [...reminders, ...planFollowUps(reminders, now, followUp ? FOLLOW_UP_MAX : 0)];
  const owed = [
    ...planStillOwed(scheduled, { snapshot, now, followUp, uncalculated, occurrences }),
    ...(followUp ? planLateFollowUps(snapshot, now, occurrences) : []),
  ];

  const words = { person: readFirstName(db), digits };
  const resolve = (all: typeof ahead) =>
    tellApart(all, words, t).map((reminder) =>
      resolveReminder(reminder, t, language, timeSensitive, words),
    );
  // The limit is the full length, so `takeDistinct` only drops repeated ids. A dose found by both
  // planners keeps the entry of `planStillOwed`, which is listed first. Items that could not be
  // calculated make the plan incomplete without stopping the rest.
  return {
    ahead: resolve(ahead),
    owed: resolve(takeDistinct(owed, owed.length)),
    isWhole: uncalculated.length === 0,
  };
};
