import { useEffect } from 'react';
import { whenIdle } from '@/platform/idle';
import { loadScreen } from './ScreenSlot';
import { loadersOf, type Screens } from './screens';

/** Brings in the code of all screens, one at a time and never while the page has work to do. */
export const useWarmUp = (screens: Screens, onboarded: boolean): void => {
  useEffect(() => {
    // Whoever is past the journey does not walk it again.
    const loaders = loadersOf(screens)
      .filter(([name]) => !onboarded || !/^(Welcome|Onboarding)/.test(name))
      .map(([, load]) => load);
    let stop = () => {};
    const next = () => {
      const load = loaders.shift();
      if (!load) return;
      stop = whenIdle(() => {
        // Without a connection the screen tries again when it is opened.
        loadScreen(load).then(next, () => {});
      });
    };
    next();
    return () => {
      loaders.length = 0;
      stop();
    };
  }, [screens, onboarded]);
};
