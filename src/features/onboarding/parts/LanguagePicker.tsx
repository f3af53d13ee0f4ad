import { View } from 'react-native';
import { usePreferences, useServices, useShellState } from '@/app/services';
import { SUPPORTED_LANGUAGES, useTranslator } from '@/i18n';
import { AppText, OptionGroup, spacing } from '@/ui';

/** The choice of language, with the notice that a changed layout direction needs a new start. */
export const LanguagePicker = () => {
  const { t } = useTranslator();
  const { preferences } = useServices();
  const { language } = usePreferences();
  const { restartRequired } = useShellState();
  return (
    <View style={{ gap: spacing.sm }}>
      <OptionGroup
        label={t('language.label')}
        options={SUPPORTED_LANGUAGES.map((value) => ({
          value,
          label: t(`language.names.${value}`),
        }))}
        selected={language}
        onSelect={(value) => preferences.set('language', value)}
        testID="language-picker"
      />
      {restartRequired && (
        <AppText variant="caption" tone="muted" aria-live="polite" testID="restart-required">
          {t('language.restartRequired')}
        </AppText>
      )}
    </View>
  );
};
