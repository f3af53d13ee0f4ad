import { useRef, useState } from 'react';
import { useServices } from '@/app/services';
import { type RouteParams, useNavigation } from '@/ui/navigation';
import { normaliseOtp, OTP_LENGTH } from './code';
import { useAtStakeQuestion } from './components/at-stake-question';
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
  const navigation = useNavigation();
  const [ask, question] = useAtStakeQuestion();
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
      if (await send(challenge.challenge_id, typed, ask)) finish(origin);
      // The code is spent, and another one would lead to the same question.
      else if (navigation.isFocused()) navigation.goBack();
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
    /** Open above the screen while another account's entries are at stake. */
    question,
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
