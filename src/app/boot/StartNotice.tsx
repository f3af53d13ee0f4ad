import { useEffect } from 'react';
import { ScrollView, View } from 'react-native';
import { detectDefaultLanguage, directionOf, type Language } from '@/i18n';
import { localeDevice } from '@/platform/locale';
import { AppText, Button, spacing, usePalette } from '@/ui';
import { type StartNoticeName, startTexts } from './texts';

type StartNoticeProps = {
  notice: StartNoticeName;
  onAction: () => void;
  busy?: boolean;
  /** Its own words are shown for whoever is asked for help. */
  error?: unknown;
  /** The device's language as long as the chosen one is not known. */
  language?: Language;
};

/** A whole screen in place of the application, with one way on. */
export const StartNotice = ({
  notice,
  onAction,
  busy = false,
  error,
  language = detectDefaultLanguage(),
}: StartNoticeProps) => {
  useEffect(() => localeDevice.setPageLanguage(language), [language]);
  const { title, body, action } = startTexts[language][notice];
  return (
    <View
      dir={directionOf(language)}
      role="alert"
      testID={`start-${notice}`}
      style={{ flex: 1, backgroundColor: usePalette().bg }}
    >
      <ScrollView
        contentContainerStyle={{
          flexGrow: 1,
          justifyContent: 'center',
          padding: spacing.lg,
          gap: spacing.md,
        }}
      >
        <AppText variant="title" role="heading">
          {title}
        </AppText>
        <AppText tone="muted">{body}</AppText>
        <Button label={action} onPress={onAction} busy={busy} testID="start-action" />
        {error !== undefined && (
          <AppText variant="micro" tone="muted" dir="ltr">
            {error instanceof Error ? error.message : String(error)}
          </AppText>
        )}
      </ScrollView>
    </View>
  );
};
