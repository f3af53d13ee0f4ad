import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, Button, spacing } from '@/ui';
import { type RouteName, type RouteProps, useNavigation } from '@/ui/navigation';
import { startTexts } from '../boot/texts';
import { Guard } from '../Guard';
import { type ScreenLoader, screens } from './screens';

type AnyScreen = Awaited<ReturnType<ScreenLoader>>;

const loaded = new Map<ScreenLoader, AnyScreen>();

/** Once a screen's code is here, opening it waits for nothing. */
export const loadScreen = async (load: ScreenLoader): Promise<AnyScreen> => {
  const Screen = loaded.get(load) ?? (await load());
  loaded.set(load, Screen);
  return Screen;
};

/** Asks for the code of the screen that a start shows, so that it comes with everything else. */
export const loadFirstScreen = async (onboarded: boolean): Promise<void> => {
  const load = onboarded ? screens.Home : screens.Welcome;
  // Without it the screen itself offers another try.
  await loadScreen(load as ScreenLoader).catch(() => {});
};

type SlotState = { kind: 'loading' } | { kind: 'failed' } | { kind: 'ready'; Screen: AnyScreen };

/** A screen, or the way on when its code does not arrive or the screen itself breaks. */
export const ScreenSlot = ({ load, ...props }: { load: ScreenLoader } & RouteProps<RouteName>) => {
  const [state, setState] = useState<SlotState>(() => {
    const Screen = loaded.get(load);
    return Screen ? { kind: 'ready', Screen } : { kind: 'loading' };
  });
  const isLoading = state.kind === 'loading';

  useEffect(() => {
    if (!isLoading) return;
    let isWanted = true;
    const end = (next: SlotState) => isWanted && setState(next);
    loadScreen(load).then(
      (Screen) => end({ kind: 'ready', Screen }),
      () => end({ kind: 'failed' }),
    );
    return () => {
      isWanted = false;
    };
  }, [isLoading, load]);

  switch (state.kind) {
    case 'loading':
      return null;
    case 'failed':
      return <Failure text="errors.network" onRetry={() => setState({ kind: 'loading' })} />;
    case 'ready':
      return (
        <Guard fallback={(retry) => <Failure text="errors.internal" onRetry={retry} />}>
          <state.Screen {...props} />
        </Guard>
      );
  }
};

const Failure = ({ text, onRetry }: { text: PlainKey; onRetry: () => void }) => {
  const { t, language } = useTranslator();
  const navigation = useNavigation();
  return (
    <View
      role="alert"
      testID="screen-failed"
      style={{ flex: 1, justifyContent: 'center', padding: spacing.lg, gap: spacing.md }}
    >
      <AppText tone="muted">{t(text)}</AppText>
      <Button label={startTexts[language].failed.action} onPress={onRetry} testID="screen-retry" />
      {navigation.canGoBack() && (
        <Button label={t('common.back')} kind="ghost" onPress={navigation.goBack} />
      )}
    </View>
  );
};
