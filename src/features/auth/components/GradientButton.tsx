import type { ViewStyle } from 'react-native';
import { AppText, radii, Spinner, sizes, Touchable, useResolvedColorScheme, webStyle } from '@/ui';

const COLORS = {
  light: { from: '#43B581', to: '#1F7C53', ink: '#FFFFFF' },
  dark: { from: '#7ADDAB', to: '#3FB67C', ink: '#0B110E' },
} as const;

type GradientButtonProps = {
  label: string;
  busy: boolean;
  disabled: boolean;
  onPress: () => void;
  testID?: string;
};

export const GradientButton = ({ label, busy, disabled, onPress, testID }: GradientButtonProps) => {
  const { from, to, ink } = COLORS[useResolvedColorScheme()];
  const isOff = disabled || busy;
  return (
    <Touchable
      label={label}
      busy={busy}
      disabled={isOff}
      onPress={onPress}
      testID={testID}
      style={(pressed) => [
        PILL,
        gradient(from, to),
        (isOff || pressed) && { opacity: isOff ? 0.55 : 0.85 },
      ]}
    >
      {busy ? (
        <Spinner color={ink} />
      ) : (
        <AppText bold style={{ color: ink, textAlign: 'center' }}>
          {label}
        </AppText>
      )}
    </Touchable>
  );
};

const PILL: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  minHeight: sizes.cta,
  paddingHorizontal: 20,
  paddingVertical: 8,
  borderRadius: radii.pill,
};

// The web's own property, beyond what the React Native types know.
const gradient = (from: string, to: string) =>
  webStyle({ backgroundImage: `linear-gradient(to right, ${from}, ${to})` });
