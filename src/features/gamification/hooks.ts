import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { useNow, usePreferences, useRevision, useServices } from '@/app/services';
import { weekStart } from '@/i18n';
import { dayOf, daysFrom } from '@/platform/time';
import type { BadgeRecord } from './catalog';
import { type BadgeList, badgeListOf, streakChip } from './rules';
import type { GamificationService } from './service';

/** `key` is 0 while there is nothing to show. */
export type CelebrationSheetState = { key: number; badges: BadgeRecord[]; close: () => void };

export const useGamification = (): GamificationService => useServices().gamification;

/** Oldest first. The same list for all who show it, until the revision moves. */
export const useActivityDays = () => useRevised().activityDays();

export const useBadgeList = (): BadgeList => {
  const service = useRevised();
  const definitions = service.definitions();
  const awards = service.awards();
  return useMemo(() => badgeListOf(definitions, awards), [definitions, awards]);
};

export const useDefinitionsById = (): Map<string, BadgeRecord> => {
  const definitions = useRevised().definitions();
  return useMemo(() => new Map(definitions.map((badge) => [badge.id, badge])), [definitions]);
};

export const useStreakSummary = () => {
  const service = useGamification();
  const revision = useRevision(service);
  const today = dayOf(useNow());
  // biome-ignore lint/correctness/useExhaustiveDependencies: the streak follows the days and the date
  return useMemo(() => service.streak(), [service, revision, today]);
};

export const useStreakChip = () => streakChip(useStreakSummary());

export const useUnlocks = () => useRevised().unlocks();

/** Today, and the seven days of its week in the person's calendar. */
export const useThisWeek = () => {
  const today = dayOf(useNow());
  return { today, week: daysFrom(weekStart(today, usePreferences().calendar), 7) };
};

/** While it is not enabled, a celebration waits. */
export const useBadgeCelebration = (isEnabled: boolean): CelebrationSheetState => {
  const { store, acknowledgeCelebration } = useGamification();
  const pending = useStore(store, ({ celebration }) => (isEnabled ? celebration : null));
  const byId = useDefinitionsById();
  const badges = useMemo(
    () => pending?.badgeIds.flatMap((id) => byId.get(id) ?? []) ?? [],
    [pending, byId],
  );
  useEffect(() => {
    if (pending && badges.length === 0) acknowledgeCelebration(pending.key);
  }, [pending, badges, acknowledgeCelebration]);
  const key = pending && badges.length > 0 ? pending.key : 0;
  return { key, badges, close: () => acknowledgeCelebration(key) };
};

const useRevised = (): GamificationService => {
  const service = useGamification();
  useRevision(service);
  return service;
};
