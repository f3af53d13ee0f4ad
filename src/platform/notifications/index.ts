/**
 * Notifications at a time to come, also while the application is closed. A page cannot set an alarm,
 * so the phone keeps the list (`list.ts`) and the server wakes it with an empty push (`wakeups.ts`).
 * `page.ts` and `worker.ts` are the two that work on it; they are no part of the first download.
 */
export type { PermissionWord } from './host';
export type { Entry } from './list';
export type { NotificationService } from './service';
export { receiveTaps, type Tap } from './taps';
