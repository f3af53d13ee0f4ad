import { useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useServices } from '@/app/services';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, hairline, shadows, spacing, usePalette, webStyle } from '@/ui';
import type { SignInOrigin } from '@/ui/navigation';
import { useFinishSignIn } from '../finish';
import type { ProviderId } from '../providers';
import { useAtStakeQuestion } from './at-stake-question';
import { AdultCheck, RegisterButton } from './before-sign-in';
import { ErrorMessage } from './ErrorMessage';
import { PhoneSection } from './PhoneSection';
import { ProviderButton } from './ProviderButton';
import { SignInHero } from './SignInHero';

type SignInPanelProps = {
  origin: SignInOrigin;
  /** For somebody who has not yet said that they are an adult. */
  askAdult?: boolean;
  onRegister?: () => void;
};

/** The one place to sign in or sign up; to the server both are the same. */
export const SignInPanel = ({ origin, askAdult = false, onRegister }: SignInPanelProps) => {
  const { auth } = useServices();
  const { surface } = usePalette();
  const finish = useFinishSignIn();
  const [ask, question] = useAtStakeQuestion();
  const [isAdult, setAdult] = useState(!askAdult);
  const [busy, setBusy] = useState<ProviderId | 'phone' | null>(null);
  const [error, setError] = useState<unknown>(null);

  const run = async (what: ProviderId | 'phone', work: () => Promise<void>) => {
    setBusy(what);
    setError(null);
    try {
      await work();
    } catch (failure) {
      setError(failure);
    } finally {
      setBusy(null);
    }
  };

  const signInWith = (provider: ProviderId) =>
    run(provider, async () => {
      if (await auth.signInWith(provider, ask)) finish(origin);
    });

  return (
    <View testID="sign-in-panel">
      <SignInHero />
      <View style={[CARD, { backgroundColor: surface }]}>
        <PanelHeading />
        {auth.providers.map((provider) => (
          <ProviderButton
            key={provider}
            provider={provider}
            busy={busy === provider}
            disabled={busy !== null || !isAdult}
            onPress={() => signInWith(provider)}
          />
        ))}
        {auth.phoneEnabled && auth.providers.length > 0 && <OrDivider />}
        {auth.phoneEnabled && (
          <PhoneSection
            origin={origin}
            isFree={busy === null}
            isSending={busy === 'phone'}
            isAllowed={isAdult}
            run={(work) => run('phone', work)}
          />
        )}
        <ErrorMessage error={error} />
        {askAdult && <AdultCheck isChecked={isAdult} onChange={setAdult} />}
        {onRegister && <RegisterButton onPress={onRegister} />}
      </View>
      {question}
    </View>
  );
};

const PanelHeading = () => {
  const { t } = useTranslator();
  const { auth } = useServices();
  const withApple = auth.providers.includes('google') ? LEADS.apple : LEADS.appleOnly;
  const leads = auth.providers.includes('apple') ? withApple : LEADS.noApple;
  return (
    <View style={{ gap: spacing.xs }}>
      <AppText variant="title" role="heading" style={CENTRED}>
        {t('auth.welcome.title')}
      </AppText>
      <AppText tone="muted" style={CENTRED}>
        {t(auth.phoneEnabled ? leads.phone : leads.noPhone)}
      </AppText>
    </View>
  );
};

const LEADS = {
  apple: { phone: 'auth.welcome.leadApple', noPhone: 'auth.welcome.leadAppleNoPhone' },
  appleOnly: { phone: 'auth.welcome.leadAppleOnly', noPhone: 'auth.welcome.leadAppleOnly' },
  noApple: { phone: 'auth.welcome.lead', noPhone: 'auth.welcome.leadNoPhone' },
} as const satisfies Record<string, Record<string, PlainKey>>;

const OrDivider = () => {
  const { t } = useTranslator();
  const line = (
    <View style={{ flex: 1, height: hairline(), backgroundColor: usePalette().lineStrong }} />
  );
  return (
    <View aria-hidden style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
      {line}
      <AppText variant="caption" tone="muted">
        {t('auth.welcome.or')}
      </AppText>
      {line}
    </View>
  );
};

const CENTRED = webStyle({ textAlign: 'center', textWrap: 'balance' });

/** How far the card is pulled up over the picture. */
const HERO_OVERLAP = 64;

const CARD: ViewStyle = {
  gap: 14,
  marginTop: -HERO_OVERLAP,
  padding: 20,
  paddingTop: spacing.lg,
  borderRadius: 36,
  ...shadows.md,
};
