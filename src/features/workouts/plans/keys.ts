import type { DayKey } from '@/platform/time';
import type { SessionSource } from '@/ui/navigation';
import type { CoachSharing } from '../coach/store';
import type { WorkoutSettings } from '../training/settings';
import type { PlanOptions } from './request';

/** `on`: signed in, and the consent is held. */
export type CoachKey = CoachSharing & { on: boolean };

/** All that a plan depends on besides what is asked for. */
export type PlanCircumstances = {
  language: string;
  settings: WorkoutSettings | null;
  day: DayKey;
  coach: CoachKey;
};

/** The one key of a plan, so that card, preview and start all mean the same plan. */
export const planQueryKey = (
  source: SessionSource,
  { exclude = [], ...options }: PlanOptions,
  { language, settings, day, coach }: PlanCircumstances,
) =>
  [
    'workouts',
    'session-plan',
    source,
    { ...options, exclude },
    language,
    source.kind === 'today' ? coach : null,
    settings,
    day,
  ] as const;
