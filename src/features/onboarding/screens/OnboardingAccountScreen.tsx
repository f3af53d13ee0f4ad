import { SignInPanel } from '@/features/auth';
import { Screen } from '@/ui';
import type { RouteProps } from '@/ui/navigation';

/** The end of the journey, and the short way for somebody who has an account. */
export const OnboardingAccountScreen = ({ navigation, route }: RouteProps<'OnboardingAccount'>) => {
  const isReturning = route.params?.returning === true;
  return (
    <Screen testID="onboarding-account">
      <SignInPanel
        origin="onboarding"
        askAdult={isReturning}
        onRegister={isReturning ? () => navigation.navigate('OnboardingPromise') : undefined}
      />
    </Screen>
  );
};
