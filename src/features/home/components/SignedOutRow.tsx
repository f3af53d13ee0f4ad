import { View, type ViewStyle } from 'react-native';
import { useAuthState, useServices } from '@/app/services';
import { wasSessionLost } from '@/data/account';
import { useTranslator } from '@/i18n';
import { NavRow, RowGroup, radii, shadows } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useChangedElsewhere } from '../changed-elsewhere';

/** Says that nothing is backed up any more, to whoever has not signed out themselves. */
export const SignedOutRow = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { db } = useServices().localTexts;
  const isSignedOut = useAuthState().status === 'signed_out';
  const isShown = useChangedElsewhere(isSignedOut && wasSessionLost(db));
  if (!isShown) return null;
  return (
    <View style={RAISED}>
      <RowGroup>
        <NavRow
          icon="user"
          title={t('account.signIn')}
          subtitle={t('account.revoked')}
          onPress={() => navigation.navigate('PhoneSignIn', { origin: 'home' })}
          testID="home-signed-out"
        />
      </RowGroup>
    </View>
  );
};

/** Like the cards around it. */
const RAISED: ViewStyle = { borderRadius: radii.lg, ...shadows.sm };
