import { type Navigation, type RouteName, useHasRoute } from '@/ui/navigation';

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

/** What follows the medication. These screens are given nothing, so any of them can be left out. */
const REST = [
  'OnboardingSex',
  'OnboardingHeight',
  'OnboardingWeight',
  'OnboardingGoal',
  'OnboardingPermissions',
] as const satisfies RouteName[];

/**
 * Goes on with the journey at a screen, or at the first one after it that exists: nobody is kept
 * from the end of the journey by a step that is not built yet.
 */
export const continueJourney = (
  navigation: Pick<Navigation, 'navigate' | 'getState'>,
  at: (typeof REST)[number],
): void => {
  const { routeNames } = navigation.getState();
  const next = REST.slice(REST.indexOf(at)).find((name) => routeNames.includes(name));
  if (next) navigation.navigate(next);
};

/** Which of the existing steps this is, counted from 1. */
export const useStepCount = (here: JourneyStep): { step: number; total: number } => {
  const steps = JOURNEY_STEPS.filter(useHasRoute());
  return { step: steps.indexOf(here) + 1, total: steps.length };
};
