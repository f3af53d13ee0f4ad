/**
 * Every screen of the application and what it is given when it opens. Parameters are plain records,
 * so that a link can carry them: ids and dates are texts, instants are in UTC.
 */
export type RouteParams = {
  Welcome: undefined;
  OnboardingPromise: undefined;
  OnboardingKnowYou: undefined;
  OnboardingPrescribed: { wake: string };
  OnboardingSchedule: { medicationId: string; wake?: string };
  OnboardingSex: undefined;
  OnboardingHeight: undefined;
  OnboardingWeight: undefined;
  OnboardingGoal: undefined;
  OnboardingPermissions: undefined;
  /** `returning` is set for somebody who says on the welcome screen that they have an account. */
  OnboardingAccount: { returning?: boolean } | undefined;

  Home: undefined;
  Zizu: undefined;
  CompanionRoom: undefined;
  Journey: undefined;

  Settings: undefined;
  SettingsSection: { section: SettingsSection };
  CompanionSettings: undefined;
  DataSources: undefined;
  PhoneSignIn: { origin: SignInOrigin };
  OtpCode: {
    origin: SignInOrigin;
    channel: 'phone' | 'email';
    destination: string;
    shownDestination: string;
    region: string;
    challengeId: string;
    resendAfter: string;
  };

  MedicationList: undefined;
  /** Without `medicationId` a new medication is added; `onboarding` is there during the journey. */
  MedicationEdit:
    | {
        medicationId?: string;
        form?: 'injectable' | 'oral';
        customName?: string;
        onboarding?: { wake: string };
      }
    | undefined;
  MedicationDetail: { medicationId: string };
  /** `isAgain` says that the medication is taken up again. */
  RegimenEdit: { medicationId: string; afterCreate?: boolean; isAgain?: boolean };
  /**
   * `logId` edits that entry; `picked` is what the injection site screen brings back. `isLink` says that
   * `scheduledFor` comes from a link, which can be as old as a reminder on the screen, and `isChosen` that
   * the person has picked that dose. Else it is only proposed.
   */
  DoseLog: {
    medicationId: string;
    scheduledFor?: string;
    isLink?: boolean;
    isChosen?: boolean;
    logId?: string;
    picked?: { site: string | null };
  };
  InjectionSite: { medicationId: string; site?: string | null; editing?: boolean };
  MedicationHistory: { medicationId: string };
  MedicationSources: undefined;
  ReminderPermission: undefined;

  Symptoms: undefined;
  Checkin: { checkinId?: string } | undefined;
  SymptomCalendar: undefined;
  SymptomLanes: undefined;
  CustomSymptoms: undefined;
  CareCall: { reasons?: readonly string[] } | undefined;

  Breathing: undefined;
  Sleep: undefined;
  SleepEntry: { entryId?: string } | undefined;
  Water: undefined;

  NutritionDiary: { date?: string; meal?: MealWord } | undefined;
  FoodAdd: undefined;
  /** `entryKey` is that of the food's entry in the meal, if its portion is to be changed. */
  FoodDetail: { food: WireRecord; method: string; entryKey?: string };
  FoodManual: { entryKey?: string } | undefined;
  FoodBarcode: undefined;
  FoodScanConsent: { fromSettings: true } | undefined;
  FoodScan: undefined;
  HintConsent: undefined;
  MealSuggestions: undefined;
  MealAnalysis: undefined;
  NutritionTargets: undefined;

  ExerciseLibrary: undefined;
  ExerciseDetail: { id: string; exercise?: WireRecord };
  WorkoutSetup: undefined;
  WorkoutHome: undefined;
  WorkoutDay: {
    source: SessionSource;
    title?: string;
    /** A link brings the number as text. */
    regenerations?: number | string;
    /** Exercise ids joined by commas. */
    exclude?: string;
  };
  WorkoutSuggestion: undefined;
  WorkoutPlayer: undefined;
  WorkoutSummary: { sessionId: string };

  BodyScan: undefined;
  BodyScanTutorial: undefined;
  Body: undefined;
  WeightLog: { entryId?: string } | undefined;
  WeightList: undefined;
  Measurements: undefined;
  GoalTrajectory: undefined;
  BodyTrends: undefined;
  ScaleReading: { editAt?: string } | undefined;
  ScaleWeighIn: undefined;
  BodySettings: undefined;
  DosePeriods: undefined;
  BodyComposition: { sessionId?: string } | undefined;

  Badges: undefined;
  Share: undefined;
};

export type RouteName = keyof RouteParams;

/** A food or an exercise as a plain record; the screen reads it again. */
export type WireRecord = Readonly<Record<string, unknown>>;

export type SignInOrigin = 'onboarding' | 'settings' | 'home';

export type SettingsSection = 'reminders' | 'nutrition' | 'garden' | 'appearance' | 'about';

export type MealWord = 'breakfast' | 'lunch' | 'dinner' | 'snack';

/** What a workout is planned for. */
export type SessionSource =
  | { kind: 'today' }
  | { kind: 'focus'; focus: WorkoutFocus }
  | { kind: 'program'; programId: string; day: number }
  | { kind: 'quick'; quickId: string };

export type WorkoutFocus =
  'core' | 'chest' | 'back' | 'arms' | 'shoulders' | 'legs' | 'glutes' | 'full_body' | 'mobility';
