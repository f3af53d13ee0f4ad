import { useState } from 'react';
import { AppRegistry, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { RootNavigator } from '@/app/navigation';
import { createI18n, directionOf, type Language, loadLanguage } from '@/i18n';
import { appLinks } from '@/platform/links';
import { layOutPage } from '@/platform/locale';
import { ThemePreferenceProvider } from '@/ui';
import { loadFonts } from '@/ui/fonts';
import { screens } from './screens';

export type PageSettings = { onboarded: boolean; language: Language };

declare global {
  interface Window {
    settings?: PageSettings;
    openUrl: (url: string) => Promise<void>;
    setOnboarded: (onboarded: boolean) => void;
    erase: () => void;
  }
}

const { onboarded, language } = window.settings ?? { onboarded: true, language: 'en' };
await Promise.all([loadLanguage(language), loadFonts(language)]);
layOutPage(directionOf(language));
createI18n(language);
window.openUrl = appLinks.openUrl;

/** The navigator as the root view shows it, over stand-in screens. */
const Page = () => {
  const [shell, setShell] = useState({ onboarded, erased: 0 });
  window.setOnboarded = (onboarded) => setShell((now) => ({ ...now, onboarded }));
  window.erase = () => setShell(({ erased }) => ({ onboarded: false, erased: erased + 1 }));
  return (
    <SafeAreaProvider>
      <ThemePreferenceProvider value="system">
        <View dir={directionOf(language)} style={{ flex: 1 }}>
          <RootNavigator key={shell.erased} onboarded={shell.onboarded} screens={screens} />
        </View>
      </ThemePreferenceProvider>
    </SafeAreaProvider>
  );
};

AppRegistry.registerComponent('Navigation', () => Page);
AppRegistry.runApplication('Navigation', { rootTag: document.getElementById('root') });
