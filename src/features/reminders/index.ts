export { ReminderPermissionPanel } from './parts/ReminderPermissionPanel';
export { type ReminderPermission, useReminderPermission } from './permission';
export { ReminderPermissionScreen } from './screens/ReminderPermissionScreen';
