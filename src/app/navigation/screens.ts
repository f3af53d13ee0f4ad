import type { ReactNode } from 'react';
import type { RouteName, RouteProps } from '@/ui/navigation';

/** Brings a screen's code in when it is wanted: no start waits for screens that nobody has opened. */
export type ScreenLoader<Name extends RouteName = RouteName> = () => Promise<
  (props: RouteProps<Name>) => ReactNode
>;

export type Screens = { readonly [Name in RouteName]: ScreenLoader<Name> };

export const screens: Screens = {
  Welcome: async () => (await import('@/features/onboarding/screens/WelcomeScreen')).WelcomeScreen,
  OnboardingPromise: async () =>
    (await import('@/features/onboarding/screens/OnboardingPromiseScreen')).OnboardingPromiseScreen,
  OnboardingKnowYou: async () =>
    (await import('@/features/onboarding/screens/OnboardingKnowYouScreen')).OnboardingKnowYouScreen,
  OnboardingPrescribed: async () =>
    (await import('@/features/onboarding/screens/OnboardingPrescribedScreen'))
      .OnboardingPrescribedScreen,
  OnboardingSchedule: async () =>
    (await import('@/features/medication/screens/OnboardingScheduleScreen'))
      .OnboardingScheduleScreen,
  OnboardingSex: async () =>
    (await import('@/features/body/screens/OnboardingScreens')).OnboardingSexScreen,
  OnboardingHeight: async () =>
    (await import('@/features/body/screens/OnboardingScreens')).OnboardingHeightScreen,
  OnboardingWeight: async () =>
    (await import('@/features/body/screens/OnboardingScreens')).OnboardingWeightScreen,
  OnboardingGoal: async () =>
    (await import('@/features/body/screens/OnboardingScreens')).OnboardingGoalScreen,
  OnboardingPermissions: async () =>
    (await import('@/features/onboarding/screens/OnboardingPermissionsScreen'))
      .OnboardingPermissionsScreen,
  OnboardingAccount: async () =>
    (await import('@/features/onboarding/screens/OnboardingAccountScreen')).OnboardingAccountScreen,
  Home: async () => (await import('@/features/home/screens/HomeScreen')).HomeScreen,
  Zizu: async () => (await import('@/features/zizu-tab/screens/ZizuScreen')).ZizuScreen,
  Settings: async () => (await import('@/features/settings/screens/SettingsScreen')).SettingsScreen,
  SettingsSection: async () =>
    (await import('@/features/settings/screens/SettingsSectionScreen')).SettingsSectionScreen,
  CompanionSettings: async () =>
    (await import('@/features/settings/screens/CompanionSettingsScreen')).CompanionSettingsScreen,
  MedicationList: async () =>
    (await import('@/features/medication/screens/MedicationListScreen')).MedicationListScreen,
  MedicationDetail: async () =>
    (await import('@/features/medication/screens/MedicationDetailScreen')).MedicationDetailScreen,
  MedicationHistory: async () =>
    (await import('@/features/medication/screens/MedicationHistoryScreen')).MedicationHistoryScreen,
  MedicationSources: async () =>
    (await import('@/features/medication/screens/MedicationSourcesScreen')).MedicationSourcesScreen,
  MedicationEdit: async () =>
    (await import('@/features/medication/screens/MedicationEditScreen')).MedicationEditScreen,
  RegimenEdit: async () =>
    (await import('@/features/medication/screens/RegimenEditScreen')).RegimenEditScreen,
  DoseLog: async () => (await import('@/features/medication/screens/DoseLogScreen')).DoseLogScreen,
  Symptoms: async () => (await import('@/features/symptoms/screens/SymptomsScreen')).SymptomsScreen,
  Checkin: async () => (await import('@/features/symptoms/screens/CheckinScreen')).CheckinScreen,
  SymptomCalendar: async () =>
    (await import('@/features/symptoms/screens/SymptomCalendarScreen')).SymptomCalendarScreen,
  SymptomLanes: async () =>
    (await import('@/features/symptoms/screens/SymptomLanesScreen')).SymptomLanesScreen,
  CustomSymptoms: async () =>
    (await import('@/features/symptoms/screens/CustomSymptomsScreen')).CustomSymptomsScreen,
  CareCall: async () =>
    (await import('@/features/care-call/screens/CareCallScreen')).CareCallScreen,
  InjectionSite: async () =>
    (await import('@/features/medication/screens/InjectionSiteScreen')).InjectionSiteScreen,
  Body: async () => (await import('@/features/body/screens/BodyScreen')).BodyScreen,
  WeightLog: async () => (await import('@/features/body/screens/WeightLogScreen')).WeightLogScreen,
  WeightList: async () =>
    (await import('@/features/body/screens/WeightListScreen')).WeightListScreen,
  Measurements: async () =>
    (await import('@/features/body/screens/MeasurementsScreen')).MeasurementsScreen,
  GoalTrajectory: async () =>
    (await import('@/features/body/screens/GoalTrajectoryScreen')).GoalTrajectoryScreen,
  BodyTrends: async () =>
    (await import('@/features/body/screens/BodyTrendsScreen')).BodyTrendsScreen,
  ScaleReading: async () =>
    (await import('@/features/body/screens/ScaleReadingScreen')).ScaleReadingScreen,
  ScaleWeighIn: async () =>
    (await import('@/features/body/screens/ScaleWeighInScreen')).ScaleWeighInScreen,
  BodySettings: async () =>
    (await import('@/features/body/screens/BodySettingsScreen')).BodySettingsScreen,
  DosePeriods: async () =>
    (await import('@/features/body/screens/DosePeriodsScreen')).DosePeriodsScreen,
  BodyComposition: async () =>
    (await import('@/features/body/screens/BodyCompositionScreen')).BodyCompositionScreen,
  Badges: async () => (await import('@/features/gamification/screens/BadgesScreen')).BadgesScreen,
  CompanionRoom: async () => (await import('@/features/garden/screens/GardenScreen')).GardenScreen,
  Journey: async () => (await import('@/features/garden/screens/JourneyScreen')).JourneyScreen,
  Share: async () => (await import('@/features/share/screens/ShareScreen')).ShareScreen,
  Water: async () => (await import('@/features/hydration/screens/WaterScreen')).WaterScreen,
  Sleep: async () => (await import('@/features/sleep/screens/SleepScreen')).SleepScreen,
  SleepEntry: async () =>
    (await import('@/features/sleep/screens/SleepEntryScreen')).SleepEntryScreen,
  Breathing: async () =>
    (await import('@/features/breathing/screens/BreathingScreen')).BreathingScreen,
  BodyScan: async () => (await import('@/features/body-scan/screens/routes')).BodyScanRoute,
  BodyScanTutorial: async () =>
    (await import('@/features/body-scan/screens/routes')).BodyScanTutorialRoute,
  ReminderPermission: async () =>
    (await import('@/features/settings/screens/ReminderPermissionRoute')).ReminderPermissionRoute,
  NutritionDiary: async () =>
    (await import('@/features/nutrition/screens/DiaryScreen')).DiaryScreen,
  FoodAdd: async () => (await import('@/features/nutrition/screens/AddFoodScreen')).AddFoodScreen,
  FoodDetail: async () =>
    (await import('@/features/nutrition/screens/FoodDetailScreen')).FoodDetailScreen,
  FoodManual: async () =>
    (await import('@/features/nutrition/screens/ManualEntryScreen')).ManualEntryScreen,
  FoodBarcode: async () =>
    (await import('@/features/nutrition/screens/BarcodeScreen')).BarcodeScreen,
  FoodScan: async () => (await import('@/features/nutrition/screens/ScanScreen')).ScanScreen,
  FoodScanConsent: async () =>
    (await import('@/features/nutrition/screens/ScanConsentScreen')).ScanConsentScreen,
  MealSuggestions: async () =>
    (await import('@/features/nutrition/screens/MealSuggestionsScreen')).MealSuggestionsScreen,
  HintConsent: async () =>
    (await import('@/features/hints/screens/HintConsentScreen')).HintConsentScreen,
  MealAnalysis: async () =>
    (await import('@/features/nutrition/screens/MealAnalysisScreen')).MealAnalysisScreen,
  NutritionTargets: async () =>
    (await import('@/features/nutrition/screens/TargetsScreen')).TargetsScreen,
  WorkoutHome: async () =>
    (await import('@/features/workouts/screens/GymHomeScreen')).GymHomeScreen,
  WorkoutPlayer: async () =>
    (await import('@/features/workouts/screens/WorkoutPlayerScreen')).WorkoutPlayerScreen,
  WorkoutSummary: async () =>
    (await import('@/features/workouts/screens/WorkoutSummaryScreen')).WorkoutSummaryScreen,
  WorkoutDay: async () => (await import('@/features/workouts/screens/pages')).WorkoutDayScreen,
  WorkoutSuggestion: async () =>
    (await import('@/features/workouts/screens/pages')).WorkoutSuggestionScreen,
  WorkoutSetup: async () => (await import('@/features/workouts/screens/pages')).WorkoutSetupScreen,
  ExerciseLibrary: async () =>
    (await import('@/features/workouts/screens/ExerciseLibraryScreen')).ExerciseLibraryScreen,
  ExerciseDetail: async () =>
    (await import('@/features/workouts/screens/ExerciseDetailScreen')).ExerciseDetailScreen,
  DataSources: async () =>
    (await import('@/features/settings/screens/DataSourcesScreen')).DataSourcesScreen,
  PhoneSignIn: async () =>
    (await import('@/features/auth/screens/PhoneSignInScreen')).PhoneSignInScreen,
  OtpCode: async () => (await import('@/features/auth/screens/OtpCodeScreen')).OtpCodeScreen,
};

/** For those who treat all screens alike: the navigator gives each the route of its own name. */
export const loadersOf = (screens: Screens) =>
  Object.entries(screens) as [name: RouteName, load: ScreenLoader][];
