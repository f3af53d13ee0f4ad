import type { PlainKey } from '@/i18n';
import type { RouteName } from '@/ui/navigation';

export type TabKey = 'home' | 'gym' | 'zizu' | 'meds' | 'progress';

export type RouteView = {
  /** Never shown: it is what a screen reader says when the screen comes to the front. */
  title?: PlainKey;
  /** False for screens that draw their own top. */
  header?: false;
  /** Rises over the screen below instead of following it. */
  modal?: true;
  /** Shown with the tab bar, this tab being the chosen one, as long as it stands at the top level. */
  tab?: TabKey;
};

/** How each screen is framed. `screens.ts` brings its code. */
export const ROUTES: Record<RouteName, RouteView> = {
  Welcome: { header: false },
  OnboardingPromise: { title: 'onboarding.promise.title', header: false },
  OnboardingKnowYou: { title: 'onboarding.knowYou.zizu', header: false },
  OnboardingPrescribed: { title: 'onboarding.prescribed.title', header: false },
  OnboardingSchedule: { title: 'medication.journey.title', header: false },
  OnboardingSex: { title: 'body.journey.sex.title', header: false },
  OnboardingHeight: { title: 'body.journey.height.title', header: false },
  OnboardingWeight: { title: 'body.journey.weight.title', header: false },
  OnboardingGoal: { title: 'body.journey.goal', header: false },
  OnboardingPermissions: { title: 'onboarding.permissions.title', header: false },
  OnboardingAccount: { title: 'account.label' },
  Home: { title: 'home.title', header: false, tab: 'home' },
  Zizu: { title: 'tabs.zizu', tab: 'zizu' },
  CompanionRoom: { title: 'companionRoom.title', header: false },
  Journey: { title: 'journey.title' },
  Settings: { title: 'settings.title' },
  SettingsSection: { title: 'settings.title' },
  CompanionSettings: { title: 'settings.companion.title' },
  MedicationList: { title: 'medication.title', tab: 'meds' },
  MedicationEdit: { title: 'medication.one' },
  MedicationDetail: { title: 'medication.one', tab: 'meds' },
  RegimenEdit: { title: 'medication.regimen.title' },
  DoseLog: { title: 'medication.log.title', modal: true },
  InjectionSite: { title: 'medication.log.site', header: false, modal: true },
  MedicationHistory: { title: 'medication.history.title' },
  MedicationSources: { title: 'medication.sources.title' },
  ReminderPermission: { title: 'reminders.permission.title' },
  Symptoms: { title: 'symptoms.title' },
  Checkin: { title: 'symptoms.title' },
  SymptomCalendar: { title: 'symptoms.calendar.title' },
  SymptomLanes: { title: 'symptoms.lanes.title' },
  CustomSymptoms: { title: 'symptoms.custom.title' },
  CareCall: {},
  Breathing: { title: 'breathing.title', header: false, modal: true },
  Sleep: { title: 'sleep.title' },
  SleepEntry: { title: 'sleep.title', modal: true },
  Water: { title: 'hydration.title' },
  NutritionDiary: { title: 'nutrition.diary.title' },
  FoodAdd: { title: 'nutrition.add.title' },
  FoodDetail: { title: 'nutrition.detail.title' },
  FoodManual: { title: 'nutrition.manual.title' },
  FoodBarcode: { title: 'nutrition.barcode.title' },
  FoodScanConsent: { title: 'nutrition.scan.consent.title' },
  HintConsent: { title: 'hints.consent.title' },
  MealSuggestions: { title: 'mealSuggestions.title' },
  FoodScan: { title: 'nutrition.scan.title' },
  MealAnalysis: { title: 'nutrition.analysis.title', header: false },
  DataSources: { title: 'settings.dataSources.title' },
  ExerciseLibrary: { title: 'exercises.title' },
  ExerciseDetail: { title: 'exercises.detail.title' },
  WorkoutSetup: { title: 'workouts.setup.title' },
  WorkoutHome: { title: 'workouts.title', header: false, tab: 'gym' },
  WorkoutDay: { title: 'workouts.day.title' },
  WorkoutSuggestion: { title: 'workouts.title' },
  WorkoutPlayer: { title: 'workouts.title', header: false },
  WorkoutSummary: { title: 'workouts.title', header: false },
  NutritionTargets: { title: 'nutrition.targets.title' },
  BodyScan: { title: 'bodyScan.title', header: false },
  BodyScanTutorial: { title: 'bodyScan.tutorial.open', header: false },
  Body: { title: 'body.title', tab: 'progress' },
  WeightLog: { title: 'body.log.title', modal: true },
  WeightList: { title: 'body.list.title' },
  Measurements: { title: 'body.measurements.title' },
  GoalTrajectory: { title: 'trajectory.title' },
  BodyTrends: { title: 'body.trends.title' },
  ScaleReading: { title: 'body.scale.title', modal: true },
  ScaleWeighIn: { title: 'body.miScale.title' },
  BodySettings: { title: 'body.settings.title' },
  DosePeriods: { title: 'body.report.title' },
  BodyComposition: { title: 'body.composition.title' },
  Badges: { title: 'gamification.badges.title' },
  Share: { title: 'share.title' },
  PhoneSignIn: { title: 'auth.title' },
  OtpCode: { title: 'auth.title' },
};
