import { View } from 'react-native';
import { usePreferences, useServices } from '@/app/services';
import { SUPPORTED_LANGUAGES, useTranslator } from '@/i18n';
import { OptionGroup, spacing } from '@/ui';
import { RestartNotice } from './RestartNotice';

/** The choice of language, with the notice that a changed layout direction needs a new start. */
export const LanguagePicker = () => {
  const { t } = useTranslator();
  const { preferences } = useServices();
  const { language } = usePreferences();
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
      <RestartNotice />
    </View>
  );
};
