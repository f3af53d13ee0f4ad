import type { ViewStyle } from 'react-native';
import { AppText, radii, Touchable, usePalette } from '@/ui';

type SmallButtonProps = { label: string; onPress: () => void; primary?: boolean; testID: string };

export const SmallButton = ({ label, onPress, primary = false, testID }: SmallButtonProps) => {
  const palette = usePalette();
  return (
    <Touchable
      label={label}
      onPress={onPress}
      slop={4}
      testID={testID}
      style={(pressed) => [
        BUTTON,
        primary && { backgroundColor: palette.primary },
        pressed && { opacity: 0.85 },
      ]}
    >
      <AppText variant="caption" weight="bold" tone={primary ? 'onAccent' : 'accent'}>
        {label}
      </AppText>
    </Touchable>
  );
};

const BUTTON: ViewStyle = {
  minHeight: 40,
  justifyContent: 'center',
  paddingHorizontal: 14,
  borderRadius: radii.sm,
};
