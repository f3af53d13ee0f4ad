import { useId, useState } from 'react';
import { TextInput, View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  fontSizes,
  hairline,
  Icon,
  MIN_TOUCH,
  sizes,
  thickBorder,
  typeface,
  useFontScale,
  usePalette,
  webStyle,
} from '@/ui';
import { normalisePhone } from '../contact';
import { type Country, DEFAULT_COUNTRY } from '../countries';
import { CountryChip } from './CountryChip';
import { GradientButton } from './GradientButton';

export type PhoneFormProps = {
  number: string;
  onChangeNumber: (number: string) => void;
  country: Country;
  onChangeCountry: () => void;
  isInvalid: boolean;
  /** A code is being asked for. */
  isSending: boolean;
  canEdit: boolean;
  canSend: boolean;
  onSend: () => void;
  /** The person has just asked for the field. */
  autoFocus: boolean;
};

/** Whether a number says itself which country it belongs to. */
export const hasCountryCode = (text: string): boolean => /^(\+|00)/.test(normalisePhone(text));

export const PhoneForm = (props: PhoneFormProps) => {
  const { t } = useTranslator();
  const { isInvalid, isSending, canSend, onSend } = props;
  const hint = useId();
  return (
    <View style={{ gap: 10 }}>
      <AppText variant="caption" bold aria-hidden>
        {t('auth.phone.label')}
      </AppText>
      <NumberRow {...props} hint={hint} />
      {isInvalid ? (
        <AppText id={hint} variant="caption" tone="danger" role="alert">
          {t('auth.phone.invalid')}
        </AppText>
      ) : (
        <AppText id={hint} variant="caption" tone="muted">
          {t('auth.phone.hint')}
        </AppText>
      )}
      <GradientButton
        label={t('auth.welcome.send')}
        busy={isSending}
        disabled={!canSend}
        onPress={onSend}
        testID="send-code"
      />
    </View>
  );
};

const NumberRow = ({
  number,
  onChangeNumber,
  country,
  onChangeCountry,
  isInvalid,
  canEdit,
  canSend,
  onSend,
  autoFocus,
  hint,
}: PhoneFormProps & { hint: string }) => {
  const { t, language } = useTranslator();
  const { danger, ink, inkMuted, line, primary, surfaceSunken } = usePalette();
  const scale = useFontScale();
  // Larger letters need the whole width for the number.
  const isStacked = scale > 1.15;
  const [isFocused, setFocused] = useState(false);
  const border = () => {
    if (isInvalid) return danger;
    return isFocused ? primary : line;
  };
  return (
    <View
      // Numbers are written from left to right in every language, and what leads them stands left.
      {...{ dir: 'ltr' }}
      style={[
        ROW,
        isStacked && STACKED,
        { ...thickBorder(border(), isFocused ? 2 : 1), backgroundColor: surfaceSunken },
      ]}
    >
      {hasCountryCode(number) ? (
        <Icon name="phone" size={22} color={inkMuted} />
      ) : (
        <CountryChip country={country} disabled={!canEdit} onPress={onChangeCountry} />
      )}
      {!isStacked && <View style={{ width: hairline(), height: 24, backgroundColor: inkMuted }} />}
      <TextInput
        aria-label={t('auth.phone.label')}
        value={number}
        onChangeText={onChangeNumber}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        onSubmitEditing={() => canSend && onSend()}
        placeholder={country.iso === DEFAULT_COUNTRY ? t('auth.phone.placeholder') : undefined}
        placeholderTextColor={inkMuted}
        inputMode="tel"
        autoComplete="tel"
        autoCapitalize="none"
        autoCorrect={false}
        enterKeyHint="send"
        maxLength={PHONE_FIELD_MAX}
        editable={canEdit}
        autoFocus={autoFocus}
        testID="phone-number"
        style={[
          FIELD,
          typeface(language, 'medium'),
          { color: ink, fontSize: fontSizes.heading * scale },
        ]}
        {...{ 'aria-describedby': hint, 'aria-invalid': isInvalid || undefined }}
      />
    </View>
  );
};

const PHONE_FIELD_MAX = 32;

const ROW: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: sizes.cta,
  paddingHorizontal: 18,
  borderRadius: sizes.cta / 2,
};

const STACKED: ViewStyle = { flexDirection: 'column', alignItems: 'flex-start', gap: 0 };

// The row shows the focus; the browser's own ring would stand inside it as a second one.
const FIELD = webStyle({
  flexGrow: 1,
  flexShrink: 1,
  flexBasis: 'auto',
  minWidth: 0,
  minHeight: MIN_TOUCH,
  alignSelf: 'stretch',
  outlineStyle: 'none',
});
