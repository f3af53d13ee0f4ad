import { type QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { I18nextProvider } from 'react-i18next';
import { View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { useStore } from 'zustand';
import { BodyScanProvider } from '@/features/body-scan';
import { CareMoment } from '@/features/companion';
import { applyLayoutDirection, createI18n, switchDigits, switchLanguage } from '@/i18n';
import { subscribeForeground, subscribeOnline } from '@/platform/foreground';
import { keepPageInPlace } from '@/platform/keyboard';
import { localeDevice } from '@/platform/locale';
import { receiveTaps } from '@/platform/notifications';
import { guardSecondTaps, markLastPress } from '@/platform/taps';
import { ThemePreferenceProvider } from '@/ui';
import { loadFonts } from '@/ui/fonts';
import type { AppServices } from './composition/create-services';
import { createDefaultServices } from './composition/default-services';
import { RootNavigator } from './navigation';
import { createServerData } from './server-data';
import { ServicesProvider } from './services';
import { ThemedStatusBar } from './ThemedStatusBar';

type AppProps = { services?: AppServices; queryClient?: QueryClient };

/** The one owner of the services, the server-data cache and the translator while the app is open. */
export const App = (given: AppProps) => {
  const [services] = useState(() => given.services ?? createDefaultServices());
  const [queryClient] = useState(() => given.queryClient ?? createServerData(services));
  const { language, digits, theme } = useStore(
    services.preferences.store,
    (state) => state.effective,
  );
  const { onboarded, erased } = useStore(services.shellStore);
  const [i18n] = useState(() => createI18n(language, digits));

  useEffect(() => switchDigits(i18n, digits), [i18n, digits]);

  useEffect(() => {
    services.shellStore.setState({ restartRequired: applyLayoutDirection(language) });
    let isWanted = true;
    const speak = () =>
      loadFonts(language)
        .then(() => (isWanted ? switchLanguage(i18n, language) : undefined))
        .then(stop, () => {});
    // On a first visit the texts come from the server, and the connection may be gone just then.
    const stops = [subscribeOnline(speak), subscribeForeground(speak)];
    const stop = () => {
      for (const stopTrying of stops) stopTrying();
    };
    void speak();
    return () => {
      isWanted = false;
      stop();
    };
  }, [i18n, language, services]);

  useEffect(() => {
    void services.start();
    const syncNow = () => void services.sync.request('foreground');
    const stops = [
      subscribeForeground(syncNow),
      subscribeOnline(syncNow),
      receiveTaps(),
      guardSecondTaps(),
      markLastPress(),
      keepPageInPlace(),
    ];
    return () => {
      for (const stop of stops) stop();
      services.dispose();
    };
  }, [services]);

  return (
    <SafeAreaProvider>
      <QueryClientProvider client={queryClient}>
        <I18nextProvider i18n={i18n}>
          <ServicesProvider value={services}>
            <ThemePreferenceProvider value={theme}>
              <ThemedStatusBar />
              <View dir={localeDevice.isRTL() ? 'rtl' : 'ltr'} style={{ flex: 1 }}>
                <BodyScanProvider value={services.bodyScan}>
                  <RootNavigator key={erased} onboarded={onboarded} />
                </BodyScanProvider>
                <CareMoment />
              </View>
            </ThemePreferenceProvider>
          </ServicesProvider>
        </I18nextProvider>
      </QueryClientProvider>
    </SafeAreaProvider>
  );
};
