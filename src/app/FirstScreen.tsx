import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LanguagePicker } from '@/features/onboarding';
import { ThemeChoice } from '@/features/settings';
import { useTranslator } from '@/i18n';
import { AppText, spacing, usePalette } from '@/ui';

/** Stands where the navigator will: the name, the language and the theme. */
export const FirstScreen = () => {
  const { t } = useTranslator();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      testID="first-screen"
      style={{ flex: 1, backgroundColor: usePalette().bg }}
      contentContainerStyle={{
        flexGrow: 1,
        justifyContent: 'center',
        gap: spacing.xl,
        padding: spacing.lg,
        paddingTop: top + spacing.lg,
        paddingBottom: bottom + spacing.lg,
      }}
    >
      <AppText variant="hero" role="heading">
        {t('onboarding.hello.brand')}
      </AppText>
      <Group title={t('language.label')}>
        <LanguagePicker />
      </Group>
      <Group title={t('settings.theme.label')}>
        <ThemeChoice />
      </Group>
    </ScrollView>
  );
};

const Group = ({ title, children }: { title: string; children: React.ReactNode }) => (
  <View style={{ gap: spacing.sm }}>
    <AppText variant="label" tone="muted" role="heading">
      {title}
    </AppText>
    {children}
  </View>
);
