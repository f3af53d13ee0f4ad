import { useState } from 'react';
import { ROUTES } from '@/app/navigation/routes';
import type { Screens } from '@/app/navigation/screens';
import { AppText, BottomSheet, Button, ListRow, Screen } from '@/ui';
import {
  Later,
  type Navigation,
  type RouteName,
  type RouteProps,
  useSystemBack,
} from '@/ui/navigation';

/** A screen that says where it is and leads on to others. */
const standIn =
  (...leadsTo: RouteName[]) =>
  async () =>
  ({ navigation, route }: RouteProps<RouteName>) => (
    <Screen testID={`${route.name}-screen`} topInset={route.name === 'Home'}>
      <AppText variant="title" accessibilityRole="header">
        {route.name}
      </AppText>
      <AppText testID={`${route.name}-params`}>{JSON.stringify(route.params ?? null)}</AppText>
      {leadsTo.map((name) => (
        <Button
          key={name}
          label={name}
          onPress={() => (navigation as AnyNavigation).navigate(name)}
          testID={`${route.name}-to-${name}`}
        />
      ))}
    </Screen>
  );

type AnyNavigation = Omit<Navigation, 'navigate'> & { navigate: (name: RouteName) => void };

/** As long as a year of entries, of which a phone shows the first dozen. */
const LongList = () => (
  <Screen testID="WeightList-screen">
    <Rows from={0} to={12} />
    <Later>
      <Rows from={12} to={365} />
    </Later>
  </Screen>
);

const Rows = ({ from, to }: { from: number; to: number }) =>
  Array.from({ length: to - from }, (_, index) => `Entry ${from + index}`).map((title) => (
    <ListRow key={title} icon="weight" title={title} onPress={() => {}} />
  ));

const WithSheet = () => {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <Screen testID="Body-screen">
      <Button label="Open" onPress={() => setOpen(true)} testID="open-sheet" />
      <BottomSheet visible={isOpen} onClose={close} label="Sheet" closeLabel="Close" testID="sheet">
        <AppText>Sheet</AppText>
      </BottomSheet>
    </Screen>
  );
};

const InSteps = () => {
  const [step, setStep] = useState(1);
  useSystemBack(step > 1 ? () => setStep(step - 1) : null);
  return (
    <Screen testID="MealAnalysis-screen">
      <Button label={`Step ${step}`} onPress={() => setStep(step + 1)} testID="next-step" />
    </Screen>
  );
};

const Broken = () => {
  throw new Error('This screen is broken on purpose');
};

const PLAIN = Object.fromEntries(Object.keys(ROUTES).map((name) => [name, standIn()]));

export const screens: Screens = {
  ...(PLAIN as Screens),
  Welcome: standIn('OnboardingPromise'),
  Home: standIn(
    'Settings',
    'DoseLog',
    'MedicationDetail',
    'WeightList',
    'Badges',
    'Share',
    'MealAnalysis',
  ),
  Zizu: standIn('Water'),
  Settings: standIn('CompanionSettings', 'MedicationList', 'Home'),
  MedicationList: standIn('MedicationDetail'),
  DoseLog: standIn('InjectionSite'),
  Body: async () => WithSheet,
  MealAnalysis: async () => InSteps,
  WeightList: async () => LongList,
  Badges: async () => Broken,
  Share: async () => (await import('./late-screen')).LateScreen,
};
