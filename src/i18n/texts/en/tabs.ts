export const tabs = {
  label: 'Main menu',
  home: 'Home',
  zizu: 'Log',
  meds: 'Meds',
  progress: 'Progress',
  gym: 'Gym',
  logHint: 'Everything you can log, in one place',
} as const;
