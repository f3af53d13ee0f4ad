import { useAuthState, useServices } from '@/app/services';
import { useTranslator } from '@/i18n';
import { LinkRow } from './LinkRow';

export const SignInRows = () => {
  const { t } = useTranslator();
  const { phoneEnabled, providers } = useServices().auth;
  if (useAuthState().status !== 'signed_out') return null;
  const hint = () => {
    if (phoneEnabled) return t('account.signInHint');
    const [only, second] = providers;
    if (!only || second) return t('account.signInHintNoPhone');
    return t('account.signInHintOnly', { provider: t(`account.providers.${only}`) });
  };
  return (
    <LinkRow
      to={['PhoneSignIn', { origin: 'settings' }]}
      icon={phoneEnabled ? 'phone' : 'user'}
      title={t('account.signIn')}
      subtitle={hint()}
      testID="open-sign-in"
    />
  );
};
