export { ReminderPermissionPanel } from './components/ReminderPermissionPanel';
export { type ReminderPermission, useReminderPermission } from './permission';
export { ReminderPermissionScreen } from './screens/ReminderPermissionScreen';
