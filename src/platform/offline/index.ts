/** Lets the application start without network from its second start on. */
export const keepApplicationOffline = (): void => {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return;
  // Without it (a private window, say) the application works, only not offline.
  navigator.serviceWorker.register('/sw.js', { updateViaCache: 'none' }).catch(() => {});
};
