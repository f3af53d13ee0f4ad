import { useServices } from '@/app/services';
import { type RouteName, type SignInOrigin, useNavigation } from '@/ui/navigation';

const SIGN_IN_SCREENS: ReadonlySet<string> = new Set<RouteName>(['PhoneSignIn', 'OtpCode']);

/** Ends the first run: from here on the application opens on home. */
export const useFinishOnboarding = (): (() => void) => {
  const { completeOnboarding } = useServices();
  const navigation = useNavigation();
  return () => {
    completeOnboarding();
    navigation.reset({ index: 0, routes: [{ name: 'Home' }] });
  };
};

/** Leads on after a sign-in, by where it was begun. */
export const useFinishSignIn = (): ((origin: SignInOrigin) => void) => {
  const finishOnboarding = useFinishOnboarding();
  const navigation = useNavigation();
  return (origin) => {
    if (origin === 'onboarding') {
      finishOnboarding();
      return;
    }
    // A provider can answer long after the person has gone on to something else.
    const front = navigation.getState().routes.at(-1)?.name ?? '';
    if (SIGN_IN_SCREENS.has(front)) navigation.popTo(origin === 'home' ? 'Home' : 'Settings');
  };
};
