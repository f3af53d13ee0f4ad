import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useDigits, useServices } from '@/app/services';
import { ZizuArt } from '@/features/companion';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import { AppText, Button, Card, LinkButton, Screen } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { normaliseOtp, OTP_LENGTH } from '../code';
import { useFinishSignIn } from '../finish';
import { CodeBoxes } from '../parts/CodeBoxes';
import { ErrorMessage } from '../parts/ErrorMessage';
import { ResendCode } from '../parts/ResendCode';

export const OtpCodeScreen = ({ navigation, route }: RouteProps<'OtpCode'>) => {
  const { t } = useTranslator();
  const { code, isChecking, error, wasResent, type, verify, resend, resendAfter } = useCodeCheck(
    route.params,
  );
  return (
    <Screen testID="otp-code">
      <Card tone="soft" style={{ alignItems: 'center' }}>
        <ZizuArt pose="note" width={120} height={160} />
      </Card>
      <View style={{ gap: 4 }}>
        <AppText variant="title" role="heading">
          {t('auth.otp.title')}
        </AppText>
        <SentTo {...route.params} />
        {navigation.canGoBack() && (
          <LinkButton
            label={t(isPhone(route.params) ? 'auth.otp.changePhone' : 'auth.otp.changeEmail')}
            onPress={navigation.goBack}
          />
        )}
      </View>
      <CodeBoxes
        code={code}
        onChangeText={type}
        canEdit={!isChecking}
        autoComplete={isPhone(route.params) ? 'sms-otp' : 'one-time-code'}
      />
      <ErrorMessage error={error} />
      {wasResent && (
        <AppText tone="muted" aria-live="polite">
          {t('auth.otp.resent')}
        </AppText>
      )}
      <Button
        label={t('auth.otp.verify')}
        busy={isChecking}
        disabled={code.length < OTP_LENGTH}
        onPress={verify}
        testID="verify-code"
      />
      <ResendCode resendAfter={resendAfter} onResend={resend} />
    </Screen>
  );
};

type Params = RouteProps<'OtpCode'>['route']['params'];

const isPhone = ({ channel }: Params) => channel === 'phone';

const SentTo = (params: Params) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { shownDestination } = params;
  return (
    <AppText variant="caption" tone="muted">
      {isPhone(params)
        ? t('auth.otp.bodySms', { phone: bidiIsolate(shapeDigits(shownDestination, digits)) })
        : t('auth.otp.body', { email: bidiIsolate(shownDestination) })}
    </AppText>
  );
};

const useCodeCheck = ({ origin, destination, region, ...params }: Params) => {
  const { auth } = useServices();
  const finish = useFinishSignIn();
  const [challenge, setChallenge] = useState({
    challenge_id: params.challengeId,
    resend_after: params.resendAfter,
  });
  const [code, setCode] = useState('');
  const [isChecking, setChecking] = useState(false);
  const [error, setError] = useState<unknown>(null);
  const [wasResent, setResent] = useState(false);
  // A complete code is sent once by itself; only the button sends the same one again.
  const lastTried = useRef('');
  const isResending = useRef(false);

  const check = async (typed: string) => {
    if (typed.length < OTP_LENGTH || typed === lastTried.current) return;
    lastTried.current = typed;
    setChecking(true);
    setError(null);
    try {
      const send = params.channel === 'phone' ? auth.verifyPhone : auth.verifyEmail;
      await send(challenge.challenge_id, typed);
      finish(origin);
    } catch (failure) {
      setError(failure);
      setChecking(false);
    }
  };

  const resend = async () => {
    if (isResending.current) return;
    isResending.current = true;
    setError(null);
    setResent(false);
    try {
      setChallenge(
        params.channel === 'phone'
          ? await auth.startPhone(destination, region)
          : await auth.startEmail(destination),
      );
      setCode('');
      lastTried.current = '';
      setResent(true);
    } catch (failure) {
      setError(failure);
    } finally {
      isResending.current = false;
    }
  };

  return {
    code,
    isChecking,
    error,
    wasResent,
    resendAfter: challenge.resend_after,
    type: (text: string) => {
      const typed = normaliseOtp(text);
      setCode(typed);
      if (typed.length < OTP_LENGTH) lastTried.current = '';
      void check(typed);
    },
    verify: () => {
      lastTried.current = '';
      void check(code);
    },
    resend,
  };
};
