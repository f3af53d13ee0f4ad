import { memo } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslator } from '@/i18n';
import { IconButton, spacing } from '@/ui';

/** Only the way back: every screen says in its own content what it is. */
export const Header = memo(({ onBack }: { onBack: () => void }) => {
  const { t } = useTranslator();
  return (
    <View
      style={{
        flexDirection: 'row',
        paddingTop: useSafeAreaInsets().top + spacing.sm,
        // What is scrolled away ends clear of the button.
        paddingBottom: spacing.sm,
        paddingHorizontal: 20,
      }}
    >
      <IconButton
        icon="chevronBack"
        kind="plain"
        accessibilityLabel={t('common.back')}
        onPress={onBack}
        testID="header-back"
      />
    </View>
  );
});
