import { View, type ViewStyle } from 'react-native';
import { usePreferences, useServices } from '@/app/services';
import { nextLanguage, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  MIN_TOUCH,
  radii,
  Touchable,
  typeface,
  usePalette,
  ZelmoWordmark,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { Heading } from '../components/Heading';
import { HelloPicture } from '../components/HelloPicture';
import { RestartNotice } from '../components/RestartNotice';
import { StepScreen } from '../components/StepScreen';

export const WelcomeScreen = ({ navigation }: RouteProps<'Welcome'>) => {
  const { t } = useTranslator();
  return (
    <StepScreen
      testID="welcome-screen"
      onward={
        <>
          <Button
            label={t('onboarding.hello.start')}
            onPress={() => navigation.navigate('OnboardingPromise')}
            testID="welcome-start"
          />
          <Button
            kind="ghost"
            label={t('onboarding.hello.haveAccount')}
            onPress={() => navigation.navigate('OnboardingAccount', { returning: true })}
            testID="welcome-have-account"
          />
        </>
      }
    >
      <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
        <ZelmoWordmark height={32} label={t('onboarding.hello.brand')} />
        <LanguageChip />
      </View>
      <RestartNotice />
      <HelloPicture />
      <Heading title={t('onboarding.hello.title')} lead={t('onboarding.hello.body')} />
    </StepScreen>
  );
};

/** Offers the next language; four presses lead back to the first. */
const LanguageChip = () => {
  const { t } = useTranslator();
  const { preferences } = useServices();
  const next = nextLanguage(usePreferences().language);
  const { lineStrong, surfaceSunken } = usePalette();
  return (
    <Touchable
      label={t('onboarding.hello.switchLanguage', { name: t(`language.names.${next}`) })}
      onPress={() => preferences.set('language', next)}
      slop={8}
      testID="language-chip"
      style={(pressed) => [
        CHIP,
        { borderColor: lineStrong },
        pressed && { backgroundColor: surfaceSunken },
      ]}
    >
      <AppText variant="label" style={typeface(next, 'bold')}>
        {t(`onboarding.hello.short.${next}`)}
      </AppText>
    </Touchable>
  );
};

const CHIP: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  minWidth: MIN_TOUCH,
  minHeight: 32,
  paddingHorizontal: 12,
  borderWidth: 1,
  borderRadius: radii.pill,
};
