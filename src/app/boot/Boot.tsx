import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useStore } from 'zustand';
import { keepApplicationOffline } from '@/platform/offline';
import type { StorageAnswer } from '@/platform/storage';
import { usePalette } from '@/ui';
import { StartNotice } from './StartNotice';
import { StorageBanner } from './StorageBanner';
import { type StartState, startApplication } from './start';

type BootProps = { early?: Promise<StorageAnswer> };

/** What stands on the page: the application, or why it is not there yet and the way to it. */
export const Boot = ({ early }: BootProps) => {
  const [state, setState] = useState<StartState>({ kind: 'starting' });
  const start = useCallback((takeOver: boolean, opening?: Promise<StorageAnswer>) => {
    setState({ kind: 'starting' });
    void startApplication(takeOver, opening).then((next) => {
      setState(next);
      // Not earlier: fetching everything for later must not slow down the first start.
      if (next.kind === 'ready') keepApplicationOffline();
    });
  }, []);
  useEffect(() => start(false, early), [start, early]);

  switch (state.kind) {
    case 'starting':
      return <Starting />;
    case 'busy':
      return <StartNotice notice="busy" onAction={() => start(true)} />;
    case 'failed':
      return (
        <StartNotice
          notice="failed"
          detail={state.error instanceof Error ? state.error.message : String(state.error)}
          onAction={() => start(false)}
        />
      );
    case 'ready':
      return <Running {...state} comeBack={() => start(true)} />;
  }
};

const Starting = () => <View style={{ flex: 1, backgroundColor: usePalette().bg }} />;

type RunningProps = Omit<StartState & { kind: 'ready' }, 'kind'> & { comeBack: () => void };

const Running = ({ App, services, storage, comeBack }: RunningProps) => {
  const { health } = useStore(storage.health);
  const { language } = useStore(services.preferences.store, (state) => state.effective);
  if (health === 'elsewhere') {
    return <StartNotice notice="elsewhere" language={language} onAction={comeBack} />;
  }
  return (
    <>
      <StorageBanner health={health} language={language} retry={storage.retry} />
      <App services={services} />
    </>
  );
};
