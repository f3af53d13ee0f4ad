import { onCareAction } from '@/data/care-actions';
import type { IdGenerator } from '@/data/ids';
import type { PreferencesService } from '@/data/preferences';
import type { SessionManager } from '@/data/session';
import type { SyncScheduler } from '@/data/sync';
import { onMealRemindersChanged, readMealReminders } from '@/features/hydration';
import { currentDay } from '@/features/nudges/plan/day';
import type { NudgeKind } from '@/features/nudges/settings';
import { createNudgeSource } from '@/features/nudges/source';
import { readMealMomentsOn } from '@/features/nutrition';
import { createPushApi } from '@/features/push/api';
import { createNativePushDevice } from '@/features/push/device';
import { createPushMessages } from '@/features/push/messages';
import type { ConditionKind } from '@/features/push/rules';
import { createNativeReminderPlatform } from '@/features/reminders/scheduler';
import {
  registerMealReminders,
  registerNudgeReminders,
  registerRuleReminders,
} from '@/features/reminders/sources';
import { startReminders } from '@/features/reminders/start';
import type { NotificationService } from '@/platform/notifications';
import type { ObservableStore } from '@/platform/observable';
import { clockMinutes, dayOf, instantOn, type Timers } from '@/platform/time';
import { deviceTimeZone } from '@/platform/time-zone';
import type { AuthState, ShellState } from '../services/state';
import type { AppDeps, ReminderDevice } from './deps';
import type { FeatureServices } from './features';
import { readLastDone } from './readers';

export type ReminderServices = Pick<
  FeatureServices,
  'body' | 'gamification' | 'nudges' | 'push'
> & {
  newId: IdGenerator;
  timers: Timers;
  preferences: PreferencesService;
  session: SessionManager;
  sync: SyncScheduler;
  authStore: ObservableStore<AuthState>;
  shellStore: ObservableStore<ShellState>;
};

/** Whoever has switched off Zizu's nudges about something is not reminded of it by the server either. */
const NUDGE_ABOUT: Partial<Record<ConditionKind, NudgeKind>> = {
  water: 'water',
  food: 'meals',
  weight: 'weight',
};

type Loaded = ReminderDevice & { notifications: NotificationService; wasCleared: boolean };

/** The planner with its three sources, and the server's messages. The answer ends them. */
export const runReminders = (
  { db, clock, config, ...deps }: AppDeps,
  {
    body,
    gamification,
    nudges,
    push,
    newId,
    timers,
    preferences,
    session,
    sync,
    authStore,
    shellStore,
  }: ReminderServices,
  { notifications, appState, secureStore, wasCleared }: Loaded,
): (() => void) => {
  const effective = () => preferences.store.getState().effective;
  const language = () => effective().language;
  const platform = createNativeReminderPlatform(notifications, deps.links);
  const messages = createPushMessages({
    service: push,
    db,
    clock,
    timers,
    newId,
    randomBytes: deps.randomBytes,
    secureStore,
    api: createPushApi({ fetch: deps.fetch, baseUrl: config.apiBaseUrl, timers }),
    device: createNativePushDevice(notifications),
    platform: deps.platform,
    appVersion: config.appVersion,
    language,
    timezone: deviceTimeZone,
    permission: notifications.permission,
    userId: () => session.current()?.userId ?? null,
    accessToken: session.accessToken,
    lastDone: (kind) => readLastDone(db, kind, clock()),
    wantedOf: (rules) => {
      const facts = nudges.facts(clock());
      return rules.filter(({ kind, time }) => {
        const nudge = NUDGE_ABOUT[kind];
        const at = instantOn(dayOf(clock()), clockMinutes(time) ?? 0);
        // Whoever works at night sleeps at noon.
        const isAsleep = at >= currentDay({ ...facts, now: at }).bed;
        return !isAsleep && (nudge === undefined || facts.settings[nudge]);
      });
    },
    openLink: platform.openUrl,
  });
  // Before the stored session is read, the server would be told that nobody is signed in.
  const startMessages = () => authStore.getState().status !== 'loading' && messages.start();
  startMessages();

  /** Before the journey's end, and once the account is deleted, there is nobody to ask how they are. */
  const ifOnboarded =
    <Args extends unknown[], Each>(read: (...args: Args) => readonly Each[]) =>
    (...args: Args): readonly Each[] =>
      shellStore.getState().onboarded ? read(...args) : [];
  const nudgeSource = createNudgeSource(nudges, () => effective().digits);
  const sources = [
    registerMealReminders(
      { times: readMealReminders, eaten: readMealMomentsOn },
      // The nudges tell of what is eaten.
      onMealRemindersChanged,
    ),
    registerNudgeReminders(
      { read: ifOnboarded(nudgeSource.read), answered: ifOnboarded(nudgeSource.answered) },
      nudges.onChanged,
    ),
    registerRuleReminders(ifOnboarded(messages.readRules), messages.onRulesChanged),
  ];
  const stops = [
    startReminders({
      db,
      clock,
      timers,
      platform,
      appState,
      sync: () => void sync.request('foreground'),
      language,
      subscribeLanguage: (listener) =>
        preferences.store.subscribe((now, before) => {
          const { language: spoken, digits } = now.effective;
          const isSame = spoken === before.effective.language && digits === before.effective.digits;
          if (!isSame) listener();
        }),
      wasCleared,
    }),
    ...sources,
    authStore.subscribe(startMessages),
    shellStore.subscribe(messages.activityChanged),
    session.subscribe(messages.accountChanged),
    onCareAction(messages.activityChanged),
    // The day is flagged a moment after its entry, or comes from another device.
    gamification.store.subscribe(messages.activityChanged),
    // A scan that is deleted is no care action, yet a rule may ask for one again.
    body.store.subscribe(messages.activityChanged),
    appState.onActive(messages.foreground),
    messages.dispose,
  ];
  return () => {
    for (const stop of stops) stop();
  };
};
