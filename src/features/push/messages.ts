import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import { afterCommit, createSignal } from '@/data/signal';
import type { PlannableRule } from '@/features/reminders';
import type { Language } from '@/i18n';
import { messageLink } from '@/platform/links/inside';
import type { PermissionWord } from '@/platform/notifications';
import { oneAtATime } from '@/platform/one-at-a-time';
import {
  addDays,
  type Clock,
  DAY_MS,
  type DayKey,
  dayOf,
  HOUR_MS,
  type TimerHandle,
  type Timers,
} from '@/platform/time';
import type { PushApi } from './api';
import type { PushDevice } from './device';
import {
  ensureInstallation,
  type IdentityOptions,
  type InstallationPayload,
  type PushInstallation,
  registrationFingerprint,
  safeAppVersion,
  safeTimezone,
  shouldRegister,
} from './installation';
import { type ConditionKind, type PushRule, parseRulesFeed, plannableRules } from './rules';
import type { PushService } from './service';
import { KEYS, readLastRegistration, readMessagesEnabled, readStored, writeStored } from './store';

export const START_DELAY_MS = 5000;
export const RULES_MAX_AGE_MS = HOUR_MS;

/** Keeps the server told of this installation, and the planner of the server's rules. Nothing fails. */
export type PushMessages = {
  start: () => void;
  foreground: () => void;
  accountChanged: () => void;
  /** Something was logged, so a rule may no longer apply. */
  activityChanged: () => void;
  readRules: (db: Database) => PlannableRule[];
  onRulesChanged: (listener: () => void) => () => void;
  dispose: () => void;
};

export type PushOptions = IdentityOptions & {
  service: PushService;
  clock: Clock;
  timers: Timers;
  api: PushApi;
  device: PushDevice;
  platform: InstallationPayload['platform'];
  appVersion: string;
  language: () => Language;
  timezone: () => string;
  permission: () => Promise<PermissionWord>;
  userId: () => string | null;
  accessToken: () => Promise<string | null>;
  lastDone: (kind: Exclude<ConditionKind, 'app_open'>) => DayKey | null;
  /** Leaves out those of which the person wants no reminder. */
  wantedOf: (rules: readonly PushRule[]) => PushRule[];
  openLink: (link: string) => Promise<void>;
};

export const createPushMessages = (options: PushOptions): PushMessages => {
  const { db, clock, timers, service, device } = options;
  const rulesChanged = createSignal();
  let stops: (() => void)[] | null = null;
  let delay: TimerHandle;
  let isReady = false;

  // Also before it is ready, when it only makes the identity: two at once would make two.
  const register = oneAtATime(async () => {
    const installation = await ensureInstallation(options);
    if (isReady) await registerOnce(options, installation);
  });

  const askServer = () => {
    if (!isReady) return;
    void register();
    refreshRules(options).then(
      (isNew) => isNew && rulesChanged.emit(),
      () => {},
    );
  };

  const markOpened = () => {
    const today = dayOf(clock());
    if (getLocal(db, KEYS.lastOpenDate) === today) return;
    setLocal(db, KEYS.lastOpenDate, today);
    rulesChanged.emit();
  };

  const registerWhenReady = () => {
    if (isReady) void register();
  };

  return {
    start: () => {
      if (stops) return;
      stops = [
        device.onOpened((link) => options.openLink(messageLink(link)).catch(() => {})),
        device.onToken(registerWhenReady),
        service.store.subscribe(() => {
          rulesChanged.emit();
          askServer();
        }),
      ];
      void register();
      afterCommit(markOpened);
      delay = timers.set(() => {
        isReady = true;
        askServer();
      }, START_DELAY_MS);
    },
    foreground: () => {
      afterCommit(markOpened);
      askServer();
    },
    accountChanged: registerWhenReady,
    activityChanged: () => rulesChanged.emit(),
    readRules: () => readRules(options),
    onRulesChanged: rulesChanged.on,
    dispose: () => {
      timers.clear(delay);
      isReady = false;
      for (const stop of stops ?? []) stop();
      stops = null;
    },
  };
};

const registerOnce = async (options: PushOptions, installation: PushInstallation) => {
  const { db, clock, api } = options;
  const payload: InstallationPayload = {
    platform: options.platform,
    push_token: options.device.getToken(),
    notifications_allowed: (await options.permission()) === 'granted',
    messages_enabled: readMessagesEnabled(db),
    language: options.language(),
    timezone: safeTimezone(options.timezone()),
    app_version: safeAppVersion(options.appVersion),
  };
  const userId = options.userId();
  const fingerprint = registrationFingerprint(payload, userId);
  const atMs = clock().getTime();
  const last = readLastRegistration(db);
  // The server hears of an installation only once that can be sent something.
  if (!last && !(payload.notifications_allowed && payload.messages_enabled)) return;
  if (!shouldRegister(last, fingerprint, atMs)) return;

  const token = userId === null ? null : await options.accessToken();
  const result = await api.register(installation, payload, token);
  if (result === 'ok') {
    // Without a token the server has not learnt whose it is: an empty fingerprint tries again.
    const isComplete = userId === null || token !== null;
    writeStored(db, 'registration', { fingerprint: isComplete ? fingerprint : '', atMs });
  } else if (result === 'unauthorized' && token !== null && last) {
    writeStored(db, 'registration', { ...last, fingerprint: '' });
  }
};

/** Answers whether the rules are of another version now. */
const refreshRules = async ({ db, clock, api }: PushOptions): Promise<boolean> => {
  if (!readMessagesEnabled(db)) return false;
  const cached = readCachedRules(db);
  const age = clock().getTime() - (cached?.fetchedAtMs ?? Number.NaN);
  if (age >= 0 && age < RULES_MAX_AGE_MS) return false;
  const result = await api.rules(cached?.etag ?? null);
  const fetchedAtMs = clock().getTime();
  if (result.kind === 'not_modified' && cached)
    writeStored(db, 'rules', { ...readStored(db, 'rules'), fetchedAtMs });
  if (result.kind !== 'updated') return false;
  // As it came: its tag stands for all of it, also for what only a later version of this code reads.
  const { document, etag } = result;
  writeStored(db, 'rules', { document, etag, fetchedAtMs });
  return parseRulesFeed(document)?.version !== cached?.feed.version;
};

const readCachedRules = (db: Database) => {
  const { document, etag, fetchedAtMs } = readStored(db, 'rules');
  const feed = parseRulesFeed(document);
  if (!feed || typeof fetchedAtMs !== 'number') return null;
  return { feed, etag: typeof etag === 'string' ? etag : null, fetchedAtMs };
};

const readRules = (options: PushOptions): PlannableRule[] => {
  const { db, clock, language, lastDone, wantedOf } = options;
  const cached = readMessagesEnabled(db) ? readCachedRules(db) : null;
  if (!cached) return [];
  const installed = new Date(getLocal(db, 'installed_at') ?? '');
  // A clock that stood ahead at the first start would keep every rule silent until then.
  const isKnown = installed.getTime() <= clock().getTime() + DAY_MS;
  const floor = isKnown ? addDays(dayOf(installed), -1) : null;
  const dateOf = (kind: ConditionKind) =>
    kind === 'app_open' ? getLocal(db, KEYS.lastOpenDate) : lastDone(kind);
  return plannableRules(wantedOf(cached.feed.rules), language(), dateOf, floor);
};
