/*
 * Receives care actions, stores them as flags of a day, and works out streaks and badges from the
 * stored days. A changed day leads straight to `evaluate`, which compares the days with the badge
 * definitions, stores new awards and may add them to the celebration in the observable state.
 * Reads go through caches tied to the state's `revision`, so whatever alters days, definitions or
 * awards has to move that number. Sync steers the service from outside: it marks a pull as
 * unfinished, and after completion calls `syncCompleted`, whose steps depend on their order. A
 * preview mode for developers swaps in draft badges and keeps their awards in memory.
 */
import { onLocalDataCleared } from '@/data/account';
import { type CareActionDetail, type CareActionKind, onCareAction } from '@/data/care-actions';
import type { Database } from '@/data/database';
import type { Fetch } from '@/data/http';
import { orElse, resultOf } from '@/data/or-else';
import type { RefreshStatus } from '@/data/released-document';
import { createTableSyncStore, type SyncStore, type WriteContext } from '@/data/sync';
import { createWriter, type Revised, type ServiceOptions } from '@/data/writer';
import { reachesGoal, readNutritionSettings, readWaterTotalForDay } from '@/features/hydration';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type DayKey, dayOf, type Timers } from '@/platform/time';
import {
  type BadgeRecord,
  parseDraftSeed,
  readCachedBadgeCatalog,
  refreshBadgeCatalog,
} from './catalog';
import {
  ACTIVITY_DAYS,
  type ActivityDay,
  type ActivityFlag,
  BADGE_AWARDS,
  type BadgeAward,
  flagsForCareAction,
} from './records';
import * as rules from './rules';
import * as store from './store';

/** The key grows with every badge that joins it. */
export type BadgeCelebration = { key: number; badgeIds: string[] };

/**
 * The caches look at `revision` alone. Switching `previewDrafts` therefore needs a new revision as
 * well, or the old definitions would stay.
 */
export type GamificationState = Revised & {
  celebration: BadgeCelebration | null;
  previewDrafts: boolean;
};

/**
 * Turns what is logged into the flags of a day, and the days into streaks and badges. None of its
 * operations fails. Days, definitions and awards are read once for each revision.
 */
export type GamificationService = {
  readonly db: Database;
  readonly store: ObservableStore<GamificationState>;
  readonly syncStores: readonly SyncStore[];
  /**
   * Without a usable `instant` the clock's time counts. A `localDate` in the detail takes
   * precedence over the day of the instant.
   */
  recordCareAction: (kind: CareActionKind, instant?: Date, detail?: CareActionDetail) => void;
  /** Flags today when its water already reaches a goal that has changed. */
  recheckWaterGoal: () => void;
  /** Flags the days of the whole history, if that is due. True when a day changed. */
  backfill: (options?: { afterSync?: boolean }) => Promise<boolean>;
  /** Awards what the days have earned, and answers with the new badges. */
  evaluate: (options: { celebrate: boolean }) => string[];
  /**
   * Only leaves a mark in the database. The work itself is done by the `syncCompleted` that
   * follows, also after a restart.
   */
  backfillAfterNextSync: () => void;
  /**
   * In the middle of a pull a day can be here while its award is not, and awarding it anew would
   * overwrite its date on every device. Nothing is evaluated then, also after a restart.
   */
  setPullUnfinished: (isUnfinished: boolean) => void;
  /** After a completed sync: what other devices' days earn is stored without a celebration. */
  syncCompleted: () => Promise<void>;
  /** Records every care action until the answer is called. */
  listen: () => () => void;
  /**
   * True for a cached catalogue even if it holds no badges, which an empty `definitions` cannot
   * tell apart from having none cached.
   */
  hasCatalog: () => boolean;
  refreshCatalog: (force?: boolean) => Promise<RefreshStatus>;
  activityDays: () => readonly ActivityDay[];
  definitions: () => readonly BadgeRecord[];
  awards: () => readonly BadgeAward[];
  unlocks: () => rules.Unlocks;
  streak: () => rules.StreakSummary | null;
  /** An older key leaves a newer celebration in place. */
  acknowledgeCelebration: (key: number) => void;
  readonly devTools: boolean;
  setPreviewDrafts: (isOn: boolean) => void;
};

/**
 * The clock, the rules, the hour and the deferral can all be replaced, which lets a caller run the
 * service with fixed times and results.
 */
type Options = ServiceOptions & {
  fetch: Fetch;
  apiBaseUrl: string;
  timers?: Timers;
  streaks?: typeof rules.gamificationStreaks;
  badges?: typeof rules.gamificationBadges;
  localHour?: (instant: Date) => number;
  defer?: (work: () => void) => void;
  /** Allows the preview of badges that are not released, from `loadDrafts`. */
  devTools?: boolean;
  loadDrafts?: () => unknown;
};

export const createGamificationService = (options: Options): GamificationService => {
  const {
    db,
    clock,
    streaks = rules.gamificationStreaks,
    badges = rules.gamificationBadges,
    localHour = (instant) => instant.getHours(),
    defer = queueMicrotask,
    devTools = false,
  } = options;
  // Without `devTools` the stored switch is not even read, so a preview left on has no effect
  // there.
  const state = createObservableStore<GamificationState>({
    revision: 0,
    celebration: null,
    previewDrafts: devTools && orElse(false, () => store.readPreviewDrafts(db)),
  });
  const { changed, writeIfChanged } = createWriter(options, state);
  // Asked anew at each use, since the service can live on past midnight.
  const today = () => dayOf(clock());
  const isPreview = () => state.getState().previewDrafts;
  // Serves as the key of the next celebration. It only rises, so an acknowledgement can tell the
  // celebration it saw from a later one.
  let celebrations = 0;
  let celebratedSince = today();
  // Lives in memory only, so preview awards are gone after a restart and are never written to the
  // awards table.
  let previewAwards: BadgeAward[] = [];

  // Wraps a read so that it runs once for each revision. At revision 4 the first call reads and
  // later calls get the same array; when the revision becomes 5 the next call reads again. A read
  // that throws leaves `kept` as it was, so the caller gets an empty list and the next call tries
  // again. Callers share the array and must not change it.
  const perRevision = <Entry>(read: () => Entry[]) => {
    let kept: { revision: number; entries: Entry[] } | null = null;
    return () =>
      orElse([], () => {
        const { revision } = state.getState();
        if (kept?.revision !== revision) kept = { revision, entries: read() };
        return kept.entries;
      });
  };
  const activityDays = perRevision(() => store.readActivityDays(db));
  const definitions = perRevision(() =>
    isPreview()
      ? parseDraftSeed(options.loadDrafts?.())
      : (readCachedBadgeCatalog(db)?.records ?? []),
  );
  // In preview the awards held in memory follow the stored ones, and a stored award wins over a
  // preview award of the same badge. They have to be in this list, because `evaluate` uses it to
  // know what is already awarded.
  const awards = perRevision(() => {
    const stored = store.readBadgeAwards(db);
    const isNew = ({ badgeId }: BadgeAward) => !stored.some((each) => each.badgeId === badgeId);
    return isPreview() ? [...stored, ...previewAwards.filter(isNew)] : stored;
  });
  const awardedIds = () => awards().map(({ badgeId }) => badgeId);

  // Null stands for "nothing added", and `award` turns it back into an empty list.
  const storeAwards = writeIfChanged((context, ids: string[]) => {
    const added = db.transaction(() => store.addBadgeAwards(context, ids, today()));
    return added.length > 0 ? added : null;
  });
  // A preview award touches no table, so `changed` is called by hand here; otherwise the cached
  // awards would lack it and the next evaluation would award it again.
  const award = (ids: string[]): string[] => {
    if (!isPreview()) return storeAwards(ids) ?? [];
    previewAwards.push(...ids.map((badgeId) => ({ badgeId, awardedOn: today() })));
    changed();
    return ids;
  };
  const evaluate: GamificationService['evaluate'] = ({ celebrate }) =>
    orElse([], () => {
      // Without definitions nothing can be earned, and during an unfinished pull the awards may be
      // incomplete. Both cases answer with an empty list before any rule runs.
      if (definitions().length === 0 || store.isPullUnfinished(db)) return [];
      const earned = resultOf(badges(activityDays(), definitions(), awardedIds()));
      const ids = rules.cleanNewAwards(earned, definitions(), awardedIds());
      const added = ids.length > 0 ? award(ids) : [];
      // New badges join a celebration that is still open, under a new key. If key 3 holds badge A
      // and B is earned, the state becomes key 4 with A and B, and acknowledging key 3 no longer
      // closes it.
      if (celebrate && added.length > 0) {
        celebrations += 1;
        const { celebration } = state.getState();
        // Set only when a celebration begins, so badges that join it later do not move the day
        // that `dropOldNews` compares with.
        if (!celebration) celebratedSince = today();
        const badgeIds = [...new Set([...(celebration?.badgeIds ?? []), ...added])];
        state.setState({ celebration: { key: celebrations, badgeIds } });
      }
      return added;
    });

  /** On a new phone, the welcome journey earns anew what its account has had for long. */
  const dropOldNews = () => {
    // Compares the awards as they stand after a sync with the day the celebration began. If it
    // began on the 10th and the pull brought the same badge with a date of the 2nd, that badge
    // leaves the celebration. Day keys sort as text in the order of time, so `<` is enough.
    const { celebration } = state.getState();
    if (!celebration) return;
    const old = awards().flatMap((each) => (each.awardedOn < celebratedSince ? each.badgeId : []));
    const badgeIds = celebration.badgeIds.filter((id) => !old.includes(id));
    // Nothing was old, so the state stays untouched and its subscribers are not woken.
    if (badgeIds.length === celebration.badgeIds.length) return;
    state.setState({ celebration: badgeIds.length > 0 ? { ...celebration, badgeIds } : null });
  };

  // The way for all changes to days: write first, then evaluate, so the rules see the new days. A
  // failed write counts as no change and evaluates nothing.
  const changeDays = (change: (context: WriteContext) => boolean): boolean => {
    const hasChanged = orElse(false, writeIfChanged(change));
    if (hasChanged) evaluate({ celebrate: true });
    return hasChanged;
  };
  const addFlags = (day: DayKey, flags: ActivityFlag[]) =>
    changeDays((context) => db.transaction(() => store.addActivityFlags(context, day, flags)));
  const waterGoalMl = () => orElse(null, () => readNutritionSettings(db).waterGoalMl);
  const isWaterGoalMet = (day: DayKey) =>
    orElse(false, () => reachesGoal(readWaterTotalForDay(db, day), waterGoalMl()));

  const recordCareAction: GamificationService['recordCareAction'] = (kind, given, detail = {}) => {
    // An invalid date would yield no usable day or hour, so the clock replaces it.
    const instant = given && !Number.isNaN(given.getTime()) ? given : clock();
    const day = detail.localDate ?? dayOf(instant);
    // An entry without a time of day passes null for the hour, since the hour of `instant` would
    // say nothing about it.
    const flags = flagsForCareAction(kind, detail.timed === false ? null : localHour(instant));
    // The goal is checked for the day of the entry, which may be in the past. The total is read
    // from the database, so the drink has to be stored before this runs.
    if (kind === 'water' && isWaterGoalMet(day)) flags.push('water_goal');
    addFlags(day, flags);
  };

  const recheckWaterGoal = () => {
    const flags = orElse(undefined, () => store.readActivityDay(db, today())?.flags);
    // A day without any water flag is left alone, and a day that has the goal flag needs no second
    // one. A missing day gives undefined here and also ends the matter.
    const isOpen = flags?.has('water') && !flags.has('water_goal');
    if (isOpen && isWaterGoalMet(today())) addFlags(today(), ['water_goal']);
  };

  const backfill: GamificationService['backfill'] = async ({ afterSync = false } = {}) => {
    // A pending backfill that waits for a sync is due only when called with `afterSync`; one that
    // does not wait is due in either case.
    const isDue = () =>
      orElse(
        false,
        () => store.isBackfillPending(db) && (afterSync || !store.isBackfillWaitingForSync(db)),
      );
    // The code is loaded only when there is work for it. If loading fails, the pending mark stays
    // and a later call can try again.
    const code = isDue() ? await import('./backfill').catch(() => null) : null;
    // The account can change while the code is on its way.
    if (!code || !isDue()) return false;
    return changeDays((context) => code.fillActivityDays(context, localHour, waterGoalMl()));
  };

  return {
    db,
    store: state,
    syncStores: [ACTIVITY_DAYS, BADGE_AWARDS].map((spec) => ({
      ...createTableSyncStore(spec, changed),
      // Nobody enters these: they are worked out of the entries.
      countEntries: () => 0,
      countUnsent: () => 0,
    })),
    recordCareAction,
    recheckWaterGoal,
    backfill,
    evaluate,
    backfillAfterNextSync: () => orElse(undefined, () => store.markBackfillAfterSync(db)),
    setPullUnfinished: (isUnfinished) =>
      orElse(undefined, () => store.writePullUnfinished(db, isUnfinished)),
    // The order matters. Old badges leave the celebration first; then the pulled days are
    // evaluated silently. Had the backfill come earlier, its own evaluation, which celebrates,
    // would have announced what other devices' days had earned.
    syncCompleted: async () => {
      dropOldNews();
      evaluate({ celebrate: false });
      await backfill({ afterSync: true });
      // The drinks of two devices can reach the goal only together.
      recheckWaterGoal();
    },
    listen: () => {
      const stopRecording = onCareAction((kind, detail) => {
        // The time is fixed before the work is deferred, so a late run cannot move an action into
        // the next hour or day.
        const instant = detail?.at ? new Date(detail.at) : clock();
        defer(() => recordCareAction(kind, instant, detail));
      });
      // `changed` comes last, so the caches are read anew only after the preview awards and the
      // celebration are gone.
      const stopClearing = onLocalDataCleared(() => {
        previewAwards = [];
        state.setState({ celebration: null });
        changed();
      });
      return () => {
        stopRecording();
        stopClearing();
      };
    },
    hasCatalog: () => orElse(false, () => readCachedBadgeCatalog(db) !== null),
    refreshCatalog: async (force) => {
      const status = await refreshBadgeCatalog(
        { ...options, baseUrl: options.apiBaseUrl },
        force,
      ).catch(() => 'unavailable' as const);
      // Only these two answers touch the definitions here. Days logged long ago may already
      // satisfy a new badge, hence the evaluation straight after.
      if (status === 'updated' || status === 'absent') {
        changed();
        evaluate({ celebrate: true });
      }
      return status;
    },
    activityDays,
    definitions,
    awards,
    unlocks: () => rules.unlocksFor(definitions(), awardedIds()),
    streak: () =>
      orElse(null, () => {
        const counted = rules.streakWindow(activityDays(), today());
        const result = resultOf(streaks(counted.days, counted.today));
        const known = orElse({ longest: 0, weeklyLongest: 0 }, () => store.readBestStreaks(db));
        const { summary, best } = rules.withBestStreaks(result, known);
        // Written only when one of the two bests has risen, so asking for the streak usually costs
        // no write. A failed write still leaves the summary to be returned.
        if (best.longest > known.longest || best.weeklyLongest > known.weeklyLongest) {
          orElse(undefined, () => store.writeBestStreaks(db, best));
        }
        return summary;
      }),
    acknowledgeCelebration: (key) => {
      if (state.getState().celebration?.key === key) state.setState({ celebration: null });
    },
    devTools,
    // The mode is set before `changed`, so that nobody can cache the old mode's definitions under
    // the new revision. Switching on evaluates at once, which can celebrate drafts; switching off
    // has nothing to award.
    setPreviewDrafts: (isOn) => {
      if (!devTools || isOn === isPreview()) return;
      orElse(undefined, () => store.writePreviewDrafts(db, isOn));
      state.setState({ previewDrafts: isOn });
      changed();
      if (isOn) evaluate({ celebrate: true });
    },
  };
};
