import { useEffect, useRef, useState } from 'react';
import { useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { Button, useLatestAnswer } from '@/ui';
import { type SignInOrigin, useNavigation } from '@/ui/navigation';
import { isPlausiblePhone, maskPhone, normalisePhone } from '../contact';
import { type Country, countryOf } from '../countries';
import { CountrySheet } from './CountrySheet';
import { PhoneForm } from './PhoneForm';

type PhoneSectionProps = {
  origin: SignInOrigin;
  isFree: boolean;
  isSending: boolean;
  /** The person may sign in at all. */
  isAllowed: boolean;
  /** Runs a request for a code as the panel runs every sign-in: one at a time, its failure shown. */
  run: (work: () => Promise<void>) => void;
};

export const PhoneSection = ({ origin, isFree, isSending, isAllowed, run }: PhoneSectionProps) => {
  const { t } = useTranslator();
  const { auth } = useServices();
  const navigation = useNavigation();
  const isOnlyWay = auth.providers.length === 0;
  const [isOpen, setOpen] = useState(isOnlyWay);
  const [number, setNumber] = useState('');
  const [isInvalid, setInvalid] = useState(false);
  const [isChoosing, setChoosing] = useState(false);
  const [country, pickCountry] = useCountry();

  const send = () => {
    setInvalid(!isPlausiblePhone(number));
    if (!isPlausiblePhone(number)) return;
    run(async () => {
      const challenge = await auth.startPhone(number, country.iso);
      // Whoever has left meanwhile is not brought back.
      if (!navigation.isFocused()) return;
      navigation.navigate('OtpCode', {
        origin,
        channel: 'phone',
        destination: normalisePhone(number),
        shownDestination: maskPhone(number),
        region: country.iso,
        challengeId: challenge.challenge_id,
        resendAfter: challenge.resend_after,
      });
    });
  };

  if (!isOpen) {
    return (
      <Button
        kind="secondary"
        icon="phone"
        label={t('auth.welcome.withPhone')}
        disabled={!isFree}
        onPress={() => setOpen(true)}
        testID="with-phone"
      />
    );
  }
  return (
    <>
      <PhoneForm
        number={number}
        onChangeNumber={setNumber}
        country={country}
        onChangeCountry={() => setChoosing(true)}
        isInvalid={isInvalid}
        isSending={isSending}
        canEdit={isFree}
        canSend={isFree && isAllowed}
        onSend={send}
        autoFocus={!isOnlyWay}
      />
      <CountrySheet
        visible={isChoosing}
        selected={country.iso}
        onSelect={(picked) => {
          pickCountry(picked);
          setChoosing(false);
        }}
        onClose={() => setChoosing(false)}
      />
    </>
  );
};

/** Begins with the country that the server guesses, unless the person is faster. */
const useCountry = () => {
  const { auth } = useServices();
  const [country, setCountry] = useState(() => countryOf(null));
  const isPicked = useRef(false);
  const ask = useLatestAnswer();
  useEffect(() => {
    ask(auth.countryHint(), (code) => {
      if (code && !isPicked.current) setCountry(countryOf(code));
    });
  }, [ask, auth]);
  const pick = (picked: Country) => {
    isPicked.current = true;
    setCountry(picked);
  };
  return [country, pick] as const;
};
