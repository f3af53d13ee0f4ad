import { useRef, useState } from 'react';
import { useServices } from '@/app/services';
import type { RouteParams } from '@/ui/navigation';
import { normaliseOtp, OTP_LENGTH } from './code';
import { useFinishSignIn } from './finish';

/** Checks what is typed on the code screen, and asks for another code. */
export const useCodeCheck = ({
  origin,
  destination,
  region,
  ...params
}: Readonly<RouteParams['OtpCode']>) => {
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
