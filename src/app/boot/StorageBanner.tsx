import { useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { directionOf, type Language } from '@/i18n';
import type { StorageHealth } from '@/platform/storage';
import { AppText, Button, spacing, usePalette } from '@/ui';
import { startTexts } from './texts';

type StorageBannerProps = { health: StorageHealth; language: Language; retry: () => void };

/** Says above every screen that what is entered is not being kept, and what to do about it. */
export const StorageBanner = ({ health, language, retry }: StorageBannerProps) => {
  const palette = usePalette();
  const [isClosed, setClosed] = useState(false);
  const texts = startTexts[language];
  if (health === 'failing') {
    return (
      <View
        dir={directionOf(language)}
        role="alert"
        testID="storage-failing"
        style={banner(palette.dangerSoft)}
      >
        <AppText bold>{texts.failing.title}</AppText>
        <AppText variant="caption">{texts.failing.body}</AppText>
        <Button kind="outline" size="small" label={texts.failing.action} onPress={retry} />
      </View>
    );
  }
  if ((health !== 'not_kept' && health !== 'insecure') || isClosed) return null;
  return (
    <View
      dir={directionOf(language)}
      role="status"
      testID="storage-not-kept"
      style={banner(palette.warningSoft)}
    >
      <AppText variant="caption">{health === 'insecure' ? texts.insecure : texts.notKept}</AppText>
      <Button kind="outline" size="small" label={texts.close} onPress={() => setClosed(true)} />
    </View>
  );
};

const banner = (backgroundColor: string): ViewStyle => ({
  backgroundColor,
  gap: spacing.xs,
  paddingHorizontal: spacing.md,
  paddingVertical: spacing.sm,
});
