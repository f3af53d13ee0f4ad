export type { AppServices } from '../composition/create-services';
export {
  ServicesProvider,
  useAuthState,
  useDigits,
  usePreferences,
  useServices,
  useShellState,
  useSyncStatus,
} from './context';
export type { AuthState, ShellState } from './state';
export { useConsent } from './use-consent';
export { useNow, useSteadyNow } from './use-now';
export { type Readable, useReading, useRevision } from './use-reading';
export { saveErrors, useSaving } from './use-saving';
export { useTodaysForm } from './use-todays-form';
