/*
 * Lists the screens the walks visit, with what proves each one is there and what it says without
 * the server. The table is keyed by route, so the compiler can check coverage and parameters;
 * `stopsFor` then flattens it into a plain list for the walks. The ids of the phone's own entries
 * come in from outside, while the other parameters are fixed values kept below the table. The
 * order of the table is the order of the list, and some stops change state that others need.
 */
import type { Page } from 'playwright-core';
import type { PlainKey } from '@/i18n';
import type { RouteName, RouteParams, SettingsSection } from '@/ui/navigation';

/** Ids of the phone's own entries. With nothing logged they name nothing, as an old link would. */
export type Known = { medicationId: string; sessionId: string };

/** A test id to tap, or anything else to do. */
export type Step = string | ((page: Page) => Promise<unknown>);

/**
 * Leaving out `empty` means that `shows` holds with nothing logged too, while null means there is
 * no test id to wait for. The `shows` inside `from` belongs to the way there: WorkoutPlayer gives
 * 'player-go' when reached from WorkoutHome, but 'no-workout' by itself, as in the offline walk,
 * which clears `from`.
 */
type Visit = {
  /** The test id by which the screen is known to be there. */
  shows: string;
  /** The same with nothing logged, where it differs; null for a screen that has no test id then. */
  empty?: string | null;
  /** For a screen that shows what another one has begun: the way there. It needs entries and the server. */
  from?: { route: RouteName; steps: readonly Step[]; shows: string };
  /** For a screen that needs the server: what it says without it, if need be after some steps. */
  offline?: { steps?: readonly Step[]; says: PlainKey };
};

/**
 * `params` is only an object here, because a flat list no longer ties a route to its own
 * parameters. That check happens earlier, in `Table`.
 */
export type Stop = Visit & { route: RouteName; params?: object };

/**
 * Wrapping and flattening treats a single visit and a list alike: Home gives one stop,
 * MedicationEdit two and SettingsSection five, each with its route added. `Object.entries` keeps
 * the order of the table but types its keys as string, hence the cast.
 */
export const stopsFor = (known: Known): Stop[] =>
  Object.entries(tableFor(known)).flatMap(([route, visits]) =>
    [visits].flat().map((visit) => ({ ...visit, route: route as RouteName })),
  );

/**
 * Parameters may be left out only where the route itself accepts undefined. MedicationEdit does,
 * so its first visit has none and its second passes a `medicationId`.
 */
type VisitOf<Name extends RouteName> = Visit &
  (undefined extends RouteParams[Name]
    ? { params?: RouteParams[Name] }
    : { params: RouteParams[Name] });

/** A route that is missing here does not compile, nor does one without its parameters. */
type Table = {
  /**
   * The list form needs at least one visit, since an empty one would compile and silently drop the
   * route from the walk.
   */
  [Name in RouteName]: VisitOf<Name> | [VisitOf<Name>, ...VisitOf<Name>[]];
};

/**
 * The shared values and helpers used here are constants declared further down. That works because
 * they are read when the table is built, not when this function is defined; calling it while the
 * module is still loading would throw.
 */
const tableFor = ({ medicationId, sessionId }: Known): Table => ({
  Welcome: { shows: 'welcome-screen' },
  OnboardingPromise: { shows: 'onboarding-promise' },
  OnboardingKnowYou: { shows: 'onboarding-know-you' },
  OnboardingPrescribed: { shows: 'onboarding-prescribed', params: { wake: '07:00' } },
  OnboardingSchedule: { shows: 'onboarding-schedule', empty: null, params: { medicationId } },
  OnboardingSex: { shows: 'onboarding-sex' },
  OnboardingHeight: { shows: 'onboarding-height' },
  OnboardingWeight: { shows: 'onboarding-weight' },
  OnboardingGoal: { shows: 'onboarding-goal' },
  OnboardingPermissions: { shows: 'onboarding-permissions' },
  OnboardingAccount: {
    shows: 'onboarding-account',
    params: { returning: true },
    offline: { steps: ['adult-check', 'sign-in-google'], says: 'errors.network' },
  },

  Home: { shows: 'home-screen', offline: NO_OTHER_PLAN },
  Zizu: { shows: 'zizu-screen' },
  CompanionRoom: { shows: 'garden-screen' },
  Journey: { shows: 'journey-screen' },

  Settings: { shows: 'settings-screen', offline: { says: 'account.sessions.error' } },
  SettingsSection: [
    section('reminders'),
    section('nutrition'),
    section('garden'),
    section('appearance'),
    section('about'),
  ],
  CompanionSettings: { shows: 'companion-settings' },
  DataSources: { shows: 'data-sources' },
  PhoneSignIn: {
    shows: 'phone-sign-in',
    params: { origin: 'settings' },
    offline: { steps: ['sign-in-google'], says: 'errors.network' },
  },
  OtpCode: {
    shows: 'otp-code',
    params: CODE_SENT,
    offline: { steps: [type('code-field', '123456')], says: 'errors.network' },
  },

  MedicationList: { shows: 'medication-list' },
  MedicationEdit: [
    { shows: 'medication-form' },
    { shows: 'medication-details', empty: null, params: { medicationId } },
  ],
  MedicationDetail: { shows: 'medication-detail', empty: null, params: { medicationId } },
  RegimenEdit: { shows: 'regimen-edit', empty: null, params: { medicationId } },
  DoseLog: { shows: 'dose-save', empty: null, params: { medicationId } },
  InjectionSite: { shows: 'injection-site', empty: null, params: { medicationId } },
  MedicationHistory: { shows: 'medication-history', empty: null, params: { medicationId } },
  MedicationSources: { shows: 'medication-sources' },
  ReminderPermission: { shows: 'reminder-permission' },

  Symptoms: { shows: 'symptoms-screen' },
  Checkin: { shows: 'checkin-save' },
  SymptomCalendar: { shows: 'symptom-calendar' },
  SymptomLanes: { shows: 'symptom-lanes' },
  CustomSymptoms: { shows: 'custom-symptoms' },
  // Without a medication no call is offered, and the screen steps back.
  CareCall: {
    shows: 'care-call',
    empty: 'home-screen',
    params: { reasons: ['nausea'] },
    offline: {
      steps: [type('care-call-phone', '0912 345 6789'), 'care-call-send'],
      says: 'careCall.failed',
    },
  },

  Breathing: { shows: 'breathing' },
  Sleep: { shows: 'sleep-screen' },
  SleepEntry: { shows: 'sleep-entry' },
  Water: { shows: 'water-screen' },

  NutritionDiary: { shows: 'diary-screen' },
  FoodAdd: {
    shows: 'add-food-screen',
    offline: { steps: [type('food-search', 'rice')], says: 'nutrition.search.offline' },
  },
  FoodDetail: { shows: 'food-detail-screen', params: { food: FOOD, method: 'search' } },
  FoodManual: { shows: 'manual-screen' },
  FoodBarcode: { shows: 'barcode-screen', offline: { says: 'errors.network' } },
  FoodScan: { shows: 'scan-screen', offline: { steps: ['scan-capture'], says: 'errors.network' } },
  MealSuggestions: {
    shows: 'suggestions-screen',
    offline: { steps: ['suggestions-ask'], says: 'errors.network' },
  },
  MealAnalysis: {
    shows: 'analysis-screen',
    offline: { steps: [type('analysis-search', 'rice')], says: 'nutrition.search.offline' },
  },
  // After the screens that need these consents: offline, they are withdrawn here.
  FoodScanConsent: { shows: 'scan-consent-screen', offline: NO_CONSENT },
  HintConsent: { shows: 'hint-consent-screen', offline: NO_CONSENT },
  NutritionTargets: { shows: 'targets-screen' },

  ExerciseLibrary: { shows: 'exercise-library', offline: { says: 'exercises.offline' } },
  ExerciseDetail: {
    shows: 'exercise-detail',
    params: { id: 'goblet-squat' },
    offline: { says: 'exercises.notFound' },
  },
  WorkoutSetup: { shows: 'workout-setup' },
  WorkoutHome: { shows: 'gym-home', offline: NO_OTHER_PLAN },
  WorkoutDay: {
    shows: 'session-preview',
    empty: 'workout-setup',
    params: { source: { kind: 'focus', focus: 'legs' } },
    offline: NO_PLAN,
  },
  WorkoutSuggestion: {
    shows: 'session-preview',
    empty: 'workout-setup',
    offline: { ...NO_PLAN, steps: ['preview-another'] },
  },
  WorkoutPlayer: {
    shows: 'no-workout',
    from: { route: 'WorkoutHome', steps: ['today-start'], shows: 'player-go' },
  },
  WorkoutSummary: { shows: 'workout-summary', empty: null, params: { sessionId } },

  BodyScan: {
    shows: 'bodyscan-intro',
    empty: 'bodyscan-tutorial',
    offline: { says: 'bodyScan.model.failed' },
  },
  BodyScanTutorial: { shows: 'bodyscan-tutorial' },
  Body: { shows: 'body-screen' },
  WeightLog: { shows: 'weight-log-screen' },
  WeightList: { shows: 'weight-list-screen' },
  Measurements: { shows: 'measurements-screen' },
  GoalTrajectory: { shows: 'trajectory-screen' },
  BodyTrends: { shows: 'body-trends-screen' },
  ScaleReading: { shows: 'scale-reading-screen' },
  ScaleWeighIn: { shows: 'scale-weigh-in-screen' },
  BodySettings: { shows: 'body-settings-screen' },
  DosePeriods: { shows: 'dose-periods-screen' },
  BodyComposition: { shows: 'composition-screen', empty: 'composition-empty' },

  Badges: { shows: 'badges-screen' },
  Share: { shows: 'share-screen' },
});

/**
 * Ties the test id to the parameter: 'garden' expects 'settings-garden' and opens the section
 * 'garden'.
 */
const section = (name: SettingsSection) => ({
  shows: `settings-${name}`,
  params: { section: name },
});

/**
 * Returns a step that runs later, because a bare string would be taken as a test id to tap. `fill`
 * replaces what the field holds, so the text does not add to earlier input.
 */
const type =
  (field: string, text: string): Step =>
  (page) =>
    page.getByTestId(field).fill(text);

/**
 * `satisfies` checks the shape but keeps the object's own type, without the undefined that
 * `Visit['offline']` allows. When it is spread with other steps, `says` is therefore still known
 * to be there.
 */
const NO_PLAN = { says: 'workouts.today.offline' } satisfies Visit['offline'];

/** Today's plan is there without the server. */
const NO_OTHER_PLAN: Visit['offline'] = { ...NO_PLAN, steps: ['today-another'] };

/** A withdrawal holds at once; to agree again takes the server. */
const NO_CONSENT: Visit['offline'] = {
  steps: [true, false].map((checked) => (page) => page.getByRole('switch', { checked }).tap()),
  says: 'errors.network',
};

/**
 * Lets OtpCode open directly, without going through PhoneSignIn first. Only the offline walk types
 * a code, and there it expects the network error.
 */
const CODE_SENT: RouteParams['OtpCode'] = {
  origin: 'settings',
  channel: 'phone',
  destination: '+989123456789',
  shownDestination: '+98 912 345 6789',
  region: 'IR',
  challengeId: 'never-asked-for',
  resendAfter: '2025-01-01T08:00:00.000Z',
};

/**
 * Nutrients are per 100 g, so the 250 g bowl comes to 74 × 2.5 = 185 kcal. Both languages are
 * filled because the walks run in each, and the Persian label uses a Persian digit: a Latin 1
 * there would be reported by `visibleFaultsOf`.
 */
const FOOD = {
  id: 'lentil-soup',
  source: 'usda',
  licence: 'CC0-1.0',
  name_en: 'Lentil soup',
  name_fa: 'سوپ عدس',
  serving_options: [{ label_en: '1 bowl', label_fa: '۱ کاسه', grams: 250 }],
  per_100g: { energy_kcal: 74, protein_g: 4.1, carbs_g: 10.8, fat_g: 1.8, fiber_g: 3.2 },
};
