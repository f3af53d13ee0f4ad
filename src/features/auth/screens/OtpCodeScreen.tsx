import { View } from 'react-native';
import { useDigits } from '@/app/services';
import { ZizuArt } from '@/features/companion';
import { bidiIsolate, shapeDigits, useTranslator } from '@/i18n';
import { AppText, Button, Card, LinkButton, LiveArea, Screen } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { OTP_LENGTH } from '../code';
import { useCodeCheck } from '../code-check';
import { CodeBoxes } from '../components/CodeBoxes';
import { ErrorMessage } from '../components/ErrorMessage';
import { ResendCode } from '../components/ResendCode';

export const OtpCodeScreen = ({ navigation, route }: RouteProps<'OtpCode'>) => {
  const { t } = useTranslator();
  const { code, isChecking, error, wasResent, type, verify, resend, resendAfter, question } =
    useCodeCheck(route.params);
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
      <CodeBoxes code={code} onChangeText={type} canEdit={!isChecking} />
      <ErrorMessage error={error} />
      <LiveArea>{wasResent && <AppText tone="muted">{t('auth.otp.resent')}</AppText>}</LiveArea>
      <Button
        label={t('auth.otp.verify')}
        busy={isChecking}
        disabled={code.length < OTP_LENGTH}
        onPress={verify}
        testID="verify-code"
      />
      <ResendCode resendAfter={resendAfter} onResend={resend} />
      {question}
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
