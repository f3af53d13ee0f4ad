/**
 * Reminders of doses and meals, Zizu's nudges and the server's rules, planned into one list.
 *
 * What is exported here is what screens and sources need. The planner itself (`start.ts`, `replan.ts`,
 * `plan`) is loaded by the composition after the first screen.
 */
export { OnlyWhileOpenNote } from './components/OnlyWhileOpenNote';
export { ReminderPermissionPanel } from './components/ReminderPermissionPanel';
export { ReminderSettingsSection } from './components/ReminderSettingsSection';
export {
  useAsksForReminders,
  useIsOutOfReach,
  useReminderPermission,
  useReminderQuestion,
} from './hooks';
export { ReminderPermissionScreen } from './screens/ReminderPermissionScreen';
export type { NudgeChannel, NudgeReminder, NudgeSource, PlannableRule } from './sources';
