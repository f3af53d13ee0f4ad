export type { AppServices } from '../composition/create-services';
export {
  ServicesProvider,
  useAuthState,
  useDigits,
  usePreferences,
  useServices,
  useShellState,
} from './context';
export type { AuthState, ShellState } from './state';
