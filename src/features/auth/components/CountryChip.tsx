import type { ViewStyle } from 'react-native';
import { contentLanguageOf, useTranslator } from '@/i18n';
import { AppText, Icon, MIN_TOUCH, Touchable, usePalette } from '@/ui';
import { type Country, dialText, flagOf } from '../countries';

type CountryChipProps = { country: Country; disabled?: boolean; onPress: () => void };

/** The country of the number beside it, written from left to right like the number. */
export const CountryChip = ({ country, disabled = false, onPress }: CountryChipProps) => {
  const { t, language } = useTranslator();
  const { inkMuted } = usePalette();
  const name = country[contentLanguageOf(language)];
  return (
    <Touchable
      label={t('auth.country.change', { name, code: dialText(country) })}
      disabled={disabled}
      onPress={onPress}
      slop={6}
      testID="country-chip"
      style={(pressed) => [CHIP, pressed && { opacity: 0.7 }]}
    >
      <Flag code={country.iso} />
      <AppText aria-hidden variant="heading" weight="medium" {...LEFT_TO_RIGHT}>
        {dialText(country)}
      </AppText>
      <Icon name="chevronDown" size={16} color={inkMuted} />
    </Touchable>
  );
};

export const Flag = ({ code }: { code: string }) => (
  <AppText aria-hidden style={{ fontSize: 22, lineHeight: 28 }}>
    {flagOf(code)}
  </AppText>
);

/** Codes and numbers run so in every language. */
export const LEFT_TO_RIGHT = { dir: 'ltr' } as const;

const CHIP: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 6,
  minHeight: MIN_TOUCH,
};
