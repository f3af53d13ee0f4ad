import type { RouteName } from '@/ui/navigation';

/** The numbered screens of the first run, in their order. */
export const JOURNEY_STEPS = [
  'OnboardingPromise',
  'OnboardingKnowYou',
  'OnboardingPrescribed',
  'OnboardingSchedule',
  'OnboardingSex',
  'OnboardingHeight',
  'OnboardingWeight',
  'OnboardingGoal',
] as const satisfies RouteName[];

export type JourneyStep = (typeof JOURNEY_STEPS)[number];
