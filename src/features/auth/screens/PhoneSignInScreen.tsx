import { Screen } from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { SignInPanel } from '../components/SignInPanel';

export const PhoneSignInScreen = ({ route }: RouteProps<'PhoneSignIn'>) => (
  <Screen testID="phone-sign-in">
    <SignInPanel origin={route.params.origin} />
  </Screen>
);
