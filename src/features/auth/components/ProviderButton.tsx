import { View, type ViewStyle } from 'react-native';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, radii, Spinner, sizes, Touchable, usePalette } from '@/ui';
import type { ProviderId } from '../providers';
import { ProviderLogo } from './ProviderLogo';

const LABELS: Record<ProviderId, PlainKey> = {
  google: 'auth.welcome.google',
  apple: 'auth.welcome.apple',
};

type ProviderButtonProps = {
  provider: ProviderId;
  busy: boolean;
  disabled: boolean;
  onPress: () => void;
};

export const ProviderButton = ({ provider, busy, disabled, onPress }: ProviderButtonProps) => {
  const { t } = useTranslator();
  const { bg, ink, line, surface } = usePalette();
  const look =
    provider === 'apple'
      ? { ground: ink, border: ink, foreground: bg }
      : { ground: surface, border: line, foreground: ink };
  const isOff = disabled || busy;
  return (
    <Touchable
      label={t(LABELS[provider])}
      busy={busy}
      disabled={isOff}
      onPress={onPress}
      testID={`sign-in-${provider}`}
      style={(pressed) => [
        PILL,
        { backgroundColor: look.ground, borderColor: look.border },
        (isOff || pressed) && { opacity: isOff ? 0.55 : 0.8 },
      ]}
    >
      {busy ? (
        <Spinner size={24} color={look.foreground} />
      ) : (
        <ProviderLogo provider={provider} color={look.foreground} />
      )}
      <View style={{ flexShrink: 1 }}>
        <AppText bold style={{ color: look.foreground, textAlign: 'center' }}>
          {t(LABELS[provider])}
        </AppText>
      </View>
    </Touchable>
  );
};

const PILL: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  gap: 12,
  minHeight: sizes.cta,
  paddingHorizontal: 20,
  paddingVertical: 8,
  borderWidth: 1,
  borderRadius: radii.pill,
};
