import { AppText, Screen } from '@/ui';

/** A file of its own, as the screens of the application are. */
export const LateScreen = () => (
  <Screen testID="Share-screen">
    <AppText>Here at last</AppText>
  </Screen>
);
