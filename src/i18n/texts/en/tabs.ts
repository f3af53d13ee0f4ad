export const tabs = {
  label: 'Label',
  home: 'Home',
  zizu: 'Zizu',
  meds: 'Meds',
  progress: 'Progress',
  gym: 'Gym',
  logHint: 'Log hint',
} as const;
