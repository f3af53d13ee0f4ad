import { BaseNavigationContainer, type NavigationContainerRef } from '@react-navigation/native';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { appLinks, systemBack } from '@/platform/links';
import { type RouteParams, type StackEntry, stackOf } from '@/ui/navigation';
import { readLink } from './links';
import { ScreenStack } from './ScreenStack';
import { screens as allScreens, type Screens } from './screens';
import { useWarmUp } from './useWarmUp';

type RootNavigatorProps = {
  /** Decides where the application begins. Links are followed only while it is true. */
  onboarded: boolean;
  screens?: Screens;
};

/** Every screen of the application. Given a new key, it begins again. */
export const RootNavigator = ({ onboarded, screens = allScreens }: RootNavigatorProps) => {
  const container = useRef<NavigationContainerRef<RouteParams>>(null);
  const [initialState] = useState(() => {
    const url = appLinks.addressLink();
    return onboarded && url !== null ? stackFor(url) : undefined;
  });
  // Before anything on the screens adds to the page's history.
  useLayoutEffect(() => appLinks.clearAddress(), []);

  useEffect(() => {
    if (!onboarded) return;
    return appLinks.subscribe((url) => {
      const state = stackFor(url, container.current?.getRootState()?.routes[0]);
      if (state) container.current?.resetRoot(state);
    });
  }, [onboarded]);

  useEffect(() => {
    const steps = () => container.current?.getRootState()?.index ?? 0;
    return systemBack.add({ steps, goBack: () => container.current?.goBack() }, 'lowest');
  }, []);

  useWarmUp(screens, onboarded);

  return (
    <BaseNavigationContainer
      ref={container}
      initialState={initialState}
      onStateChange={systemBack.update}
    >
      <ScreenStack initialRouteName={onboarded ? 'Home' : 'Welcome'} screens={screens} />
    </BaseNavigationContainer>
  );
};

const stackFor = (url: string, root?: StackEntry) => {
  const target = readLink(url);
  return target ? stackOf(root, target.name, target.params) : undefined;
};
