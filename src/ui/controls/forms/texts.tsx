import type { ReactNode } from 'react';
import { View } from 'react-native';
import { type TextKey, useTranslator } from '@/i18n';
import { radii, usePalette } from '../../theme';
import { AppText } from '../AppText';
import { HUG } from '../hug';

export const Badge = ({ label, testID }: { label: string; testID?: string }) => (
  <View
    testID={testID}
    style={{
      ...HUG,
      paddingHorizontal: 8,
      paddingVertical: 2,
      borderWidth: 1,
      borderColor: usePalette().primary,
      borderRadius: radii.pill,
    }}
  >
    <AppText variant="caption" tone="accent" bold>
      {label}
    </AppText>
  </View>
);

/** What is wrong with a form, announced as it appears. */
export const Errors = ({ keys }: { keys: readonly TextKey[] }) => {
  const { t } = useTranslator();
  if (keys.length === 0) return null;
  return (
    <View style={{ gap: 6 }}>
      {keys.map((key) => (
        <AppText key={key} tone="danger" role="alert">
          {t(key, {})}
        </AppText>
      ))}
    </View>
  );
};

export const FootNote = ({ children }: { children: ReactNode }) => (
  <AppText variant="caption" tone="muted" style={{ textAlign: 'center' }}>
    {children}
  </AppText>
);
