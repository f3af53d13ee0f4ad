export { BadgesSettingsSection } from './BadgesSettingsSection';
export { FirstStepsCard } from './FirstStepsCard';
export { NewBadgeSheet } from './NewBadgeSheet';
export { ThisWeekCard } from './ThisWeekCard';
