import { useEffect, useState } from 'react';
import { useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { realTimers } from '@/platform/time';
import { Button, FootNote } from '@/ui';
import { secondsUntil } from '../code';

type ResendCodeProps = {
  /** No new code may be asked for before this instant. */
  resendAfter: string;
  onResend: () => void;
};

export const ResendCode = ({ resendAfter, onResend }: ResendCodeProps) => {
  const { t } = useTranslator();
  const seconds = useSecondsUntil(resendAfter);
  if (seconds > 0) {
    return <FootNote>{t('auth.otp.resendIn', { seconds })}</FootNote>;
  }
  return (
    <Button kind="ghost" label={t('auth.otp.resend')} onPress={onResend} testID="resend-code" />
  );
};

const TICK_MS = 1000;

const useSecondsUntil = (instant: string): number => {
  const { clock } = useServices();
  const [, setTicks] = useState(0);
  const seconds = secondsUntil(instant, clock());
  const isWaiting = seconds > 0;
  useEffect(() => {
    if (!isWaiting) return;
    const tick = () => {
      setTicks((ticks) => ticks + 1);
      timer = realTimers.set(tick, TICK_MS);
    };
    let timer = realTimers.set(tick, TICK_MS);
    return () => realTimers.clear(timer);
  }, [isWaiting]);
  return seconds;
};
