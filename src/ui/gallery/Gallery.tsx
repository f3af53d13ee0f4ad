import { View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { AppText } from '../controls';
import { type ThemePreference, ThemePreferenceProvider, usePalette } from '../theme';
import type { GallerySection } from './section';

type GalleryProps = {
  sections: readonly GallerySection[];
  only: string | null;
  scheme: ThemePreference;
  direction: 'ltr' | 'rtl';
};

export const Gallery = ({ sections, only, scheme, direction }: GalleryProps) => (
  <SafeAreaProvider>
    <ThemePreferenceProvider value={scheme}>
      <View {...{ dir: direction }}>
        <Ground>
          {sections
            .filter(({ id }) => !only || id === only)
            .map((section) => (
              <SectionView key={section.id} section={section} />
            ))}
        </Ground>
      </View>
    </ThemePreferenceProvider>
  </SafeAreaProvider>
);

const Ground = ({ children }: { children: React.ReactNode }) => (
  <View
    role="main"
    style={{ backgroundColor: usePalette().bg, minHeight: '100%', padding: 20, gap: 32 }}
  >
    {children}
  </View>
);

const SectionView = ({ section }: { section: GallerySection }) => (
  <View testID={`section-${section.id}`} style={{ gap: 18 }}>
    <AppText variant="title" accessibilityRole="header">
      {section.title}
    </AppText>
    <section.render />
  </View>
);
