import { createContext, useContext } from 'react';
import { useStore } from 'zustand';
import type { Preferences } from '@/data/preferences';
import type { SyncStatus } from '@/data/sync';
import type { AppServices } from '../composition/create-services';
import type { AuthState, ShellState } from './state';

const ServicesContext = createContext<AppServices | null>(null);

export const ServicesProvider = ServicesContext.Provider;

export const useServices = (): AppServices => {
  const services = useContext(ServicesContext);
  if (!services) throw new Error('useServices() outside <ServicesProvider>');
  return services;
};

export const usePreferences = (): Preferences =>
  useStore(useServices().preferences.store, (state) => state.effective);

export const useDigits = (): Preferences['digits'] => usePreferences().digits;

export const useAuthState = (): AuthState => useStore(useServices().authStore);

export const useSyncStatus = (): SyncStatus => useStore(useServices().syncStore);

export const useShellState = (): ShellState => useStore(useServices().shellStore);
