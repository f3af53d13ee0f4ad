import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { keepApplicationOffline } from '@/platform/offline';
import type { Ports } from '../composition/default-services';
import { Guard } from '../Guard';
import { StartNotice } from './StartNotice';
import { StorageBanner } from './StorageBanner';
import { type StartState, startApplication } from './start';

/** What stands on the page: the application, or why it is not there and the way to it. */
export const Boot = ({ first, ports }: { first: StartState; ports: Ports }) => {
  const [state, setState] = useState(first);
  const [isStarting, setStarting] = useState(false);
  const [starts, setStarts] = useState(0);
  const start = async (takeOver: boolean) => {
    setStarting(true);
    setState(await startApplication(ports, takeOver));
    setStarts((count) => count + 1);
    setStarting(false);
  };

  switch (state.kind) {
    case 'ready':
      // New services get a new tree: the old one may still show its fault.
      return (
        <Running key={starts} {...state} isStarting={isStarting} comeBack={() => start(true)} />
      );
    case 'busy':
    case 'unsaved':
      return <StartNotice notice={state.kind} busy={isStarting} onAction={() => start(true)} />;
    case 'unloaded':
    case 'failed':
      return (
        <StartNotice
          notice={state.kind}
          error={state.error}
          busy={isStarting}
          onAction={() => start(false)}
        />
      );
  }
};

type RunningProps = Omit<StartState & { kind: 'ready' }, 'kind'> & {
  isStarting: boolean;
  comeBack: () => void;
};

const Running = ({ App, services, storage, isStarting, comeBack }: RunningProps) => {
  const { health } = useStore(storage.health);
  const { language } = useStore(services.preferences.store, (state) => state.effective);
  // Not earlier: fetching everything for later must not slow down the first start.
  useEffect(keepApplicationOffline, []);
  if (health === 'elsewhere') {
    return (
      <StartNotice notice="elsewhere" language={language} busy={isStarting} onAction={comeBack} />
    );
  }
  return (
    <>
      <StorageBanner health={health} language={language} retry={storage.retry} />
      <Guard
        fallback={(_retry, error) => (
          <StartNotice
            notice="broken"
            language={language}
            error={error}
            busy={isStarting}
            onAction={comeBack}
          />
        )}
      >
        <App services={services} />
      </Guard>
    </>
  );
};
