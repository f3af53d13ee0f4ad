import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Icon, MIN_TOUCH, radii, Touchable, usePalette } from '@/ui';

type AdultCheckProps = { isChecked: boolean; onChange: (isChecked: boolean) => void };

/** Nobody signs in before it is ticked. */
export const AdultCheck = ({ isChecked, onChange }: AdultCheckProps) => {
  const { t } = useTranslator();
  const { inkInverse, lineStrong, primary } = usePalette();
  return (
    <Touchable
      role="checkbox"
      label={t('auth.welcome.adult')}
      checked={isChecked}
      onPress={() => onChange(!isChecked)}
      testID="adult-check"
      style={CHECK}
    >
      <View
        style={[
          BOX,
          { borderColor: isChecked ? primary : lineStrong },
          isChecked && { backgroundColor: primary },
        ]}
      >
        {isChecked && <Icon name="check" size={16} strokeWidth={3} color={inkInverse} />}
      </View>
      <AppText variant="caption" tone="muted" style={{ flexShrink: 1 }}>
        {t('auth.welcome.adult')}
      </AppText>
    </Touchable>
  );
};

export const RegisterButton = ({ onPress }: { onPress: () => void }) => {
  const { t } = useTranslator();
  const { line, surfaceSunken } = usePalette();
  return (
    <Touchable
      label={`${t('auth.welcome.notYet')} ${t('auth.welcome.register')}`}
      onPress={onPress}
      testID="register"
      style={(pressed) => [
        REGISTER,
        { borderColor: line },
        pressed && { backgroundColor: surfaceSunken },
      ]}
    >
      <AppText variant="caption" tone="muted">
        {t('auth.welcome.notYet')}
      </AppText>
      <AppText variant="caption" bold>
        {t('auth.welcome.register')}
      </AppText>
    </Touchable>
  );
};

const CHECK: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  gap: 10,
  minHeight: MIN_TOUCH,
};

const BOX: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  width: 22,
  height: 22,
  borderWidth: 1,
  borderRadius: 6,
};

const REGISTER: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignContent: 'center',
  justifyContent: 'center',
  columnGap: 6,
  minHeight: MIN_TOUCH,
  paddingHorizontal: 20,
  paddingVertical: 8,
  borderWidth: 1,
  borderRadius: radii.pill,
};
