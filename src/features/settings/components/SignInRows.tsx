import { useAuthState, useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { LinkRow } from './LinkRow';

export const SignInRows = () => {
  const { t } = useTranslator();
  const { phoneEnabled } = useServices().auth;
  if (useAuthState().status !== 'signed_out') return null;
  return (
    <LinkRow
      to={['PhoneSignIn', { origin: 'settings' }]}
      icon={phoneEnabled ? 'phone' : 'user'}
      title={t('account.signIn')}
      subtitle={t(phoneEnabled ? 'account.signInHint' : 'account.signInHintNoPhone')}
      testID="open-sign-in"
    />
  );
};
