import { type Host, ICONS, type ShownNotification } from './host';

/** By then Android has drawn what was shown again. */
export const LEAVING_MS = 3000;

/**
 * Takes notifications off the screen. Chrome on Android closes only what it has shown since its own last
 * start, so there each is first shown once more in its place, without a sound.
 */
export const closeShown = async (
  host: Host,
  matches: (shown: ShownNotification) => boolean,
): Promise<void> => {
  for (const shown of await host.listShown()) {
    const { title, body, tag, data, timestamp, actions } = shown;
    // Shown a second time just before it is closed, it would stay for good.
    if (host.leaving.has(tag) || !matches(shown)) continue;
    // Without a tag it would stand there twice.
    if (!host.closesOnlyRecent || !tag) {
      shown.close();
      continue;
    }
    const again = { ...ICONS, body, tag, data, timestamp, actions, silent: true };
    await host.show(title, again).catch(() => {});
    const left = new Promise<void>((resolve) => {
      host.timers.set(() => {
        shown.close();
        host.leaving.delete(tag);
        resolve();
      }, LEAVING_MS);
    });
    host.leaving.set(tag, left);
  }
};
