export { createKeptPictures, type KeptPictures, noKeptPictures } from './kept-pictures';

/**
 * Lets the application start without network from its second start on, and fetches its pictures and
 * sounds in the background.
 */
export const keepApplicationOffline = (): void => {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return;
  // Without it (a private window, say) the application works, only not offline.
  navigator.serviceWorker
    .register('/sw.js', { updateViaCache: 'none' })
    .then(keepPictures)
    .catch(() => {});
};

const keepPictures = (registration: ServiceWorkerRegistration) => {
  const ask = (worker: ServiceWorker | null) => worker?.postMessage('pictures');
  ask(registration.active);
  // The next version gets its own now, while there is a network, and not when it takes over.
  ask(registration.waiting);
  const askOnceInstalled = () => {
    const next = registration.installing;
    // In place of a listener: `updatefound` may tell of the same one, and each would fetch all pictures.
    if (next) next.onstatechange = () => next.state === 'installed' && ask(next);
  };
  // A page that is loaded again during the installation is told of no update.
  askOnceInstalled();
  registration.addEventListener('updatefound', askOnceInstalled);
};
