import type { DoseMarker } from '@/features/medication';
import { DAY_MS } from '@/platform/time';
import type { Checkin, Mood } from './records';
import { SYMPTOM_KEYS, type SymptomKey } from './scores';

export const LANE_RANGES = ['d7', 'd30', 'd90'] as const;

export type LaneRange = (typeof LANE_RANGES)[number];

export type LaneWindow = { from: Date; to: Date };

/** `position` runs from 0 at the window's start to 1 at its end. */
type LanePoint = { position: number };

export type MoodPoint = LanePoint & { mood: Mood };

export type ScorePoint = LanePoint & { value: number };

export type SymptomLane = { id: string } & (
  | { kind: 'mood'; points: MoodPoint[] }
  | { kind: 'symptom'; key: SymptomKey; points: ScorePoint[] }
  | { kind: 'custom'; customId: string; points: ScorePoint[] }
);

export const laneWindow = (range: LaneRange, now: Date): LaneWindow => ({
  from: new Date(now.getTime() - RANGE_DAYS[range] * DAY_MS),
  to: now,
});

/** The mood first, also without points; then what was rated in the window. */
export const buildLanes = (
  checkins: readonly Checkin[],
  window: LaneWindow,
  customIds: readonly string[],
): SymptomLane[] => {
  const placed = checkins
    .map((checkin) => ({ ...checkin, position: positionIn(window, checkin.loggedAt) }))
    .filter(({ position }) => isInside(position))
    .sort((a, b) => a.position - b.position);
  const pointsOf = (scoreOf: (checkin: Checkin) => number | undefined): ScorePoint[] =>
    placed.flatMap((checkin) => {
      const value = scoreOf(checkin);
      return value === undefined ? [] : [{ position: checkin.position, value }];
    });
  const rated: SymptomLane[] = [
    ...SYMPTOM_KEYS.map((key) => ({
      kind: 'symptom' as const,
      id: `symptom:${key}`,
      key,
      points: pointsOf(({ scores }) => scores[key]),
    })),
    ...customIds.map((customId) => ({
      kind: 'custom' as const,
      id: `custom:${customId}`,
      customId,
      points: pointsOf(
        ({ customScores }) => customScores.find(({ symptomId }) => symptomId === customId)?.score,
      ),
    })),
  ];
  const moods = placed.flatMap(({ position, mood }) => (mood ? [{ position, mood }] : []));
  return [
    { kind: 'mood', id: 'mood', points: moods },
    ...rated.filter(({ points }) => points.length > 0),
  ];
};

export const dosePositions = (doses: readonly DoseMarker[], window: LaneWindow): number[] =>
  doses
    .map(({ at }) => positionIn(window, at))
    .filter(isInside)
    .sort((a, b) => a - b);

const RANGE_DAYS: Record<LaneRange, number> = { d7: 7, d30: 30, d90: 90 };

const positionIn = ({ from, to }: LaneWindow, at: string): number =>
  (Date.parse(at) - from.getTime()) / Math.max(1, to.getTime() - from.getTime());

const isInside = (position: number): boolean => position >= 0 && position <= 1;
