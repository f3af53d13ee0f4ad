import { View, type ViewStyle } from 'react-native';
import { usePreferences, useServices } from '@/app/services';
import { ZIZU_WELCOME, ZizuArt } from '@/features/companion';
import { nextLanguage, useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  MIN_TOUCH,
  radii,
  Screen,
  shadows,
  spacing,
  Touchable,
  typeface,
  usePalette,
  VemuIcon,
  ZelmoWordmark,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { Heading } from '../parts/Heading';
import { RestartNotice } from '../parts/RestartNotice';

export const WelcomeScreen = ({ navigation }: RouteProps<'Welcome'>) => {
  const { t } = useTranslator();
  return (
    <Screen testID="welcome-screen" topInset>
      <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
        <ZelmoWordmark height={32} label={t('onboarding.hello.brand')} />
        <LanguageChip />
      </View>
      <RestartNotice />
      <HelloPicture />
      <Heading title={t('onboarding.hello.title')} lead={t('onboarding.hello.body')} />
      <View style={{ gap: spacing.sm }}>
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
      </View>
    </Screen>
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

const HelloPicture = () => {
  const { t } = useTranslator();
  const { primarySoft, surface } = usePalette();
  return (
    <View style={PICTURE}>
      <View aria-hidden style={[CIRCLE, { backgroundColor: primarySoft }]} />
      <View aria-hidden style={{ position: 'absolute', top: 120, end: 12 }}>
        <VemuIcon name="water" size={40} />
      </View>
      <ZizuArt pose="wave" width={225} height={300} still={ZIZU_WELCOME} />
      <View aria-hidden style={{ position: 'absolute', bottom: 40, start: 8 }}>
        <VemuIcon name="tablet" size={52} />
      </View>
      <View style={[SPEECH, { backgroundColor: surface }]}>
        <AppText weight="extrabold">{t('onboarding.hello.bubble')}</AppText>
      </View>
    </View>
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

const PICTURE: ViewStyle = { height: 340, alignItems: 'center', justifyContent: 'flex-end' };

const CIRCLE: ViewStyle = {
  position: 'absolute',
  top: 30,
  width: 300,
  height: 300,
  borderRadius: 150,
};

const SPEECH: ViewStyle = {
  position: 'absolute',
  top: 0,
  start: 0,
  paddingHorizontal: 18,
  paddingVertical: 12,
  borderRadius: radii.lg,
  borderBottomEndRadius: 6,
  ...shadows.md,
};
