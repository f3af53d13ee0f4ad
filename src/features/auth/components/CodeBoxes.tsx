import { TextInput, View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { AppText, radii, usePalette, webStyle } from '@/ui';
import { OTP_LENGTH } from '../code';

type CodeBoxesProps = {
  code: string;
  onChangeText: (text: string) => void;
  canEdit: boolean;
};

/** The boxes are for the eye; an invisible field over them takes the typing. */
export const CodeBoxes = ({ code, onChangeText, canEdit }: CodeBoxesProps) => {
  const { t } = useTranslator();
  return (
    <View>
      <View aria-hidden {...{ dir: 'ltr' }} style={ROW}>
        {POSITIONS.map((position) => (
          <Box
            key={position}
            digit={code[position]}
            isActive={position === Math.min(code.length, OTP_LENGTH - 1)}
          />
        ))}
      </View>
      <TextInput
        aria-label={t('auth.otp.label')}
        value={code}
        onChangeText={onChangeText}
        inputMode="numeric"
        // Browsers look for it in the text messages, too.
        autoComplete="one-time-code"
        maxLength={2 * OTP_LENGTH}
        editable={canEdit}
        autoFocus
        caretHidden
        testID="code-field"
        style={FIELD}
        {...{ dir: 'ltr' }}
      />
    </View>
  );
};

const Box = ({ digit, isActive }: { digit: string | undefined; isActive: boolean }) => {
  const { lineStrong, primary, surface } = usePalette();
  const digits = useDigits();
  return (
    <View
      style={[
        BOX,
        { backgroundColor: surface, borderColor: isActive ? primary : lineStrong },
        isActive && { borderWidth: 2 },
      ]}
    >
      {digit !== undefined && (
        <AppText weight="extrabold" style={{ fontSize: 24, lineHeight: 32 }}>
          {shapeDigits(digit, digits)}
        </AppText>
      )}
    </View>
  );
};

const POSITIONS = Array.from({ length: OTP_LENGTH }, (_, position) => position);

const ROW: ViewStyle = { flexDirection: 'row', justifyContent: 'center', gap: 8 };

const BOX: ViewStyle = {
  flex: 1,
  alignItems: 'center',
  justifyContent: 'center',
  maxWidth: 52,
  aspectRatio: 0.86,
  borderWidth: 1,
  borderRadius: radii.md,
};

const FIELD = webStyle({
  position: 'absolute',
  top: 0,
  bottom: 0,
  start: 0,
  end: 0,
  opacity: 0.02,
  color: 'transparent',
  // The active box shows the focus.
  outlineStyle: 'none',
});
