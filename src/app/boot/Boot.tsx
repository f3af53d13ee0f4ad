import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useStore } from 'zustand';
import type { Storage, StorageAnswer } from '@/platform/storage';
import { usePalette } from '@/ui';
import { App } from '../App';
import type { AppServices } from '../composition/create-services';
import { StartNotice } from './StartNotice';
import { StorageBanner } from './StorageBanner';
import { type StartState, startApplication } from './start';

type BootProps = { early?: Promise<StorageAnswer> };

/** What stands on the page: the application, or why it is not there yet and the way to it. */
export const Boot = ({ early }: BootProps) => {
  const [state, setState] = useState<StartState>({ kind: 'starting' });
  const start = useCallback((takeOver: boolean, opening?: Promise<StorageAnswer>) => {
    setState({ kind: 'starting' });
    void startApplication(takeOver, opening).then(setState);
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
      return (
        <Running services={state.services} storage={state.storage} comeBack={() => start(true)} />
      );
  }
};

const Starting = () => <View style={{ flex: 1, backgroundColor: usePalette().bg }} />;

type RunningProps = { services: AppServices; storage: Storage; comeBack: () => void };

const Running = ({ services, storage, comeBack }: RunningProps) => {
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
